#include "ui/settings/settings_social_group_item_view.h"

#include "engine/templates/register_component.h"
#include "model/player/player.h"
#include "model/social/social_network_info.h"
#include "ui/show/friends.h"
#include "ui/text/gold.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SettingsSocialGroupItemView)

static const model::SocialConnections& Connections() { return model::ThePlayer().SocialConnections; }

void SettingsSocialGroupItemView::Created() {
    Listen(JoinButton->Click, [this] { ui::JoinGroup(group_, JoinButton->Object().World().Position); });
    Listen(LinkButton->Click, [this] { Connections().OpenPage(group_); });
}

void SettingsSocialGroupItemView::Initialize(const model::SocialNetworkGroup& group) {
    group_ = group;
    const model::SocialNetworkInfo& info = model::InfoOf(group.Network);
    NetworkIcon->Image = info.IconName;
    GroupName->Text = Loc::GetTranslation("Social", info.GroupName);
    JoinRewardLabel->Text = WithGoldMultiplier(Format("+{0}", Connections().JoinGroupReward().Real));
    const bool canJoin = Connections().CanJoinGroup(group);
    JoinGroup->SetActive(canJoin);
    LinkButton->Object().SetActive(!canJoin);
}

}  // namespace kestrova::ui
