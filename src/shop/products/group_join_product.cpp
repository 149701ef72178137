#include "shop/products/group_join_product.h"

#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "model/social/social_network_info.h"
#include "ui/controls/price_view.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using ui::Loc::GetTranslation;

std::string SocialNetworkGroupJoinProduct::Name() const {
    return GetTranslation("Social", model::InfoOf(Group.Network).GroupName);
}

ProductLook SocialNetworkGroupJoinProduct::Look() const {
    const int gold = Player().SocialConnections.JoinGroupReward().Real;
    return {.Picture = model::InfoOf(Group.Network).PictureName,
            .Ground = Color::Named("star-ground"),
            .Value = WithGoldMultiplier("+" + InGroupsOfThree(gold)),
            .ValueIcon = ui::GetSpriteName(ResourceType::Gold),
            .Description = GetTranslation("Social", "JoinGroupText")};
}

PlayerReward SocialNetworkGroupJoinProduct::Gain() const {
    return {.Money = Player().SocialConnections.JoinGroupReward()};
}

/// Places the groups before all other products of the section.
std::vector<int> SocialNetworkGroupJoinProduct::SortKey() const {
    return {-1, Group.Network == SocialNetworkName::VK ? 0 : 1};
}

void SocialNetworkGroupJoinProduct::StartAcquiring() {
    model::SocialConnections& connections = Player().SocialConnections;
    const auto finish = [this](bool isJoined) {
        return [this, isJoined](const model::SocialNetworkGroup& group) {
            if (group == Group) Finish(isJoined);
        };
    };
    answers_ = connections.Joined.Connect(finish(true));
    answers_ += connections.JoinFailed.Connect(finish(false));
    connections.Join(Group);
}

}  // namespace kestrova::shop
