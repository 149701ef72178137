#pragma once

#include "scene/staging/stage_director.h"

namespace kestrova::tutorial {

/// Tells everybody in the picture what to do: the cues of a cutscene, each in its moment.
class CutsceneDirector : public Component {
    COMPONENT(CutsceneDirector, Component)

    void Created() override;
    void LateFrame() override;

private:
    scene::StageDirector stage_;
};

}  // namespace kestrova::tutorial
