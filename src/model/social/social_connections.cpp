#include "model/social/social_connections.h"

#include "configuration/app_configuration.h"
#include "configuration/document/client_config.h"
#include "foundation/errors.h"
#include "platform/platform.h"

namespace kestrova::model {

/// The network's entry in what the server knows.
template <class Data>
static auto& PartOf(Data& data, SocialNetworkName network) {
    switch (network) {
        case SocialNetworkName::Facebook: return data.Facebook;
        case SocialNetworkName::VK: return data.Vk;
        case SocialNetworkName::GameCenter: return data.GameCenter;
        case SocialNetworkName::GooglePlay: return data.GooglePlay;
        case SocialNetworkName::AppleSignIn: return data.AppleSignIn;
    }
    throw ArgumentError(Format("There is no social network with name {0}", network));
}

void SocialConnections::Update(SocialNetworkName network, const std::optional<SocialConnectionData>& data) {
    PartOf(data_, network) = data;
}
bool SocialConnections::IsExists(SocialNetworkName network) const {
    return PartOf(data_, network).has_value();
}
Money SocialConnections::FirstConnectReward() const {
    return configuration::ClientConfig::Current()->SocialConfig->ConnectReward;
}
std::vector<SocialNetworkName> SocialConnections::GetAvailableNetworks() const {
    using enum SocialNetworkName;
    const Platform& platform = Platform::Get();
    std::vector<SocialNetworkName> available;
    for (const SocialNetworkName network : {VK, Facebook, GameCenter, GooglePlay, AppleSignIn})
        if (AppConfiguration::Get().IsSocialNetworkAvailable(network, platform.Device.CountryOrDefault(),
                                                             platform.Device.OperatingSystem, platform.Kind))
            available.push_back(network);
    return available;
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
