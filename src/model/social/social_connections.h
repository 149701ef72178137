#pragma once

#include "foundation/event.h"
#include "records/social_data.h"

#include <functional>

namespace kestrova::model {

/// The player's accounts in social networks, as the server knows them.
class SocialConnections {
public:
    Event<SocialNetworkName> ConnectSucceeded;
    Event<SocialNetworkName> ConnectFailed;
    Event<SocialNetworkName> DisconnectSucceeded;

    // Set by whoever logs the player in. What comes of it, the events tell.
    std::function<void(SocialNetworkName)> Connect = [](SocialNetworkName) {};
    std::function<void(SocialNetworkName)> Disconnect = [](SocialNetworkName) {};

    void Update(const SocialConnectionsData& data) { data_ = data; }
    void Update(SocialNetworkName network, const std::optional<SocialConnectionData>& data);
    Money FirstConnectReward() const;                             // of each network
    std::vector<SocialNetworkName> GetAvailableNetworks() const;  // on this device and in its country
    /// Whether the player has ever connected this network with his army.
    bool IsExists(SocialNetworkName network) const;
    bool IsConnected(SocialNetworkName network) const;  // on this device, now
    bool HasConnectedSocialNetworks() const { return !GetConnectedNetworksSorted().empty(); }
    std::vector<SocialNetworkName> GetConnectedNetworksSorted() const;

private:
    SocialConnectionsData data_;
};

}  // namespace kestrova::model
