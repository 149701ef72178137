#include "model/social/inbox.h"

#include "analytics/analytic_events.h"
#include "model/ask.h"
#include "model/lost_request.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"
#include "networking/components/player_component.h"
#include "networking/rest_client.h"

#include <algorithm>

namespace kestrova::model {

const std::string& GetNotificationId(const AnyInboxItemData& message) {
    return std::visit([](const InboxItemData& item) -> const std::string& { return item.NotificationId; },
                      message);
}

int Inbox::NewMessagesCount() const {
    return player_.SocialConnections.HasConnectedSocialNetworks() ? allMessagesCount_
                                                                  : allMessagesCount_ - socialMessagesCount_;
}
void Inbox::SetInboxMessagesCount(int all, int social) {
    if (all == allMessagesCount_ && social == socialMessagesCount_) return;
    allMessagesCount_ = all;
    socialMessagesCount_ = social;
    MessagesCountChanged.Raise();
}
void Inbox::Take(int all, int social) {
    SetInboxMessagesCount(allMessagesCount_ - all, socialMessagesCount_ - social);
}

void Inbox::LoadMessages() {
    loading_ = WhenLost(player_, [this] { MessagesLoaded.Raise(); });
    Ask(loading_, component_.GetInboxMessages(), [this](const std::vector<AnyInboxItemData>& messages) {
        loading_.Disconnect();
        SetMessages(messages);
        MessagesLoaded.Raise();
    });
}
/// The kinds stand in the order in which the type names them; a friend's help needs a network to thank in.
void Inbox::SetMessages(const std::vector<AnyInboxItemData>& messages) {
    messages_ = messages;
    if (!player_.SocialConnections.HasConnectedSocialNetworks())
        std::erase_if(messages_, [](const AnyInboxItemData& each) {
            return std::holds_alternative<FriendHelpInboxItemData>(each);
        });
    std::ranges::stable_sort(messages_, {}, &AnyInboxItemData::index);
}

void Inbox::ApplyAnswer(const CollectNotificationEventArgs& answer) {
    player_.Army.Arsenal.UpdateData(answer.Arsenal);
    player_.Army.SkillTemporaryStorage.UpdateCollection(answer.SkillTemporaryItems);
    player_.Resources.SetResources(answer);
}

void Inbox::Collect(const std::string& id, std::function<void(const CollectNotificationEventArgs&)> apply) {
    Ask(answers_, component_.CollectInboxNotification(id), std::move(apply));
}

static void LogLadder(const LadderResultInboxItemData& ladder) {
    const DateTime::Parts day = ladder.LadderFinishedAt.ToLocal().Split();
    AnalyticLogger::LogCollectLadderReward(Format("{0:00}/{1:00}/{2}", day.Month, day.Day, day.Year),
                                           ladder.LadderName, ladder.LadderLevel, ladder.LadderPosition,
                                           ladder.LadderAwardedGroupIndex);
}
static PlayerResourcesEventArgs ResourcesOf(const PlayerReward& reward) {
    return {.Money = reward.Money, .SkillPoints = reward.SkillPoints, .SoldierExperience = reward.SoldierXP};
}

bool Inbox::ApplyAction(const std::string& id) {
    const auto* const client = GameContext::Find<networking::RestClient>();
    if (client && client->IsFull()) return false;  // it stays, with what it brings
    const auto found = std::ranges::find(messages_, id, GetNotificationId);
    if (found == messages_.end()) return false;
    const AnyInboxItemData message = std::move(*found);
    messages_.erase(found);
    Apply(message);
    return true;
}

void Inbox::Apply(const AnyInboxItemData& message) {
    using namespace AnalyticLogger;
    const std::string id = GetNotificationId(message);
    if (const auto* help = std::get_if<FriendHelpInboxItemData>(&message)) {
        const int stars = help->SkillPointsReward;
        Collect(id, [this, stars](const CollectNotificationEventArgs& answer) {
            const std::string item = EnumName(CurrencySourceItemId::FriendHelp);
            LogFriendHelpReward(stars);
            LogStarsIncome(StarsIncomeType::FriendHelp, stars);
            LogStarCurrency(item, stars, CurrencySourceCategory::Inbox, Screen::Inbox);
            ApplyAnswer(answer);
        });
        player_.Resources.AddSkillPoints(stars);
        return Take(1, 1);
    }
    if (const auto* ladder = std::get_if<LadderResultInboxItemData>(&message)) {
        Collect(id, [this, ladder = *ladder](const CollectNotificationEventArgs& answer) {
            ApplyAnswer(answer);
            LogLadder(ladder);
        });
        IncomeAnalytics::LogLadderReward(player_, ladder->LadderReward);
        player_.Resources.AddResources(ResourcesOf(ladder->LadderReward));
    } else if (const auto* part = std::get_if<SupplyPackPartInboxItemData>(&message)) {
        Collect(id, [this, gold = part->PartReward.Money.Real](const CollectNotificationEventArgs& answer) {
            player_.Resources.SetResources(answer);
            LogHardCurrency(EnumName(CurrencySourceItemId::SupplyPackAustria), gold,
                            CurrencySourceCategory::Inbox, Screen::Inbox);
        });
        player_.Resources.AddResources(ResourcesOf(part->PartReward));
    } else if (std::holds_alternative<GrantVipSubscriptionInboxItemData>(message)) {
        Collect(id, [this](const CollectNotificationEventArgs& answer) {
            player_.UpdateVipSubscription(answer.VipSubscription);
        });
    } else {
        component_.CollectInboxNotification(id)->Send();
    }
    Take(1);
}

void Inbox::CollectRewards() {
    collecting_ = WhenLost(player_, [this] { RewardsCollected.Raise(); });
    Ask(answers_, component_.CollectAllInboxNotifications(),
        [this](const CollectNotificationEventArgs& answer) {
            collecting_.Disconnect();
            ApplyAnswer(answer);
            for (const AnyInboxItemData& message : messages_)
                if (const auto* ladder = std::get_if<LadderResultInboxItemData>(&message)) LogLadder(*ladder);
            if (answer.VipSubscription) player_.UpdateVipSubscription(answer.VipSubscription);
            SetInboxMessagesCount(0, 0);
            RewardsCollected.Raise();
        });
}

}  // namespace kestrova::model
