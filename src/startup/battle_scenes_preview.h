#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "tutorial/story/offline_arena.h"

#include <list>

namespace kestrova::startup {

/// For developers: a button for each battle scene, which shows a stored battle there. In scenes for several waves, the
/// battle has several waves, too, and each further tap shows the next light.
class BattleScenesPreview : public Component {
    COMPONENT(BattleScenesPreview, Component)
    FIELD(std::vector<Handle<Button>>, Scenes)  // in the order of BattleLocationName

    void Created() override;

private:
    void Show(BattleLocationName place);

    /// All arenas since the start. They are never removed, because a battle that the developer has left may still use
    /// its arena.
    std::list<tutorial::OfflineArena> arenas_;
    std::map<BattleLocationName, int> shown_;  // how many battles each scene has shown
};

}  // namespace kestrova::startup
