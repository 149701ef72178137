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

/// The server has counted a reward long before it is shown. What it has told since, for a purchase perhaps, has it:
/// then `look` sees something else than now.
template <class Look, class Effect>
static std::function<void()> UnlessToldSince(Look look, Effect effect) {
    return [look, now = look(), effect = std::move(effect)] {
        if (look() == now) effect();
    };
}

/// Currencies grow by what was won; cards and subscriptions become what the server has answered.
static std::function<void()> MakeEffect(Player& player, const PlayerReward& part,
                                        const CollectRewardOperationEventArgs& answer) {
    if (IsResourceReward(part))
        return UnlessToldSince([&all = player.Resources, part] { return all.RevisionOf(part); },
                               [&player, part] {
                                   player.Resources.AddResources({.Money = part.Money,
                                                                  .SkillPoints = part.SkillPoints,
                                                                  .SoldierExperience = part.SoldierXP});
                               });
    if (HasVipSubscription(part) && answer.VipSubscription)
        return UnlessToldSince([&player] { return player.VipSubscription().ExpirationDate(); },
                               [&player, subscription = *answer.VipSubscription] {
                                   ApplyVipSubscription(player, subscription);
                               });
    if (!part.Skills.empty()) {
        Army& army = player.Army;
        const auto arsenal =
            UnlessToldSince([&army] { return army.Arsenal.SkillsCollection.SkillSlots(); },
                            [&army, cards = answer.Arsenal] { army.Arsenal.UpdateData(cards); });
        const auto temporary = UnlessToldSince([&army] { return army.SkillTemporaryStorage.Skills(); },
                                               [&army, cards = answer.SkillTemporaryItems] {
                                                   army.SkillTemporaryStorage.UpdateCollection(cards);
                                               });
        return [arsenal, temporary] {
            arsenal();
            temporary();
        };
    }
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
