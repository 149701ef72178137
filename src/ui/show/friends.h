#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <string>

namespace kestrova::model {
struct SocialNetworkGroup;
}

/// Opens the screens for friends and social networks.
namespace kestrova::ui {

/// Another player, whose army can be shown.
struct ArmyOwner {
    std::string GameId, ArmyName;
    int GameRating = 0;
    std::string Name{}, Picture{};  // from his social network
};
/// Shows the soldiers of another player. Back returns to the popup from which this was called.
void ShowFriendArmy(const ArmyOwner& owner);

/// Shows the soldiers that friends lend for a battle. Only possible while the player prepares a battle.
void ShowFriendsHelp();

/// Lets the player log in to a social network. `onClose` is called when the popup closes.
void ShowNetworkSelection(std::function<void(bool isConnected)> onClose = {});
/// Invites friends. If several social networks support this, the player chooses one first.
void ShowInviteFriendsDialog();

/// Joins a group in a social network. Then the gold for it flies from the point `from` to the player's resources.
void JoinGroup(const model::SocialNetworkGroup& group, const glm::vec3& from);
/// Shows the groups that the player can join, if any, but only once, and not before he has reached the second rank.
/// Returns whether they were shown.
bool ShowGroupsOnce();

}  // namespace kestrova::ui
