#pragma once

#include "engine/ui/controls.h"

namespace kestrova::model {
class Campaign;
}

namespace kestrova::missions {

/// Asks the player whether he wants to see a cutscene again, and calls `tell` if he does. `scene`: its translated name.
void AskToReplayCutscene(const std::string& scene, std::function<void()> tell);

/// The button that replays a cutscene after the player has won its mission. Before that, StoryInformation replaces the
/// button.
class StoryCutsceneReplayButton : public Component {
    COMPONENT(StoryCutsceneReplayButton, Component)
    FIELD(Handle<Button>, ReplayButton)
    FIELD(Handle<SceneObject>, StoryInformation)
    FIELD(int, MissionNumber)  // index in the whole campaign; 0: the game's opening cutscene

    void Created() override;
    void Initialize(const model::Campaign& campaign);
};

}  // namespace kestrova::missions
