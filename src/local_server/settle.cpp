#include "local_server/settle.h"

#include "configuration/document/client_config.h"
#include "local_server/army.h"
#include "local_server/growth.h"
#include "local_server/new_player.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

void SettleArmy(Call& call) {
    for (const Ref<SoldierDTO>& each : call.Player.Army->Soldiers) {
        if (each->Wound->Timer->IsCompleted(call.Now)) Heal(call, *each);
        if (each->Training->Timer->IsCompleted(call.Now)) FinishTraining(call, *each);
    }
    if (call.Player.Army->Evolution->Timer->IsCompleted(call.Now)) FinishEvolution(call);
}

/// Whoever comes back after weeks still finds enemies in the campaign: only two days of an absence weaken them.
void SettleCampaign(Call& call, TimeSpan passed) {
    DateTime& lostAt = call.Profile.MissionLostAt;
    lostAt = lostAt + std::max(passed - TimeSpan::Days(2), TimeSpan());
}

void SettleRecruits(Call& call) {
    RecruitingFieldDTO& field = *call.Player.RecruitingField;
    if (!IsDue(field.Timer, call.Now)) return;
    if (field.Timer) field.Rookies = DrawRookies(call, RookiesGenerationType::DailyFreeLimited);
    field.FreeGenerationsLeft = call.Rules.FreeGenerationCountLimit();
    field.Timer = StartedTimer(call.Rules.FreeGenerationCountRefreshInterval(), call.Now);
}

void SettleBattle(Call& call) {
    if (const auto& battle = call.Player.BattlePreparingState;
        battle && IsDue(battle->PreparingTimer, call.Now))
        battle->PreparingTimer = StartPreparing(call.Now);
}

/// What is told as a span shrinks with each answer.
void SettleTemporaryCards(Call& call, TimeSpan passed) {
    auto& cards = call.Player.Arsenal->TemporarySkills;
    for (TemporarySkillDTO& each : cards) each.RemainingTime -= passed;
    std::erase_if(cards, [](const TemporarySkillDTO& each) { return each.RemainingTime <= TimeSpan{}; });
}

void SettleSubscription(Call& call) {
    const auto& subscription = call.Player.VipSubscription;
    if (!subscription || !subscription->Timer->IsCompleted(call.Now)) return;
    call.Profile.SubscriptionEndedAt = subscription->Timer->CompleteTime();
    call.Player.VipSubscription = nullptr;
}

/// There are as many videos as every day. What one still adds to the last battle was promised before midnight.
void RenewAdverts(Call& call) {
    const auto bonusIn = [](const AdRewardsDTO& adverts) {
        for (const Ref<AdRewardDTO>& each : adverts.Rewards)
            if (const auto bonus = each.As<BattleBonusAdRewardDTO>()) return bonus;
        return Ref<BattleBonusAdRewardDTO>();
    };
    const auto promised = bonusIn(*call.Player.AdRewards);
    call.Player.AdRewards = MakeAdRewards(*call.Visit.Realm.Document->AdConfig);
    if (const auto bonus = bonusIn(*call.Player.AdRewards); bonus && promised)
        bonus->BonusReward = promised->BonusReward;
}

void SettleDay(Call& call) {
    if (call.Profile.SettledAt.Date() == call.Now.Date()) return;
    RenewAdverts(call);
    std::erase_if(call.Profile.Inbox, [](const Ref<NotificationDTO>& each) {
        const auto message = each.As<CollectableNotificationDTO>();
        return message && message->IsCollected;
    });
    for (const Ref<NotificationDTO>& each : call.Profile.Inbox)  // the open inbox may still show it
        if (TellsOfStage(each)) each.As<CollectableNotificationDTO>()->IsCollected = true;
    for (const Ref<ChestProviderDTO>& each : call.Player.ChestProgress->ChestProviders)
        if (const auto daily = each.As<DailyLimitedFreeChestProviderDTO>()) daily->FreeCollectedToday = 0;
}

}  // namespace

void Settle(Call& call) {
    const TimeSpan passed = call.Now - call.Profile.SettledAt;
    FollowClasses(call);
    SettleArmy(call);
    SettleCampaign(call, passed);
    SettleRecruits(call);
    SettleBattle(call);
    SettleTemporaryCards(call, passed);
    SettleSubscription(call);
    SettleDay(call);
    const auto& supplyRuns = call.Player.FarmProgress->Missions;
    if (!supplyRuns || supplyRuns->empty()) RenewFarm(call);
    RenewBosses(call);
    RenewDailyBosses(call);
    if (call.Player.LadderProgress->Missions->empty()) RenewLadders(call);
    RenewCampaign(call);
    RenewVipCampaign(call);
    RenewOffers(call, passed);
    RenewSupplyPacks(call);
    RenewPlayTime(call);
    if (call.Player.RaidProgress->Opponents.empty()) RenewOpponents(call);
    call.Profile.SettledAt = call.Now;
}

}  // namespace kestrova::local_server
