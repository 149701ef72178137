#pragma once

#include "engine/templates/fields.h"
#include "ui/social/avatar_view.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::missions {

/// URLs of the pictures to show at a mission of the campaign: the player's own if this is his current mission, then
/// those of his friends who are there, the one with the lowest rating first.
std::vector<std::string> GetFacesAt(model::Player& player, const std::string& missionId);

/// Shows the first of several faces above a mission. Each background behind it stands for one more friend.
class FriendOnMapView : public Component {
    COMPONENT(FriendOnMapView, Component)
    FIELD(std::vector<Handle<SceneObject>>, Backgrounds)
    FIELD(Handle<ui::AvatarView>, Face)

    void Show(const std::vector<std::string>& faces, glm::vec3 place);
};

}  // namespace kestrova::missions
