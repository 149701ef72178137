#include "missions/campaign/friends_on_map.h"

#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "model/player/player.h"

namespace kestrova::missions {

REGISTER_COMPONENT(FriendOnMapView)

std::vector<std::string> GetFacesAt(model::Player& player, const std::string& missionId) {
    const model::SocialConnections& networks = player.SocialConnections;
    std::vector<std::string> faces;
    const auto add = [&](const model::PlayerSocialIdentity& who) {
        if (const platform::SocialNetworkUser* user = networks.GetSocialUser(who))
            faces.push_back(user->Picture);
    };
    if (missionId == player.Campaign.CurrentMissionId()) add(networks.SocialIdentity());
    std::vector<model::PlayerStats> friends = player.SocialConnections.GetFriendsStats();
    std::ranges::sort(friends, {}, [](const model::PlayerStats& each) {
        return std::pair(each.GameRating, each.PlayerGameId);
    });
    for (const model::PlayerStats& each : friends)
        if (each.CampaignMissionId == missionId) add(each.PlayerSocialIdentity);
    return faces;
}

void FriendOnMapView::Show(const std::vector<std::string>& faces, glm::vec3 place) {
    Object().Get<WorldMark>()->Place = place;
    for (std::size_t i = 0; i < Backgrounds.size(); ++i) Backgrounds[i]->SetActive(i + 1 < faces.size());
    // Without a picture, the view would keep the face that it showed before
    if (faces.front().empty()) Face->Clear();
    Face->Initialize(faces.front());
}

}  // namespace kestrova::missions
