#pragma once

#include "engine/core.h"
#include "foundation/game/scene_name.h"
#include "foundation/game/soldier_class.h"
#include "scene/military_base_location_settings.h"
#include "tutorial/story/game_opening.h"
#include "ui/show/story.h"

namespace kestrova::tutorial {

/// Plays chapters of the game's story. After a chapter's cutscenes the player returns to his base, or to the map if he
/// replayed the chapter from there.
class StoryManager : public LazyPersistentSingleton<StoryManager> {
public:
    struct Chapter {
        std::vector<SceneName> Cutscenes;
        std::vector<SoldierClass> BannedClasses{};  // the player's soldiers of these classes don't act in it
    };
    /// Plays a chapter. Stops the current one, if any.
    void Show(const Chapter& chapter, const ui::StorySquad& soldiers = {});
    /// Plays the first battle of a player without an account. Calls `onOver` at its end, also after an error.
    void ShowGameOpening(std::function<void()> onOver);
    void StopCurrentStoryChapter() { telling_.Stop(); }

private:
    Routine PlayChapter(Chapter chapter, ui::StorySquad soldiers,
                        scene::MilitaryBaseLocationSettings afterwards);

    GameOpening opening_;
    RoutineHandle telling_;
};

}  // namespace kestrova::tutorial
