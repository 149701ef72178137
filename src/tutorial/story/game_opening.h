#pragma once

#include "tutorial/story/offline_arena.h"
#include "tutorial/tutorial_part.h"

namespace kestrova::tutorial {

/// The first battle of a new player, which teaches him step by step, before he registers. The messages and steps are in
/// GameOpening.json.
class GameOpening {
public:
    /// Plays the whole opening. Repeats a part until the player has completed it.
    Routine Play();

private:
    TutorialPart::Beginnings BeginningsOf(const std::string& part);

    OfflineArena arena_;  // kept as a member, because its battle may outlast the opening
};

}  // namespace kestrova::tutorial
