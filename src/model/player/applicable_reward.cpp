#include "model/player/applicable_reward.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "model/player/player.h"

namespace kestrova::model {

static void ApplyVipSubscription(Player& player, const VipSubscriptionData& subscription) {
    player.SetAndUpdateVipSubscriptionFromReward(subscription);
    AnalyticLogger::LogVipSubscription(GameConfigProvider().GetVipSudscriptionDuration(subscription.Id),
                                       AnalyticLogger::VipSubscriptionActivationSource::chest);
}

static std::function<void()> MakeEffect(Player& player, const PlayerReward& part,
                                        const CollectRewardOperationEventArgs& answer) {
    if (IsResourceReward(part)) return [&player, part] { player.Resources.Add(ResourcesOf(part)); };
    if (HasVipSubscription(part) && answer.VipSubscription)
        return
            [&player, subscription = *answer.VipSubscription] { ApplyVipSubscription(player, subscription); };
    if (part.Skills.empty()) throw ArgumentError("Specified reward is empty.");
    return [] {};  // nothing to do when the reward is shown, because the cards are already in the arsenal
}

ApplicableRewards CreateApplicableRewards(Player& player, const CollectRewardOperationEventArgs& answer) {
    ApplicableRewards rewards;
    for (const PlayerReward& reward : answer.Rewards)
        for (const PlayerReward& part : Split(reward)) {
            rewards.push_back(std::make_shared<ApplicableReward>(part, MakeEffect(player, part, answer)));
            player.Resources.HideUntilSeen(ResourcesOf(part), Pending(rewards.back()->Applied));
        }
    if (std::ranges::any_of(answer.Rewards, [](const PlayerReward& each) { return !each.Skills.empty(); }))
        player.Army.UpdateCards(answer.Arsenal, answer.SkillTemporaryItems);
    return rewards;
}

}  // namespace kestrova::model
