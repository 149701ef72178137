#pragma once

#include "scene/staging/stage_director.h"

namespace kestrova::tutorial {

/// A line of a cutscene's dialogue, or a pause between two lines.
struct CutsceneStep {
    RECORD(CutsceneStep)
    FIELD(float, Seconds)
    FIELD(std::string, Line)  // translation key; empty: a pause
    FIELD(int, Speaker, -1)   // index of the player's soldier who says it; -1: another speaker
};

/// The dialogue and the actors' cues of a cutscene. Its camera is moved by animation clips in its scene.
struct Cutscene {
    RECORD(Cutscene)
    FIELD(std::vector<CutsceneStep>, Steps)
    FIELD(std::vector<scene::StageCue>, Cues)  // sorted by time

    static Cutscene Of(const std::string& scene);
    float Length() const;
};

}  // namespace kestrova::tutorial
