#include "configuration/document/client_config.h"
#include "foundation/rounding.h"
#include "local_server/army.h"
#include "local_server/endpoint.h"
#include "local_server/progress.h"
#include "local_server/settle.h"

namespace kestrova::local_server {

using namespace networking;
using configuration::AdRewardName;

void RenewSupplyVideos(Call& call) {
    for (const Ref<AdRewardDTO>& each : call.Player.AdRewards->Rewards)
        if (const auto supplies = each.As<BattleConsumableAdRewardDTO>())
            for (auto& [name, count] : supplies->AvailableRewards)
                count = call.Rules.GetBattleConsumableAdLimit();
}

void OfferBattleBonus(Call& call, const PlayerReward& reward) {
    constexpr double percent = 0.01;
    const auto& configs = call.Visit.Realm.Document->AdConfig->AdRewardsConfig;
    for (const Ref<AdRewardDTO>& each : call.Player.AdRewards->Rewards)
        if (const auto bonus = each.As<BattleBonusAdRewardDTO>())
            for (const auto& config : configs)
                if (const auto rule = config.As<configuration::BattleBonusAdRewardConfig>())
                    bonus->BonusReward = {
                        .Money = {0, RoundToInt(reward.Money.Virtual * rule->BonusCashPercent * percent)},
                        .SkillPoints =
                            RoundToInt(reward.SkillPoints * rule->BonusSkillPointsPercent * percent)};
}

namespace {

/// Pays for the reward of an ad with tickets. Throws a Refusal if there are too few tickets, or if the day's limit for
/// this reward is reached.
Ref<AdRewardDTO> PayWithTickets(Call& call, AdRewardName name) {
    AdRewardsDTO& adverts = *call.Player.AdRewards;
    for (const Ref<AdRewardDTO>& each : adverts.Rewards) {
        if (each->Name != name) continue;
        if (each->Advance <= 0 || adverts.AvailableAdTickets < call.Rules.GetAdPrice()) break;
        --each->Advance;
        adverts.AvailableAdTickets -= call.Rules.GetAdPrice();
        return each;
    }
    throw Refusal(ApiErrorCode::CannotApplyAdReward);
}

ApplyAdRewardResponseDTO MakeAnswer(const Call& call) {
    auto answer = call.AnswerWithBalance<ApplyAdRewardResponseDTO>();
    answer.AdRewards = call.Player.AdRewards;
    answer.Army = call.Player.Army;
    answer.Arsenal = call.Player.Arsenal;
    answer.RecruitingField = call.Player.RecruitingField;
    answer.VipSubscription = call.Player.VipSubscription;
    return answer;
}

/// Shortens a timer as the reward for an ad. It costs no ticket if the timer ended during the ad. A timer that ends now
/// is sent as completed: the client then requests the result, as after any wait.
ApplyAdRewardResponseDTO ShortenTimer(Call& call, AdRewardName name, QuickTimer& timer) {
    if (timer.IsStarted()) {
        PayWithTickets(call, name);
        timer.ChangeDurationSafe(call.Rules.GetTimeRewardIntervalMax(name), call.Now);
    }
    return MakeAnswer(call);
}

// The last argument of these functions is the ad's provider. The server does not need it.
ApplyAdRewardResponseDTO GainResource(Call& call, ResourceType type, int amount, int) {
    PayWithTickets(call, AdRewardName::Resource);
    call.Reward(
        call.ApplyGoldMultiplier(call.Rules.GetResourceReward(type, std::max(0, amount), call.DayIncome())));
    return MakeAnswer(call);
}
ApplyAdRewardResponseDTO Train(Call& call, int soldierId, int) {
    return ShortenTimer(call, AdRewardName::TrainSoldier, *call.FindSoldier(soldierId)->Training->Timer);
}
ApplyAdRewardResponseDTO HealSoldier(Call& call, int soldierId, int) {
    return ShortenTimer(call, AdRewardName::HealSoldier, *call.FindSoldier(soldierId)->Wound->Timer);
}
ApplyAdRewardResponseDTO GenerateRookies(Call& call, int) {
    ShortenTimer(call, AdRewardName::GenerateRookies, *call.Player.RecruitingField->Timer);
    Settle(call);  // the answer must have the new recruits
    return MakeAnswer(call);
}
ApplyAdRewardResponseDTO GradeUpSoldier(Call& call, int) {
    return ShortenTimer(call, AdRewardName::GradeUpSoldier, *call.Player.Army->Evolution->Timer);
}
ApplyAdRewardResponseDTO GradeUpSkill(Call& call, int) {
    return ShortenTimer(call, AdRewardName::GradeUpSkill, *call.Player.Army->Evolution->Timer);
}

ApplyAdRewardResponseDTO ProlongSubscription(Call& call, int) {
    PayWithTickets(call, AdRewardName::VipSubscription);
    const auto& current = call.Player.VipSubscription;
    const std::string id = current ? current->Id : call.Rules.GetVipSubscriptionConfigs().at(0).Id;
    ExtendSubscription(call.Player, id, call.Rules.GetVipSubscriptionRewardTime(), call.Now);
    return MakeAnswer(call);
}

ApplyAdRewardResponseDTO AddConsumable(Call& call, BattleConsumableName name, int) {
    const auto reward =
        PayWithTickets(call, AdRewardName::BattleConsumable).As<BattleConsumableAdRewardDTO>();
    int* left = reward ? reward->AvailableRewards.Find(name) : nullptr;
    if (!left || *left <= 0 || !call.Player.BattlePreparingState)
        throw Refusal(ApiErrorCode::CannotApplyAdReward);
    --*left;
    BattleConsumableAction& action =
        call.Player.BattlePreparingState->BattleInfo->AttackerSquad().GetConsumableAction(name);
    action.MaxCount = std::max(action.MaxCount, ++action.CurrentCount);
    return MakeAnswer(call);
}

ApplyAdRewardResponseDTO GainBattleBonus(Call& call, int) {
    const auto reward = PayWithTickets(call, AdRewardName::BattleBonus).As<BattleBonusAdRewardDTO>();
    call.Reward(std::exchange(reward->BonusReward, {}));
    return MakeAnswer(call);
}

const EndpointTable table = {
    Row("POST", "/api/ads/reward/{type}/{amount}/{provider}", GainResource),
    Row("POST", "/api/ads/reward/train/{soldier}/{provider}", Train),
    Row("POST", "/api/ads/reward/heal/{soldier}/{provider}", HealSoldier),
    Row("POST", "/api/ads/reward/generaterookies/{provider}", GenerateRookies),
    Row("POST", "/api/ads/reward/gradeupsoldier/{provider}", GradeUpSoldier),
    Row("POST", "/api/ads/reward/gradeupskill/{provider}", GradeUpSkill),
    Row("POST", "/api/ads/reward/vipsubscription/{provider}", ProlongSubscription),
    Row("POST", "/api/ads/reward/battleconsumable/{name}/{provider}", AddConsumable),
    Row("POST", "/api/ads/reward/battlebonus/{provider}", GainBattleBonus),
};

}  // namespace

}  // namespace kestrova::local_server
