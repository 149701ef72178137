#pragma once

#include "engine/core.h"
#include "foundation/game/scene_name.h"
#include "foundation/game/soldier_class.h"
#include "scene/military_base_location_settings.h"
#include "tutorial/story/game_opening.h"
#include "ui/show/story.h"

namespace kestrova::tutorial {

/// Tells the story of the game, a chapter at a time: one or two cutscenes, then the base, or the map if it was told again there.
class StoryManager : public LazyPersistentSingleton<StoryManager> {
public:
    struct Chapter {
        std::vector<SceneName> Cutscenes;
        std::vector<SoldierClass> BannedClasses{};  // of the player's soldiers, who must not play in it
    };
    /// A new chapter takes the place of the one that is told.
    void Show(const Chapter& chapter, const ui::StorySquad& soldiers = {});
    /// The first battle of a player without an account; `onOver` leads him on.
    void ShowGameOpening(std::function<void()> onOver);
    void StopCurrentStoryChapter() { telling_.Stop(); }

private:
    Routine Tell(Chapter chapter, ui::StorySquad soldiers, scene::MilitaryBaseLocationSettings afterwards);

    GameOpening opening_;
    RoutineHandle telling_;
};

}  // namespace kestrova::tutorial
