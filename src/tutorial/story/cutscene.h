#pragma once

#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova::tutorial {

/// For so long somebody says a line, or nobody says anything.
struct CutsceneStep {
    RECORD(CutsceneStep)
    FIELD(float, Seconds)
    FIELD(std::string, Line)  // its key in the texts
    FIELD(int, Speaker, -1)   // of the player's squad; -1: nobody of it
};

/// Who does what, and when. Things are named as in the scene, several with blanks between; "Soldier0/Weapon" is the one
/// that Soldier0 has.
struct CutsceneCue {
    RECORD(CutsceneCue)
    FIELD(float, At)
    FIELD(std::string, Who)
    FIELD(std::string, Joins)  // rides on that thing from now on
    FIELD(std::string, Goes)   // along these marks; turns like the last one
    FIELD(float, In)           // seconds for the way; 0: he is there at once
    FIELD(std::string, Faces)
    FIELD(std::string, Does)  // a state of his animation, or a clip. After a way: what he does there
    FIELD(std::string, Shows)
    FIELD(std::string, Hides)
    FIELD(std::string, Sound)
};

/// What happens in a cutscene. Its cameras are told by the clips of its scene.
struct Cutscene {
    RECORD(Cutscene)
    FIELD(std::vector<CutsceneStep>, Steps)
    FIELD(std::vector<CutsceneCue>, Cues)  // in the order of their times

    static Cutscene Of(const std::string& scene);
    float Length() const;
};

}  // namespace kestrova::tutorial
