#pragma once

#include "model/social/social_network_info.h"
#include "platform/social.h"
#include "ui/lists/list_row.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::social {

/// Both functions log the player in to a social network and block input until the network has answered. `then` is
/// called after a successful login. LogInSomewhere lets the player choose the network.
void LogInTo(SocialNetworkName network, std::function<void()> then = [] {});
void LogInSomewhere();

/// An amount of gold with the player's multiplier: "+20 x2".
ui::ListLine::Value GoldValue(int gold);
/// The user's picture. "-", which stands for a silhouette, if he has none.
std::string AvatarOf(const platform::SocialNetworkUser& user);

/// A line that invites friends, if a connected network supports that. Otherwise a line that logs in to a network for
/// gold. Empty if no network is available to the player.
std::optional<ui::ListLine> InviteOrLogIn(const model::Player& player);
/// The line from InviteOrLogIn, followed by those from GetGroupOffers.
std::vector<ui::ListLine> GetSocialOffers(model::Player& player);
/// A line for each group that the player can join.
std::vector<ui::ListLine> GetGroupOffers(const model::Player& player);

}  // namespace kestrova::social
