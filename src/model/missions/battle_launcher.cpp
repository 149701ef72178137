#include "model/missions/battle_launcher.h"

#include "analytics/analytic_events.h"
#include "foundation/game/reward_utils.h"
#include "model/ask.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"

namespace kestrova::model {

void BattleLauncher::Initiate(const networking::InitiateRequest& request) {
    answers_ += request->Failed.Connect([this] { InitiateBattleError.Raise(); });
    answers_ +=
        request->Succeeded.Connect([this](const BattlePreparingState& state) { GoToBattleLocation(state); });
    if (!request->Send()) InitiateBattleError.Raise();
}

void BattleLauncher::GoToBattleLocation(const BattlePreparingState& state) {
    if (player_.Battles.Prepare) player_.Battles.Prepare(state, *this, GetLocation(*state));
}

void BattleLauncher::ContinueBattle(const AttackerVictimPairs& defaultTargets) {
    const auto request = component_.ContinueMission(defaultTargets);
    answers_ += request->Refused.Connect([this] { BattleContinueFailed.Raise(); });
    answers_ += request->Succeeded.Connect(
        [this](const BattleLogReceivedEventArgs& wave) { MissionComponent_ContinueMissionSucceeded(wave); });
    if (!request->Send()) BattleContinueFailed.Raise();
}

void BattleLauncher::MissionComponent_ContinueMissionSucceeded(const BattleLogReceivedEventArgs& wave) {
    if (IsLastWave(*wave.Profile)) {
        AnalyticLogger::LogBattle(selected_.Kind, wave.BattleData->BattleResult);
        IncomeAnalytics::LogMissionReward(player_, wave.BattleData->TotalReward);
    }
    // Raised before UpdatePlayer, because the receivers need the player's state from before the wave.
    BattleLogReceived.Raise(wave);
    UpdatePlayer(wave);
    player_.Inbox.SetInboxMessagesCount(wave.InboxNotificationsCount, wave.SocialInboxNotificationsCount);
    WaveFought(*wave.Profile, wave.BattleData);
}

/// Updates the player after a wave. If he has won a VIP subscription and has none yet, it becomes active only after the
/// game has shown it to him.
void BattleLauncher::UpdatePlayer(const BattleLogReceivedEventArgs& wave) {
    if (!HasVipSubscription(wave.BattleData->Reward) || !wave.Profile->VipSubscriptionData)
        return player_.Update(*wave.Profile);
    player_.BattleVipReward.AddVipReward(*wave.Profile->VipSubscriptionData);
    if (player_.VipSubscription().IsActive()) return player_.Update(*wave.Profile);
    PlayerProfileData profile = *wave.Profile;
    profile.VipSubscriptionData.reset();
    player_.Update(profile);
}

void BattleLauncher::LeaveBattle() {
    const Pending order = Ask(answers_, component_.LeaveMission(), [this](const PlayerProfile& profile) {
        AnalyticLogger::LogBattle(selected_.Kind, BattleResult::Lost);
        player_.Update(*profile);
    });
    // Profiles that arrive before the answer still contain the battle: ignore it there
    player_.ClearCurrentMissionData(order);
}

}  // namespace kestrova::model
