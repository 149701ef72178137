#pragma once

#include "foundation/event.h"
#include "model/data/social_data.h"

namespace kestrova::model {

/// The player's accounts in social networks, as the server knows them.
class SocialConnections {
public:
    Event<> ConnectSucceeded;
    Event<> ConnectFailed;
    Event<> DisconnectSucceeded;

    void Update(const SocialConnectionsData& data) { data_ = data; }
    /// Whether the player has ever connected this network with his army.
    bool IsExists(SocialNetworkName network) const { return Find(network).has_value(); }
    bool IsConnected(SocialNetworkName network) const;  // on this device, now
    bool HasConnectedSocialNetworks() const { return !GetConnectedNetworksSorted().empty(); }
    std::vector<SocialNetworkName> GetConnectedNetworksSorted() const;

private:
    const std::optional<SocialConnectionData>& Find(SocialNetworkName network) const;

    SocialConnectionsData data_;
};

}  // namespace kestrova::model
