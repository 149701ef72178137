#include "local_server/settle.h"

#include "configuration/document/client_config.h"
#include "configuration/lookup.h"
#include "foundation/game/soldier_classes.h"
#include "local_server/army.h"
#include "local_server/growth.h"
#include "local_server/new_player.h"
#include "local_server/progress.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

/// Lowers improvements to the last level that the rules still have. Their owner could not log in otherwise.
void SettleBase(Call& call) {
    for (RoomDTO& room : call.Player.MilitaryBase->Rooms)
        for (RoomImprovementDTO& each : room.Improvements)
            each.Level = std::min(each.Level, call.Rules.GetImprovementMaxLevel(each.Name));
}

void SettleArmy(Call& call) {
    for (const Ref<SoldierDTO>& each : call.Player.Army->Soldiers) {
        if (each->Wound->Timer->IsCompleted(call.Now)) Heal(call, *each);
        if (each->Training->Timer->IsCompleted(call.Now)) FinishTraining(call, *each);
    }
    if (call.Player.Army->Evolution->Timer->IsCompleted(call.Now)) FinishEvolution(call);
}

/// Enemies of the campaign get weaker with time, but only for two days of an absence. Otherwise a player who returns after
/// weeks would win without a fight.
void SettleCampaign(Call& call, TimeSpan passed) {
    ServerProfile& profile = call.Profile;
    if (profile.MissionOpenedAt == DateTime())  // the player is new, or stored by an earlier version
        profile.MissionOpenedAt = profile.MissionDamage > 0 ? profile.MissionLostAt : profile.SettledAt;
    profile.MissionOpenedAt = profile.MissionOpenedAt + std::max(passed - TimeSpan::Days(2), TimeSpan());
}

/// Sends the letter about women in the army when the first woman comes to the recruitment field.
void AnnounceWomen(Call& call) {
    const auto isWoman = [](SoldierClass each) { return each == SoldierClass::ScoutGirl; };
    const Rookies& recruits = call.Player.RecruitingField->Rookies;
    const auto& soldiers = call.Player.Army->Soldiers;
    if (call.Profile.KnowsWomen ||
        std::ranges::none_of(recruits, isWoman, [](const auto& each) { return each->InitialProfile.Class; }))
        return;
    call.Profile.KnowsWomen = true;
    if (std::ranges::none_of(soldiers, isWoman, &SoldierDTO::Class))
        call.AddToInbox(New<GirlCharactersUnlockedNotificationDTO>());
}

void SettleRecruits(Call& call) {
    RecruitingFieldDTO& field = *call.Player.RecruitingField;
    if (!IsDue(field.Timer, call.Now)) return;
    if (field.Timer) {
        field.Rookies = PickRookies(call, RookiesGenerationType::DailyFreeLimited);
        AnnounceWomen(call);
    }
    field.FreeGenerationsLeft = call.Rules.FreeGenerationCountLimit();
    field.Timer = StartedTimer(call.Rules.FreeGenerationCountRefreshInterval(), call.Now);
}

/// Gives the player the whole time for orders again: he may have been away for most of it.
void SettleBattle(Call& call) {
    if (const auto& battle = call.Player.BattlePreparingState)
        battle->PreparingTimer = StartPreparing(call.Now);
}

/// Reduces the cards' remaining time and removes those that have run out.
void SettleTemporaryCards(Call& call, TimeSpan passed) {
    auto& cards = call.Player.Arsenal->TemporarySkills;
    for (TemporaryItemDTO& each : cards) each.RemainingTime -= passed;
    std::erase_if(cards, [](const TemporaryItemDTO& each) { return each.RemainingTime <= TimeSpan{}; });
}

/// Replaces a kind of VIP subscription that the configuration no longer has by its first kind. If it has none, the id
/// becomes empty.
void UpdateKind(std::string& subscriptionId, const GameConfigProvider& rules) {
    const auto& kinds = rules.GetVipSubscriptionConfigs();
    if (!configuration::Find(kinds, &configuration::VipSubscriptionConfig::Id, subscriptionId))
        subscriptionId = kinds.empty() ? std::string() : kinds.front().Id;
}

void SettleSubscription(Call& call) {
    for (const Ref<VipCampaignDTO>& each : call.Player.VipCampaignProgress->VipCampaigns)
        UpdateKind(each->BonusVipSubscriptionId, call.Rules);
    const auto& subscription = call.Player.VipSubscription;
    if (!subscription) return;
    UpdateKind(subscription->Id, call.Rules);
    if (!subscription->Id.empty() && !subscription->Timer->IsCompleted(call.Now)) return;
    call.Profile.SubscriptionEndedAt = subscription->Timer->CompleteTime();
    call.Player.VipSubscription = nullptr;
}

/// Restores the daily number of ads. The bonus for the last battle stays: it was offered before midnight.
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
    // Expired messages are only removed on the next day: the client may be showing them.
    for (const Ref<NotificationDTO>& each : call.Profile.Inbox)
        if (IsStageAnnouncement(each)) each.As<CollectableNotificationDTO>()->IsCollected = true;
    for (const Ref<ChestProviderDTO>& each : call.Player.ChestProgress->ChestProviders)
        if (const auto daily = each.As<DailyLimitedFreeChestProviderDTO>()) daily->FreeCollectedToday = 0;
}

}  // namespace

void Settle(Call& call) {
    const TimeSpan passed = call.Now - call.Profile.SettledAt;
    AdaptToClassChanges(call);
    SettleBase(call);
    SettleArmy(call);
    SettleCampaign(call, passed);
    RenewCampaign(call);  // the player's mission decides which recruits, rivals and bosses he can meet
    SettleRecruits(call);
    SettleBattle(call);
    SettleTemporaryCards(call, passed);
    SettleSubscription(call);
    SettleDay(call);
    const auto& supplyRuns = call.Player.FarmProgress->Missions;
    if (!supplyRuns || supplyRuns->empty()) RenewFarm(call);
    RenewBosses(call);
    RenewDailyBosses(call);
    RenewChestProviders(call);
    if (call.Player.LadderProgress->Missions->empty()) RenewLadders(call);
    RenewVipCampaign(call);
    RenewOffers(call, passed);
    RenewSupplyPacks(call);
    RenewPlayTime(call);
    if (call.Player.RaidProgress->Opponents.empty()) RenewOpponents(call);
    call.Profile.SettledAt = call.Now;
}

}  // namespace kestrova::local_server
