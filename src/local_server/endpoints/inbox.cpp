#include "configuration/document/client_config.h"
#include "local_server/endpoint.h"
#include "local_server/networks.h"
#include "local_server/other_players.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

void ThankForSoldier(Call& call) {
    const Ref<FriendSoldierHelpNotificationDTO> thanks = New<FriendSoldierHelpNotificationDTO>();
    thanks->ConsumerGameRating = Friends().front().GameRating;
    thanks->SkillPointsReward = call.Visit.Realm.Document->SocialConfig->FriendsSoldierHelpSkillPointsReward;
    call.AddToInbox(thanks);
}

void ReceiveThanks(Call& call) {
    // Collected messages stay in the profile until the end of the day, so there is at most one message of thanks a day.
    const bool hasThanks = std::ranges::any_of(call.Profile.Inbox, [](const auto& each) {
        return each.Is(FriendSoldierHelpNotificationDTO::Info());
    });
    if (!hasThanks && IsFriendInAny(call, networks, 0)) ThankForSoldier(call);
}

namespace {

Ref<CollectableNotificationDTO> AsUncollected(const Ref<NotificationDTO>& message) {
    const auto collectable = message.As<CollectableNotificationDTO>();
    return collectable && !collectable->IsCollected ? collectable : Ref<CollectableNotificationDTO>();
}

/// The reward for collecting the message. Empty if it has none.
std::optional<PlayerReward> RewardOf(const Call& call, const Ref<NotificationDTO>& message) {
    PlayerReward reward;
    if (const auto ladder = message.As<LadderResultNotificationDTO>())
        return ladder->AwardedGroupIndex < 0 ? std::nullopt
                                             : std::optional(call.ApplyGoldMultiplier(ladder->LadderReward));
    if (const auto supply = message.As<SupplyPackPartNotificationDTO>())
        return call.ApplyGoldMultiplier(supply->PartReward);
    if (const auto help = message.As<FriendSoldierHelpNotificationDTO>()) {
        reward.SkillPoints = help->SkillPointsReward;
        return reward;
    }
    const auto& subscriptions = call.Rules.GetVipSubscriptionConfigs();
    if (!message.Is(GrantVipSubscriptionNotificationDTO::Info()) || subscriptions.empty()) return {};
    reward.VipSubscriptionId = subscriptions[0].Id;
    return reward;
}

}  // namespace

int CountMessages(const Call& call) {
    return int(std::ranges::count_if(call.Profile.Inbox, [&](const Ref<NotificationDTO>& each) {
        // The client opens the inbox when this number rises. Messages about stages come each day, without a reward.
        return AsUncollected(each) && !IsStageAnnouncement(each) &&
               (each->CreatedAt > call.Profile.InboxSeenAt || RewardOf(call, each));
    }));
}

int CountSocialMessages(const Call& call) {
    return int(std::ranges::count_if(call.Profile.Inbox, [](const Ref<NotificationDTO>& each) {
        return AsUncollected(each) && each.Is(FriendSoldierHelpNotificationDTO::Info());
    }));
}

namespace {

CollectNotificationResponseDTO MakeAnswer(Call& call) {
    auto answer = call.AnswerWithBalance<CollectNotificationResponseDTO>();
    answer.Arsenal = call.Player.Arsenal;
    answer.VipSubscription = call.Player.VipSubscription;
    return answer;
}

/// Sets the sender of a thank-you message. It is always the first friend, with his ids in the player's networks.
void SetSender(const Call& call, FriendSoldierHelpNotificationDTO& thanks) {
    thanks.ConsumerFacebookId = FriendIn(call, facebook, 0);
    thanks.ConsumerVkId = FriendIn(call, vk, 0);
    thanks.ConsumerGameCenterId = FriendIn(call, gameCenter, 0);
    thanks.ConsumerGoogleId = FriendIn(call, google, 0);
    thanks.ConsumerAppleId = FriendIn(call, apple, 0);
}

std::vector<Ref<NotificationDTO>> ShowInbox(Call& call) {
    call.Profile.InboxSeenAt = call.Now;
    std::vector<Ref<NotificationDTO>> waiting;
    for (const Ref<NotificationDTO>& each : call.Profile.Inbox) {
        if (!AsUncollected(each)) continue;
        waiting.push_back(each);
        if (const auto thanks = each.As<FriendSoldierHelpNotificationDTO>()) SetSender(call, *thanks);
    }
    return waiting;
}

CollectNotificationResponseDTO Collect(Call& call, std::string id) {
    for (const Ref<NotificationDTO>& each : call.Profile.Inbox) {
        if (each->Id != id) continue;
        const auto waiting = AsUncollected(each);
        if (!waiting && IsStageAnnouncement(each))
            return MakeAnswer(call);  // expired while the inbox was open
        if (!waiting) throw Refusal(ApiErrorCode::NotificationAlreadyCollected);
        waiting->IsCollected = true;
        if (const auto reward = RewardOf(call, each)) call.Reward(*reward);
        return MakeAnswer(call);
    }
    throw Refusal(ApiErrorCode::NotificationNotFound);
}

CollectNotificationResponseDTO CollectAll(Call& call) {
    for (const Ref<NotificationDTO>& each : call.Profile.Inbox) {
        const auto waiting = AsUncollected(each);
        if (!waiting) continue;
        waiting->IsCollected = true;
        if (const auto reward = RewardOf(call, each)) call.Reward(*reward);
    }
    return MakeAnswer(call);
}

const EndpointTable table = {
    Row("GET", "/api/notifications/inbox", ShowInbox),
    Row("PUT", "/api/notifications/{id}/collect", Collect),
    Row("PUT", "/api/notifications/collectAll", CollectAll),
};

}  // namespace

}  // namespace kestrova::local_server
