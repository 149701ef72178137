#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "tutorial/story/offline_arena.h"

#include <list>

namespace kestrova::startup {

/// For whoever works on the places of battles: a stored battle in each of them, wave after wave where they have several.
class BattleScenesPreview : public Component {
    COMPONENT(BattleScenesPreview, Component)
    FIELD(std::vector<Handle<Button>>, Scenes)  // in the order of BattleLocationName

    void Created() override;

private:
    void Show(BattleLocationName place);

    std::list<tutorial::OfflineArena> arenas_;  // all of them: a battle that is left may still ask its own
};

}  // namespace kestrova::startup
