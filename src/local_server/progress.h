#pragma once

#include "local_server/battles.h"

namespace kestrova::local_server {

// Changes of missions, offers and other lists: Renew… by the passing of time, End… by the end of a battle. Each of
// these functions is implemented in its file in endpoints/.

bool IsUnlocked(const Call& call, MissionType type);
/// Whether the player has not finished this lesson of the tutorial.
bool IsLessonLeft(const Call& call, std::string_view lesson);
/// Whether the timer has ended, was never started or is null.
bool IsDue(const Ref<QuickTimer>& timer, DateTime now);
/// Whether the player has won the stage of the VIP campaign that brings these soldiers.
bool HasWonStage(const Call& call, const configuration::VipCampaignDependentClassConfig& promise);
void RemoveMission(networking::MissionSummaries& missions, const std::string& id);
/// One kind of progress for the client, without the mission list if the client has this version of it. The versions of
/// all other lists stay as they were, since the client does not get these lists now.
template <class Progress>
Ref<Progress> GetProgressForClient(Call& call, Ref<Progress> networking::PlayerDTO::* progress,
                                   std::int64_t MissionVersions::* held, std::int64_t version) {
    const MissionVersions before = call.Profile.Held;
    call.Profile.Held.*held = version;
    const Ref<Progress> shown = (*call.MakePlayerAnswer()).*progress;
    call.Profile.Held = before;
    call.Profile.Held.*held = shown->MissionsVersion;
    return shown;
}

// RenewFarm and RenewOpponents replace the supply runs and the rivals if their time is over. Settle calls them only for
// an empty list: the client's map may still show the old missions until it requests new ones.
void RenewFarm(Call& call);
void RenewOpponents(Call& call);
void RenewBosses(Call& call);
void RenewDailyBosses(Call& call);
void RenewLadders(Call& call);
/// Updates the campaign's missions if the campaign has a new version. A player who had won it can play the new stages.
void RenewCampaign(Call& call);
void RenewVipCampaign(Call& call);
/// Gives the player the rewards that he has left in a finished VIP campaign, since the map will only show the next
/// campaign.
void CollectUnclaimedChests(Call& call);
/// Whether the message announces a new stage of the VIP campaign. Such a message is only valid until the next day.
bool IsStageAnnouncement(const Ref<networking::NotificationDTO>& letter);
/// Simulates a rival's attack on the player's base, at a random time within the last `away`. A defeat can be avenged, a
/// victory brings a reward.
void SimulateAttackOnBase(Call& call, TimeSpan away);
/// The messages that count as new: those with a reward until it is collected, others until the player opens the inbox.
int CountMessages(const Call& call);
int CountSocialMessages(const Call& call);
/// Sends a message from the player's first friend, who thanks for a borrowed soldier.
void ThankForSoldier(Call& call);
/// Calls ThankForSoldier at most once a day, and only if the player is connected to a network with friends.
void ReceiveThanks(Call& call);
void RenewOffers(Call& call, TimeSpan passed);
/// Gives the open offers the contents that new ones would have, after a change of the rules or of the player's gold
/// multiplier. The client must get the offers afterwards, since the player buys what it shows.
void UpdateOffers(Call& call);
/// Updates the player's chest providers to those of the configuration. Providers that remain keep their state.
void RenewChestProviders(Call& call);
/// Makes the offer that this purchase sells, with contents that suit the player's army.
Ref<networking::OfferDTO> MakeOffer(const Call& call, const configuration::InAppPurchase& purchase);
void RenewSupplyPacks(Call& call);
void RenewPlayTime(Call& call);
/// Gives the player the rewards for play time that he has earned on an earlier day and not collected.
void CollectUnclaimedPlayTime(Call& call);

using networking::BattlePreparingStateDTO;
void EndCampaignMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndFarmMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndBossMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndDailyBossMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndLadderMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndVipCampaignMission(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
void EndRaid(Call& call, const BattlePreparingStateDTO& battle, bool isWon);
/// Before each battle: sets how many supplies of each kind the player can get for videos. Their number per day is
/// limited separately.
void RenewSupplyVideos(Call& call);
/// Sets the bonus that the player gets if he watches an ad after a battle.
void OfferBattleBonus(Call& call, const PlayerReward& reward);
/// Adds a raid to the battle reports and stores it for replays.
void ReportRaid(Call& call, const BattlePreparingStateDTO& battle, const networking::PlayerBattleDTO& answer);

}  // namespace kestrova::local_server
