#include "social/friends/connecting.h"

#include "foundation/asset_names.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "ui/show/friends.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"
#include "ui/text/gold.h"
#include "ui/text/loc.h"

namespace kestrova::social {

using ui::ListLine, ui::ListRow, ui::Loc::GetTranslation;

namespace {

/// Blocks input until one of the given events is raised, even if the popup is closed earlier. The events' handlers keep
/// this object alive.
class Wait : public std::enable_shared_from_this<Wait> {
public:
    template <class... Arguments>
    void EndsAt(Event<Arguments...>& event, std::function<void()> then = [] {}) {
        ends_ += event.Connect([self = shared_from_this(), then](const auto&...) {
            self->End();
            then();
        });
    }
    void EndsWhenLost(model::Player& player) {
        ends_ += model::WhenRequestLost(player, [self = shared_from_this()] { self->End(); });
    }

private:
    void End() {
        fingers_.reset();
        ends_.Disconnect();
    }

    ui::Waiting fingers_ = ui::BlockInput();
    Connection ends_;
};

}  // namespace

void LogInTo(SocialNetworkName network, std::function<void()> then) {
    model::SocialConnections& connections = model::ThePlayer().SocialConnections;
    const auto wait = std::make_shared<Wait>();
    wait->EndsAt(connections.ConnectSucceeded, std::move(then));
    wait->EndsAt(connections.ConnectFailed);
    wait->EndsAt(connections.DisconnectSucceeded);  // raised if a new login has cancelled the connection
    connections.Connect(network);
}

void LogInSomewhere() {
    const auto networks = model::ThePlayer().SocialConnections.GetAvailableNetworks();
    if (networks.size() == 1) LogInTo(networks[0]);
    else ui::ShowNetworkSelection();
}

ListLine::Value GoldValue(int gold) {
    return {Constants::Sprites::GOLD_ICON, ui::WithGoldMultiplier(Format("+{0}", gold))};
}

std::string AvatarOf(const platform::SocialNetworkUser& user) {
    return user.Picture.empty() ? "-" : user.Picture;
}

std::optional<ListLine> InviteOrLogIn(const model::Player& player) {
    const model::SocialConnections& connections = player.SocialConnections;
    if (!connections.GetNetworksForInvites().empty())
        return ListLine{.Icon = "Friends",
                        .Text = GetTranslation("Social", "InviteFriendsDescription"),
                        .Button = GetTranslation("Social", "SocialNetworkInviteFriendsButtonText"),
                        .Tapped = [](const ListRow&) { ui::ShowInviteFriendsDialog(); }};
    const std::vector<SocialNetworkName> networks = connections.GetAvailableNetworks();
    if (networks.empty()) return {};
    const auto isNew = [&](SocialNetworkName network) { return !connections.IsExists(network); };
    const int gold = int(std::ranges::count_if(networks, isNew)) * connections.FirstConnectReward().Real;
    ListLine line{.Icon = "Friends",
                  .Text = GetTranslation("Social", "SocialNetworkLoginText"),
                  .Button = GetTranslation("Social", "SocialNetworkLoginButtonText"),
                  .Tapped = [](const ListRow&) { LogInSomewhere(); }};
    if (gold > 0) line.Values = {GoldValue(gold)};
    return line;
}

std::vector<ListLine> GetSocialOffers(model::Player& player) {
    std::vector<ListLine> lines;
    if (std::optional<ListLine> first = InviteOrLogIn(player)) lines.push_back(std::move(*first));
    std::ranges::move(GetGroupOffers(player), std::back_inserter(lines));
    return lines;
}

std::vector<ListLine> GetGroupOffers(const model::Player& player) {
    std::vector<ListLine> lines;
    for (const model::SocialNetworkGroup& group : player.SocialConnections.AvailableGroups()) {
        const model::SocialNetworkInfo& info = model::InfoOf(group.Network);
        lines.push_back({.Icon = info.PictureName,
                         .Title = GetTranslation("Social", info.GroupName),
                         .Text = GetTranslation("Social", "JoinGroupText"),
                         .Values = {GoldValue(player.SocialConnections.JoinGroupReward().Real)},
                         .Button = GetTranslation("Social", "JoinGroupButton"),
                         .Tapped = [group](const ListRow& row) {
                             ui::JoinGroup(group, row.ActionButton->Object().World().Position);
                         }});
    }
    return lines;
}

}  // namespace kestrova::social

void kestrova::ui::JoinGroup(const model::SocialNetworkGroup& group, const glm::vec3& from) {
    model::Player& player = model::ThePlayer();
    PlayerReward reward;
    reward.Money = player.SocialConnections.JoinGroupReward();
    reward = player.RevenueMultiplier.MultiplyReward(reward);
    const auto wait = std::make_shared<social::Wait>();
    wait->EndsAt(player.SocialConnections.Joined, [reward, from] {
        VisualizeCollect(reward, {{.RewardComponent = PlayerRewardComponent::Gold, .FxStartPosition = from}});
    });
    wait->EndsAt(player.SocialConnections.JoinFailed);
    wait->EndsWhenLost(player);
    player.SocialConnections.Join(group);
}
