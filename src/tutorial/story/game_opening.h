#pragma once

#include "tutorial/story/offline_arena.h"
#include "tutorial/tutorial_part.h"

namespace kestrova::tutorial {

/// The first minutes of a new player: a battle in which he does one thing after the other, before anybody asks for his
/// name. What is said and what he does stands in GameOpening.json.
class GameOpening {
public:
    /// To its end, whatever he does wrong.
    Routine Tell();

private:
    TutorialPart::Beginnings BeginningsOf(const std::string& part);

    OfflineArena arena_;  // its battle may still be there when the opening is over
};

}  // namespace kestrova::tutorial
