#pragma once

#include "local_server/call.h"

namespace kestrova::local_server {

/// A social network as accounts, connections and friends know it.
struct Network {
    const char* Name;
    int Number;  // in the question for friends' help
    Ref<networking::SocialConnectionDTO> networking::SocialConnectionsDTO::* Connection;
};

inline constexpr Network facebook{"Facebook", 0, &networking::SocialConnectionsDTO::Facebook};
inline constexpr Network vk{"Vk", 1, &networking::SocialConnectionsDTO::Vk};
inline constexpr Network gameCenter{"GameCenter", 2, &networking::SocialConnectionsDTO::GameCenter};
inline constexpr Network google{"Google", 3, &networking::SocialConnectionsDTO::Google};
inline constexpr Network apple{"Apple", 5, &networking::SocialConnectionsDTO::Apple};
inline constexpr const Network* networks[] = {&facebook, &vk, &gameCenter, &google, &apple};

/// Whether he can be found there.
bool IsConnected(const networking::PlayerDTO& player, const Network& network);

/// The friend with this number in that network; empty: the player is not there, or has fewer friends.
std::string FriendIn(const Call& call, const Network& network, std::size_t friendNumber);

}  // namespace kestrova::local_server
