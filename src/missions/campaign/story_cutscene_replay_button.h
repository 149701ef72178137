#pragma once

#include "engine/ui/controls.h"

namespace kestrova::model {
class Campaign;
}

namespace kestrova::missions {

/// Asks whether a scene of the story shall be told again, by its name.
void OfferToTellAgain(const std::string& scene, std::function<void()> tell);

/// Tells a part of the story again, once its mission is won. Until then there is a sign that something is to come.
class StoryCutsceneReplayButton : public Component {
    COMPONENT(StoryCutsceneReplayButton, Component)
    FIELD(Handle<Button>, ReplayButton)
    FIELD(Handle<SceneObject>, StoryInformation)
    FIELD(int, MissionNumber)  // of the whole campaign, from 0: that is the opening

    void Created() override;
    void Initialize(const model::Campaign& campaign);
};

}  // namespace kestrova::missions
