#include "model/social/social_connections.h"

#include "foundation/errors.h"
#include "platform/platform.h"

namespace kestrova::model {

const std::optional<SocialConnectionData>& SocialConnections::Find(SocialNetworkName network) const {
    switch (network) {
        case SocialNetworkName::Facebook: return data_.Facebook;
        case SocialNetworkName::VK: return data_.Vk;
        case SocialNetworkName::GameCenter: return data_.GameCenter;
        case SocialNetworkName::GooglePlay: return data_.GooglePlay;
        case SocialNetworkName::AppleSignIn: return data_.AppleSignIn;
    }
    throw ArgumentError(Format("There is no social network with name {0}", network));
}
bool SocialConnections::IsConnected(SocialNetworkName network) const {
    return Platform::Get().SocialNetwork(EnumName(network)).IsLoggedIn();
}
std::vector<SocialNetworkName> SocialConnections::GetConnectedNetworksSorted() const {
    std::vector<SocialNetworkName> connected;
    for (const auto network : EnumValues<SocialNetworkName>())
        if (IsConnected(network)) connected.push_back(network);
    return connected;
}

}  // namespace kestrova::model
