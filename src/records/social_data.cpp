#include "records/social_data.h"

#include "foundation/errors.h"
#include "foundation/format.h"

namespace kestrova::model {

bool PlayerSocialIdentity::HasId(std::string_view id) const {
    return !id.empty() && (id == VkId || id == FacebookId || id == GameCenterId || id == GooglePlayId ||
                           id == AppleSignInId);
}

const std::string& PlayerSocialIdentity::GetUserSocialNetworkId(SocialNetworkName network) const {
    switch (network) {
        case SocialNetworkName::Facebook: return FacebookId;
        case SocialNetworkName::VK: return VkId;
        case SocialNetworkName::GameCenter: return GameCenterId;
        case SocialNetworkName::GooglePlay: return GooglePlayId;
        case SocialNetworkName::AppleSignIn: return AppleSignInId;
    }
    throw ArgumentError(Format("There is no social network with name {0}", network));
}

std::string ToText(const PlayerSocialIdentity& id) {
    return Format("VkId = {0} FacebookId = {1} GameCenterId = {2} GooglePlayId = {3} AppleSignInId = {4}",
                  id.VkId, id.FacebookId, id.GameCenterId, id.GooglePlayId, id.AppleSignInId);
}

}  // namespace kestrova::model
