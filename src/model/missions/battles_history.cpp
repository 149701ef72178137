#include "model/missions/battles_history.h"

#include "analytics/analytic_events.h"
#include "foundation/errors.h"
#include "foundation/logger.h"
#include "model/ask.h"
#include "model/player/income_analytics.h"
#include "model/player/player.h"

#include <algorithm>

namespace kestrova::model {

BattlesHistory::BattlesHistory(Player& player, networking::BattlesHistoryComponent& component,
                               AuthorizationEvents& authorization)
    : BattleLauncher(player, component, BattleType::Revenge), component_(component) {
    links_ = authorization.LoginSucceeded.Connect([this](const LoginSucceededEventArgs& login) {
        isUpToDate_ = false;
        SetNewAttacksCount(login.NewReportsCount);
    });
    links_ += authorization.RegistrationSucceeded.Connect([this](const auto&) {
        isUpToDate_ = false;
        SetNewAttacksCount(0);
    });
    links_ += player.Arena.InitiateBattleSucceeded.Connect([this](const auto&) { isUpToDate_ = false; });
}

void BattlesHistory::SetNewAttacksCount(int count) {
    if (std::exchange(newAttacksCount_, count) != count) NewAttacksCountUpdated.Raise();
}

void BattlesHistory::LoadHistory() {
    Logger::Log("Loading History", DebugGroup::BATTLE);
    Ask(answers_, component_.GetBattlesReports(), [this](const std::vector<BattleReport>& reports) {
        isUpToDate_ = true;
        reports_ = reports;
        pending_.ApplyTo(reports_);
        SetNewAttacksCount(0);
        BattlesHistoryLoaded.Raise();
    });
}

void BattlesHistory::ReplayBattle(const std::string& battleId) {
    Ask(answers_, component_.ReplayBattle(battleId), [this](const std::shared_ptr<BattleData>& battle) {
        AnalyticLogger::LogReplay(AnalyticLogger::ReplaySource::BattleReports);
        isUpToDate_ = false;
        if (player_.Battles.Show) player_.Battles.Show(battle, BattlePlaybackType::Replay);
    });
}

bool BattlesHistory::CollectDefenseReward(const std::string& battleId) {
    using namespace AnalyticLogger;
    const auto report = std::ranges::find(reports_, battleId, &BattleReport::BattleId);
    if (report == reports_.end())
        throw ArgumentError(Format("There is no battle in battle reports with id {0}", battleId));
    if (report->IsDefenseRewardCollected)
        throw InvalidOperationError(Format("The reward of the battle {0} has been collected.", battleId));
    const Money reward = report->DefenseReward;
    const Pending order =
        Ask(answers_, component_.CollectDefenseReward(battleId),
            [this](const PlayerResourcesEventArgs& totals) { player_.Resources.SetResources(totals); });
    if (!order) return false;
    isUpToDate_ = false;
    pending_.Apply(reports_, order, [battleId](std::vector<BattleReport>& reports) {
        for (BattleReport& each : reports)
            if (each.BattleId == battleId) each.IsDefenseRewardCollected = true;
    });
    player_.Resources.Add({.Money = reward}, order);
    LogCoinsIncome(CoinsIncomeType::Defence, reward.Real);
    LogHardCurrency(EnumName(CurrencySourceItemId::Defence), reward.Real, CurrencySourceCategory::Defence,
                    Screen::BattleLogs);
    DefenseRewardCollected.Raise(player_.RevenueMultiplier.MultiplyGold(reward.Real));
    return true;
}

void BattlesHistory::GetOpponent(const std::string& opponentId, const std::string& battleId) {
    SelectMission({BattleType::Revenge, battleId});
    const auto request = component_.GetOpponent(opponentId);
    answers_ += request->Refused.Connect([this] { OpponentHasShieldError.Raise(); });
    answers_ += request->Succeeded.Connect([this](const RaidOpponentData& opponent) {
        opponent_ = std::make_shared<const RaidOpponentData>(opponent);
        OpponentReceivedSuccessfully.Raise();
    });
    request->Send();
}

void BattlesHistory::InitiateBattle() {
    if (SelectedMission().Id.empty())
        throw InvalidOperationError("Battle ID is not specified. Can't start battle.");
    const auto request = component_.InitiateRevenge(SelectedMission().Id);
    answers_ += request->Refused.Connect([this] { OpponentHasShieldError.Raise(); });
    Initiate(request);
}
/// Fights the battle immediately, because the player can't prepare his squad for a revenge.
void BattlesHistory::GoToBattleLocation(const BattlePreparingState&) {
    isUpToDate_ = false;
    ContinueBattle({});
}
void BattlesHistory::WaveFought(const PlayerProfileData&, const std::shared_ptr<const BattleData>& battle) {
    if (player_.Battles.Show) player_.Battles.Show(battle, BattlePlaybackType::FirstTime);
}

}  // namespace kestrova::model
