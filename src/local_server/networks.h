#pragma once

#include "local_server/call.h"

#include <span>

namespace kestrova::local_server {

/// A social network: its name in accounts, its number in requests, and the player's connection to it.
struct Network {
    const char* Name;
    int Number;  // in requests for the help of friends
    Ref<networking::SocialConnectionDTO> networking::SocialConnectionsDTO::* Connection;
};

inline constexpr Network facebook{"Facebook", 0, &networking::SocialConnectionsDTO::Facebook};
inline constexpr Network vk{"Vk", 1, &networking::SocialConnectionsDTO::Vk};
inline constexpr Network gameCenter{"GameCenter", 2, &networking::SocialConnectionsDTO::GameCenter};
inline constexpr Network google{"Google", 3, &networking::SocialConnectionsDTO::Google};
inline constexpr Network apple{"Apple", 5, &networking::SocialConnectionsDTO::Apple};
inline constexpr const Network* networks[] = {&facebook, &vk, &gameCenter, &google, &apple};

/// Whether the player is connected to an account of the network.
bool IsConnected(const networking::PlayerDTO& player, const Network& network);

/// The id of the player's friend with this number in the network. Empty if the player is not connected to it, or has
/// fewer friends.
std::string FriendIn(const Call& call, const Network& network, std::size_t friendNumber);
/// Whether the player has a friend with this number in one of these networks.
bool IsFriendInAny(const Call& call, std::span<const Network* const> these, std::size_t friendNumber);

}  // namespace kestrova::local_server
