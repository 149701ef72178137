#include "ui/social/social_network_info.h"

#include "foundation/errors.h"
#include "foundation/format.h"

#include <algorithm>
#include <array>

namespace kestrova::ui {

const SocialNetworkInfo& InfoOf(SocialNetworkName network) {
    using enum SocialNetworkName;
    static const std::array<SocialNetworkInfo, 5> infos{{
        {Facebook, "FacebookSocialNetworkName", "IconFacebookBig", "IconFacebook"},
        {VK, "VKSocialNetworkName", "IconVKBig", "IconVK"},
        {GameCenter, "GameCenterSocialNetworkName", "IconGameCenterBig", "IconGameCenter"},
        {GooglePlay, "GooglePlaySocialNetworkName", "IconGooglePlayServicesBig", "IconGooglePlayServices"},
        {AppleSignIn, "AppleSocialNetworkName", "IconAppleBig", "IconApple"},
    }};
    const auto* const found = std::ranges::find(infos, network, &SocialNetworkInfo::Name);
    if (found == infos.end())
        throw ArgumentError(Format("There is no social network with name {0}", network));
    return *found;
}

}  // namespace kestrova::ui
