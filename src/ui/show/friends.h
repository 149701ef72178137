#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <string>

namespace kestrova::model {
struct SocialNetworkGroup;
}

/// Friends, and who might become one.
namespace kestrova::ui {

/// Somebody whose army can be looked at.
struct ArmyOwner {
    std::string GameId, ArmyName;
    int GameRating = 0;
    std::string Name{}, Picture{};  // as his social network knows him
};
/// His soldiers in a line. The way back leads to the leaderboards.
void ShowFriendArmy(const ArmyOwner& owner);

/// During a battle's preparation: the soldiers whom friends would lend for it.
void ShowFriendsHelp();

/// The networks to log in to. The answer, whether he did, comes when the window closes.
void ShowNetworkSelection(std::function<void(bool isConnected)> onClose = {});
/// Through the network that can do it; of several the player chooses one.
void ShowInviteFriends();

/// A group in a social network. Its gold flies from there when the player is in it.
void JoinGroup(const model::SocialNetworkGroup& group, const glm::vec3& from);
/// The groups that he can join, when he has left the lowest rank. False: not yet, or not again.
bool ShowGroupsOnce();

}  // namespace kestrova::ui
