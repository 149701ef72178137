#include "model/social/inbox.h"

#include "analytics/analytic_events.h"
#include "model/ask.h"
#include "model/lost_request.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"
#include "networking/components/player_component.h"

#include <algorithm>

namespace kestrova::model {

const std::string& GetNotificationId(const AnyInboxItemData& message) {
    return std::visit([](const InboxItemData& item) -> const std::string& { return item.NotificationId; },
                      message);
}

int Inbox::NewMessagesCount() const {
    return count_.Others + (player_.SocialConnections.HasConnectedSocialNetworks() ? count_.Social : 0);
}
void Inbox::SetInboxMessagesCount(int all, int social) {
    Count told{all - social, social};
    pendingCount_.ApplyTo(told);
    ShowCount(told);
}
void Inbox::ShowCount(Count count) {
    if (std::exchange(count_, count) != count) MessagesCountChanged.Raise();
}

/// A message with a reward counts as new until the player collects it, others until he opens the inbox.
static bool HasReward(const AnyInboxItemData& message) {
    if (const auto* ladder = std::get_if<LadderResultInboxItemData>(&message))
        return ladder->LadderAwardedGroupIndex >= 0;
    return std::holds_alternative<FriendHelpInboxItemData>(message) ||
           std::holds_alternative<SupplyPackPartInboxItemData>(message) ||
           std::holds_alternative<GrantVipSubscriptionInboxItemData>(message);
}
static bool IsSocial(const AnyInboxItemData& message) {
    return std::holds_alternative<FriendHelpInboxItemData>(message);
}

void Inbox::LoadMessages() {
    loading_ = WhenRequestLost(player_, [this] { MessagesLoaded.Raise(); });
    Ask(loading_, component_.GetInboxMessages(), [this](const std::vector<AnyInboxItemData>& messages) {
        loading_.Disconnect();
        SetMessages(messages);
        SetInboxMessagesCount(int(std::ranges::count_if(messages, &HasReward)),
                              int(std::ranges::count_if(messages, &IsSocial)));
        MessagesLoaded.Raise();
    });
}
/// Sorts the messages by kind, in the order of the types in AnyInboxItemData. Removes messages about friends' help if
/// no social network is connected.
void Inbox::SetMessages(const std::vector<AnyInboxItemData>& messages) {
    messages_ = messages;
    if (!player_.SocialConnections.HasConnectedSocialNetworks()) std::erase_if(messages_, &IsSocial);
    pendingMessages_.ApplyTo(messages_);
    std::ranges::stable_sort(messages_, {}, &AnyInboxItemData::index);
}

void Inbox::ApplyAnswer(const CollectNotificationEventArgs& answer) {
    player_.Army.UpdateCards(answer.Arsenal, answer.SkillTemporaryItems);
    player_.Resources.SetResources(answer);
}

static void LogLadder(const LadderResultInboxItemData& ladder) {
    const DateTime::Parts day = ladder.LadderFinishedAt.ToLocal().Split();
    AnalyticLogger::LogCollectLadderReward(Format("{0:00}/{1:00}/{2}", day.Month, day.Day, day.Year),
                                           ladder.LadderName, ladder.LadderLevel, ladder.LadderPosition,
                                           ladder.LadderAwardedGroupIndex);
}

static PlayerResourcesEventArgs RewardOf(const AnyInboxItemData& message) {
    if (const auto* help = std::get_if<FriendHelpInboxItemData>(&message))
        return {.SkillPoints = help->SkillPointsReward};
    if (const auto* ladder = std::get_if<LadderResultInboxItemData>(&message))
        return ResourcesOf(ladder->LadderReward);
    if (const auto* part = std::get_if<SupplyPackPartInboxItemData>(&message))
        return ResourcesOf(part->PartReward);
    return {};
}

bool Inbox::ApplyAction(const std::string& id) {
    const auto isIt = [id](const AnyInboxItemData& each) { return GetNotificationId(each) == id; };
    const auto found = std::ranges::find_if(messages_, isIt);
    if (found == messages_.end()) return false;
    const AnyInboxItemData message = *found;
    const Pending order = SendCollectRequest(message);
    if (!order) return false;  // the request queue is full: keep the message and its reward
    pendingMessages_.Apply(messages_, order,
                           [isIt](std::vector<AnyInboxItemData>& all) { std::erase_if(all, isIt); });
    if (HasReward(message)) {
        int Count::* const kind = IsSocial(message) ? &Count::Social : &Count::Others;
        // The message may have arrived after the server sent the count, so make sure that the count does not become
        // negative.
        pendingCount_.Apply(count_, order, [kind, after = std::max(count_.*kind - 1, 0)](Count& count) {
            if (count.*kind > after) --(count.*kind);
        });
    }
    player_.Resources.Add(RewardOf(message), order);
    MessagesCountChanged.Raise();
    return true;
}

Pending Inbox::SendCollectRequest(const AnyInboxItemData& message) {
    using namespace AnalyticLogger;
    const auto request = component_.CollectInboxNotification(GetNotificationId(message));
    if (const auto* help = std::get_if<FriendHelpInboxItemData>(&message))
        return Ask(answers_, request,
                   [this, stars = help->SkillPointsReward](const CollectNotificationEventArgs& answer) {
                       LogFriendHelpReward(stars);
                       LogStarsIncome(StarsIncomeType::FriendHelp, stars);
                       LogStarCurrency(EnumName(CurrencySourceItemId::FriendHelp), stars,
                                       CurrencySourceCategory::Inbox, Screen::Inbox);
                       ApplyAnswer(answer);
                   });
    if (const auto* ladder = std::get_if<LadderResultInboxItemData>(&message)) {
        const Pending order =
            Ask(answers_, request, [this, ladder = *ladder](const CollectNotificationEventArgs& answer) {
                ApplyAnswer(answer);
                LogLadder(ladder);
            });
        if (order) IncomeAnalytics::LogLadderReward(player_, ladder->LadderReward);
        return order;
    }
    if (const auto* part = std::get_if<SupplyPackPartInboxItemData>(&message))
        return Ask(answers_, request,
                   [this, gold = part->PartReward.Money.Real](const CollectNotificationEventArgs& answer) {
                       player_.Resources.SetResources(answer);
                       LogHardCurrency(EnumName(CurrencySourceItemId::SupplyPackAustria), gold,
                                       CurrencySourceCategory::Inbox, Screen::Inbox);
                   });
    if (std::holds_alternative<GrantVipSubscriptionInboxItemData>(message))
        return Ask(answers_, request, [this](const CollectNotificationEventArgs& answer) {
            player_.UpdateVipSubscription(answer.VipSubscription);
        });
    return Ask(request);
}

void Inbox::CollectRewards() {
    collecting_ = WhenRequestLost(player_, [this] { RewardsCollected.Raise(); });
    Ask(answers_, component_.CollectAllInboxNotifications(),
        [this](const CollectNotificationEventArgs& answer) {
            collecting_.Disconnect();
            ApplyAnswer(answer);
            for (const AnyInboxItemData& message : messages_)
                if (const auto* ladder = std::get_if<LadderResultInboxItemData>(&message)) LogLadder(*ladder);
            const auto isVip = [](const AnyInboxItemData& each) {
                return std::holds_alternative<GrantVipSubscriptionInboxItemData>(each);
            };
            // Raises VipSubscriptionChanged, so that the game shows a message
            if (std::ranges::any_of(messages_, isVip)) player_.UpdateVipSubscription(answer.VipSubscription);
            SetInboxMessagesCount(0, 0);
            RewardsCollected.Raise();
        });
}

}  // namespace kestrova::model
