#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/controls.h"

namespace kestrova::battle {

/// A point of ProgressMultiwaveView: the number of a wave, or a flag for the last one.
class WavePointView : public Component {
    COMPONENT(WavePointView, Component)
    FIELD(Handle<SceneObject>, Filled)
    FIELD(Handle<Label>, Number)
    FIELD(Handle<SceneObject>, Finish)

    enum class State { Fought, Next, Later };
    void Show(int number, bool isLast, State state);
};

/// A progress bar with a point for each wave of the battle, filled up to the current wave.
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
