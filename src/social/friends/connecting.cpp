#include "social/friends/connecting.h"

#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/friends.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"
#include "ui/text/gold.h"
#include "ui/text/loc.h"

namespace kestrova::social {

using ui::ListLine, ui::ListRow, ui::Loc::GetTranslation;

/// Keeps fingers away until one of the events comes, whatever became of the window.
template <class... Events>
static void WaitFor(Events&... events) {
    struct Wait {
        ui::Waiting Fingers = ui::StartWaiting();
        Connection Ends;
    };
    const auto wait = std::make_shared<Wait>();
    const auto end = [wait] {
        const auto kept = wait;  // this handler goes with its connection
        kept->Fingers.reset();
        kept->Ends.Disconnect();
    };
    ((wait->Ends += events.Connect([end](const auto&) { end(); })), ...);
}

void LogInTo(SocialNetworkName network) {
    model::SocialConnections& connections = GameContext::Get<model::Player>().SocialConnections;
    WaitFor(connections.ConnectSucceeded, connections.ConnectFailed);
    connections.Connect(network);
}

void LogInSomewhere() {
    const auto networks = GameContext::Get<model::Player>().SocialConnections.GetAvailableNetworks();
    if (networks.size() == 1) LogInTo(networks[0]);
    else ui::ShowNetworkSelection();
}

ListLine::Value GoldValue(int gold) {
    return {"IconRealMoney", ui::WithGoldMultiplier(Format("+{0}", gold))};
}

std::string AvatarOf(const platform::SocialUser& user) { return user.Picture.empty() ? "-" : user.Picture; }

static void Join(const model::SocialNetworkGroup& group, const glm::vec3& from) {
    model::Player& player = GameContext::Get<model::Player>();
    WaitFor(player.SocialConnections.Joined, player.SocialConnections.JoinFailed,
            player.Authorization.LoginSucceeded);  // what was asked before it is lost
    PlayerReward reward;
    reward.Money = player.SocialConnections.JoinGroupReward();
    player.SocialConnections.Join(group);
    ui::VisualizeCollect(reward, {{.RewardComponent = PlayerRewardComponent::Gold, .FxStartPosition = from}});
}

std::optional<ListLine> InviteOrLogIn(const model::Player& player) {
    const model::SocialConnections& connections = player.SocialConnections;
    if (!connections.GetNetworksForInvites().empty())
        return ListLine{.Icon = "IconFriends",
                        .Text = GetTranslation("Social", "InviteFriendsDescription"),
                        .Button = GetTranslation("Social", "SocialNetworkInviteFriendsButtonText"),
                        .Tapped = [](const ListRow&) { ui::ShowInviteFriends(); }};
    const std::vector<SocialNetworkName> networks = connections.GetAvailableNetworks();
    if (networks.empty()) return {};
    const auto isNew = [&](SocialNetworkName network) { return !connections.IsExists(network); };
    const int gold = int(std::ranges::count_if(networks, isNew)) * connections.FirstConnectReward().Real;
    ListLine line{.Icon = "IconFriends",
                  .Text = GetTranslation("Social", "SocialNetworkLoginText"),
                  .Button = GetTranslation("Social", "SocialNetworkLoginButtonText"),
                  .Tapped = [](const ListRow&) { LogInSomewhere(); }};
    if (gold > 0) line.Values = {GoldValue(gold)};
    return line;
}

std::vector<ListLine> GetSocialOffers(model::Player& player) {
    std::vector<ListLine> lines;
    if (std::optional<ListLine> first = InviteOrLogIn(player)) lines.push_back(std::move(*first));
    for (const model::SocialNetworkGroup& group : player.SocialConnections.AvailableGroups()) {
        const model::SocialNetworkInfo& info = model::InfoOf(group.Network);
        lines.push_back({.Icon = info.PictureName,
                         .Title = GetTranslation("Social", info.GroupName),
                         .Text = GetTranslation("Social", "JoinGroupText"),
                         .Values = {GoldValue(player.SocialConnections.JoinGroupReward().Real)},
                         .Button = GetTranslation("Social", "JoinGroupButton"),
                         .Tapped = [group](const ListRow& row) {
                             Join(group, row.ActionButton->Object().World().Position);
                         }});
    }
    return lines;
}

}  // namespace kestrova::social
