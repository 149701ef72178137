#pragma once

#include "local_server/battles.h"

namespace kestrova::local_server {

// Each kind of mission stands in a file of endpoints/, with what time changes in it and what a battle does.

bool IsUnlocked(const Call& call, MissionType type);
/// Whether the player has not had it yet, also when nobody gives it.
bool IsLessonLeft(const Call& call, std::string_view lesson);
/// Whether it never ran, or its time is over.
bool IsDue(const Ref<QuickTimer>& timer, DateTime now);
/// Whether the player has won the stage that brings these soldiers.
bool IsWon(const Call& call, const configuration::VipCampaignDependentClassConfig& promise);
void RemoveMission(networking::MissionSummaries& missions, const std::string& id);
/// One list alone, without its missions if the client has this version. What else is new it still has to hear.
template <class Progress>
Ref<Progress> ShowOnly(Call& call, Ref<Progress> networking::PlayerDTO::* progress,
                       std::int64_t MissionVersions::* held, std::int64_t version) {
    const MissionVersions before = call.Profile.Held;
    call.Profile.Held.*held = version;
    const Ref<Progress> shown = (*call.ShowPlayer()).*progress;
    call.Profile.Held = before;
    call.Profile.Held.*held = shown->MissionsVersion;
    return shown;
}

/// Not those that the player's map may show: they stay until the game asks for others.
void RenewFarm(Call& call);
void RenewOpponents(Call& call);
void RenewBosses(Call& call);
void RenewDailyBosses(Call& call);
void RenewLadders(Call& call);
/// The campaign has grown since the player was here last: whoever had won it goes on.
void RenewCampaign(Call& call);
void RenewVipCampaign(Call& call);
/// The map shows one campaign. Chests that were left in another are not lost.
void CollectForgottenChests(Call& call);
/// The letter about a new stage: nobody answers it, and the next day has news of its own.
bool TellsOfStage(const Ref<networking::NotificationDTO>& letter);
/// While he was away, for so long at least, somebody tried his base: that is to be avenged, or brings a reward for the
/// defence.
void AttackBase(Call& call, TimeSpan away);
/// The player's first friend has borrowed a soldier and thanks for it in the inbox.
void ThankForSoldier(Call& call);
/// Once a day, if the player is connected to a network with friends.
void ReceiveThanks(Call& call);
void RenewOffers(Call& call, TimeSpan passed);
/// A purchase that sells an offer, as this player is offered it.
Ref<networking::OfferDTO> MakeOffer(const Call& call, const configuration::InAppPurchase& purchase);
void RenewSupplyPacks(Call& call);
void RenewPlayTime(Call& call);
/// Nobody loses overnight what he has earned by playing.
void CollectForgottenPlayTime(Call& call);

using networking::BattlePreparingStateDTO;
void EndCampaignMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndFarmMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndBossMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndDailyBossMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndLadderMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndVipCampaignMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndRaid(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
/// Videos bring so many supplies of each kind into the next battle, as long as the day's videos last.
void RenewSupplyVideos(Call& call);
/// What a video adds to the reward of the last battle.
void OfferBattleBonus(Call& call, const PlayerReward& reward);
/// Kept for the reports, and to be watched again.
void ReportRaid(Call& call, const BattlePreparingStateDTO& battle, const networking::PlayerBattleDTO& answer);

}  // namespace kestrova::local_server
