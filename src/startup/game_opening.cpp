#include "startup/game_opening.h"

#include "startup/game.h"
#include "startup/unauthorized_location.h"
#include "tutorial/story/story_manager.h"

namespace kestrova::startup {

void ShowGameOpening() {
    tutorial::StoryManager::Instance()->ShowGameOpening([] {
        Game& game = GameContext::Get<Game>();
        // Forced, because the location is already an UnauthorizedLocation if the opening has failed before its battle.
        game.ChangeLocation(std::make_unique<UnauthorizedLocation>(game), SceneName::Registration,
                            {.IsForced = true});
    });
}

}  // namespace kestrova::startup
