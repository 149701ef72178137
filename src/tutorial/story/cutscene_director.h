#pragma once

#include "scene/staging/stage_director.h"

namespace kestrova::tutorial {

/// Plays the cues of a cutscene at their times: they make the actors move and act.
class CutsceneDirector : public Component {
    COMPONENT(CutsceneDirector, Component)

    void Created() override;
    void LateFrame() override;

private:
    scene::StageDirector stage_;
};

}  // namespace kestrova::tutorial
