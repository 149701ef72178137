#pragma once

#include "engine/templates/fields.h"
#include "ui/social/avatar_view.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::missions {

/// Addresses of the pictures of those who stand at a mission of the campaign: the player first, then his friends, the
/// weakest first.
std::vector<std::string> GetFacesAt(model::Player& player, const std::string& missionId);

/// Faces over a mission: the first one, and how many stand behind it.
class FriendOnMapView : public Component {
    COMPONENT(FriendOnMapView, Component)
    FIELD(std::vector<Handle<SceneObject>>, Backgrounds)
    FIELD(Handle<ui::AvatarView>, Face)

    void Show(const std::vector<std::string>& faces, glm::vec3 place);
};

}  // namespace kestrova::missions
