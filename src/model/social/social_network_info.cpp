#include "model/social/social_network_info.h"

#include "foundation/errors.h"
#include "foundation/format.h"

#include <algorithm>
#include <array>

namespace kestrova::model {

const SocialNetworkInfo& InfoOf(SocialNetworkName network) {
    using enum SocialNetworkName;
    using enum FriendInviteType;
    using Data = SocialConnectionsData;
    using Who = PlayerSocialIdentity;
    using Config = configuration::SocialConfig;
    static const std::array<SocialNetworkInfo, 5> infos{{
        {Facebook, "FacebookSocialNetworkName", "IconFacebookBig", "IconFacebook", Native, &Data::Facebook,
         &Who::FacebookId, &Config::FacebookGroupsToJoin, "PageKestrovaName", "https://www.facebook.com/",
         true},
        {VK, "VKSocialNetworkName", "IconVKBig", "IconVK", Custom, &Data::Vk, &Who::VkId,
         &Config::VkGroupsToJoin, "GroupKestrovaName", "https://vk.com/club"},
        {GameCenter, "GameCenterSocialNetworkName", "IconGameCenterBig", "IconGameCenter", NotAvailable,
         &Data::GameCenter, &Who::GameCenterId},
        {GooglePlay, "GooglePlaySocialNetworkName", "IconGooglePlayServicesBig", "IconGooglePlayServices",
         NotAvailable, &Data::GooglePlay, &Who::GooglePlayId},
        {AppleSignIn, "AppleSocialNetworkName", "IconAppleBig", "IconApple", NotAvailable, &Data::AppleSignIn,
         &Who::AppleSignInId},
    }};
    const auto found = std::ranges::find(infos, network, &SocialNetworkInfo::Name);
    if (found == infos.end())
        throw ArgumentError(Format("There is no social network with name {0}", network));
    return *found;
}

}  // namespace kestrova::model
