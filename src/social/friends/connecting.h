#pragma once

#include "model/social/social_network_info.h"
#include "platform/social.h"
#include "ui/lists/list_row.h"

namespace kestrova::model {
class Player;
}

namespace kestrova::social {

/// Logs in, or lets him choose where. Fingers rest until the network has answered; `then` follows if he is in.
void LogInTo(SocialNetworkName network, std::function<void()> then = [] {});
void LogInSomewhere();

/// "+20 x2": gold, and what the player's multiplier makes of it.
ui::ListLine::Value GoldValue(int gold);
/// His picture, or a silhouette.
std::string AvatarOf(const platform::SocialUser& user);

/// Invites friends, where a connected network can, or logs in for gold. None: the player is in no network's country.
std::optional<ui::ListLine> InviteOrLogIn(const model::Player& player);
/// What the player may do first: invite friends or log in, then join groups.
std::vector<ui::ListLine> GetSocialOffers(model::Player& player);
std::vector<ui::ListLine> GetGroupOffers(const model::Player& player);  // of these the groups

}  // namespace kestrova::social
