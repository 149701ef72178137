#pragma once

#include "scene/staging/stage_director.h"

namespace kestrova::tutorial {

/// For so long somebody says a line, or nobody says anything.
struct CutsceneStep {
    RECORD(CutsceneStep)
    FIELD(float, Seconds)
    FIELD(std::string, Line)  // its key in the texts
    FIELD(int, Speaker, -1)   // of the player's squad; -1: nobody of it
};

/// What happens in a cutscene. Its cameras are told by the clips of its scene.
struct Cutscene {
    RECORD(Cutscene)
    FIELD(std::vector<CutsceneStep>, Steps)
    FIELD(std::vector<scene::StageCue>, Cues)  // in the order of their times

    static Cutscene Of(const std::string& scene);
    float Length() const;
};

}  // namespace kestrova::tutorial
