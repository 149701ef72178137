#include "startup/game_opening.h"

#include "startup/game.h"
#include "startup/unauthorized_location.h"
#include "tutorial/story/story_manager.h"

namespace kestrova::startup {

void ShowGameOpening() {
    tutorial::StoryManager::Instance()->ShowGameOpening([] {
        Game& game = GameContext::Get<Game>();
        // Forced: an opening that has failed before its battle ends in the location where it began.
        game.ChangeLocation(std::make_unique<UnauthorizedLocation>(game), SceneName::Registration,
                            {.IsForced = true});
    });
}

}  // namespace kestrova::startup
