#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"

namespace kestrova::battle {

/// A station on the way through a battle: a wave, or the flag at the end.
class WavePointView : public Component {
    COMPONENT(WavePointView, Component)
    FIELD(Handle<SceneObject>, Filled)
    FIELD(Handle<Label>, Number)
    FIELD(Handle<SceneObject>, Finish)

    enum class State { Fought, Next, Later };
    void Show(int number, bool isLast, State state);
};

/// The waves of a battle in a row, filled up to the one that comes now.
class ProgressMultiwaveView : public Component {
    COMPONENT(ProgressMultiwaveView, Component)
    FIELD(Template, Point, "wave_point")
    FIELD(Handle<SceneObject>, Points)
    FIELD(Handle<Widget>, Background)
    FIELD(Handle<Widget>, Foreground)
    FIELD(float, DistanceBetweenPoints, 84)

    void Initialize(int wavesCount, int currentWave);
};

}  // namespace kestrova::battle
