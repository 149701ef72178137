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

/// Currencies grow by what was won; cards and subscriptions become what the server has answered.
static std::function<void()> MakeEffect(Player& player, const PlayerReward& part,
                                        const CollectRewardOperationEventArgs& answer) {
    if (IsResourceReward(part))
        return [&player, part, revision = player.Resources.Revision()] {
            if (player.Resources.Revision() != revision) return;  // the server has counted it in meanwhile
            player.Resources.AddResources(
                {.Money = part.Money, .SkillPoints = part.SkillPoints, .SoldierExperience = part.SoldierXP});
        };
    if (HasVipSubscription(part) && answer.VipSubscription)
        return
            [&player, subscription = *answer.VipSubscription] { ApplyVipSubscription(player, subscription); };
    if (!part.Skills.empty())
        return [&player, arsenal = answer.Arsenal, temporary = answer.SkillTemporaryItems] {
            player.Army.Arsenal.UpdateData(arsenal);
            player.Army.SkillTemporaryStorage.UpdateCollection(temporary);
        };
    throw ArgumentError("Specified reward is empty.");
}

ApplicableRewards CreateApplicableRewards(Player& player, const CollectRewardOperationEventArgs& answer) {
    ApplicableRewards rewards;
    for (const PlayerReward& reward : answer.Rewards)
        for (const PlayerReward& part : Split(reward))
            rewards.push_back(std::make_shared<ApplicableReward>(part, MakeEffect(player, part, answer)));
    return rewards;
}

}  // namespace kestrova::model
