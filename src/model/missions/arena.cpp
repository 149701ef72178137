#include "model/missions/arena.h"

#include "foundation/errors.h"
#include "foundation/logger.h"
#include "model/ask.h"
#include "model/missions/describe_timer.h"
#include "model/player/player.h"

#include <algorithm>

namespace kestrova::model {

OpponentData* Arena::FindInList(const std::string& id) {
    const auto found =
        std::ranges::find(opponents_, id, [](const OpponentData& each) { return each.RaidOpponentData->Id; });
    return found == opponents_.end() ? nullptr : &*found;
}
const OpponentData* Arena::GetOpponent(const std::string& id) const {
    if (const OpponentData* listed = const_cast<Arena*>(this)->FindInList(id)) return listed;
    return selected_ && selected_->RaidOpponentData->Id == id ? &*selected_ : nullptr;
}
void Arena::SetOpponentCity(const std::string& id, BattleLocationName city) {
    if (OpponentData* opponent = FindInList(id)) opponent->BattleLocation = city;
}

void Arena::UpdateData(const RaidProgressData& data) {
    // Request opponents five seconds after the end of the timer, because the server needs time to find them.
    constexpr TimeSpan NEW_PVP_OPPONENT_REQUEST_DELAY = TimeSpan::Seconds(-5);
    opponentsCount_ = data.OpponentsCount;
    timer_ = std::make_shared<CountdownTimer>(data.Timer, NEW_PVP_OPPONENT_REQUEST_DELAY);
    completed_ = timer_->ProcessCompleted.Connect([this] {
        if (opponents_.empty()) GetBattleOpponents();
    });
    Logger::Log(
        Format("Timer was updated. Timer {0}, Opponents count {1}", DescribeTimer(*timer_), opponentsCount_),
        DebugGroup::CONTROLLERS);
}

void Arena::GetBattleOpponents() {
    opponents_.clear();
    const auto request = component_.GetBattleOpponents();
    answers_ += request->Refused.Connect([this] { OpponentNotFoundError.Raise(); });
    answers_ += request->Succeeded.Connect([this](const networking::ArenaComponent::Opponents& received) {
        opponents_.clear();
        for (const auto& opponent : received)
            if (opponent) opponents_.push_back({.RaidOpponentData = opponent});
        OpponentsReceivedSuccessfully.Raise();
    });
    request->Send();
}

void Arena::SelectMission(MissionKey opponent) {
    const OpponentData* found = GetOpponent(opponent.Id);
    if (!found)
        throw InvalidOperationError(
            Format("Cannot find the opponent with id {0} in the list of received opponents!", opponent.Id));
    selected_ = OpponentData(*found);
    BattleLauncher::SelectMission(std::move(opponent));
}

void Arena::RerollRaidOpponent(const std::string& id) {
    const auto request = component_.RerollRaidOpponent(id);
    answers_ += request->Refused.Connect([this] { OpponentNotFoundError.Raise(); });
    answers_ += request->Succeeded.Connect(
        [this, id](const RaidOpponentData& opponent) { Opponent_Rerolled(id, opponent); });
    request->Send();
}
/// Replaces the opponent `id` in the list by `opponent`, who gets the same index and city.
void Arena::Opponent_Rerolled(const std::string& id, const RaidOpponentData& opponent) {
    const OpponentData* before = GetOpponent(id);
    if (!before) return;
    OpponentData next{std::make_shared<RaidOpponentData>(opponent), before->BattleLocation};
    next.RaidOpponentData->IsAvailable = true;
    if (OpponentData* place = FindInList(id)) *place = next;
    selected_ = next;
    BattleLauncher::SelectMission({BattleType::Simple, opponent.Id});
    RaidOpponentRerolled.Raise(next);
}

void Arena::InitiateBattle() {
    const OpponentData* opponent = SelectedOpponent();
    if (!opponent) throw InvalidOperationError("Opponent is not selected. Can't start battle.");
    const auto request = component_.InitiateBattle(opponent->RaidOpponentData->Id, opponent->BattleLocation);
    answers_ += request->Refused.Connect([this] { OpponentHasShieldError.Raise(); });
    Initiate(request);
}
void Arena::GoToBattleLocation(const BattlePreparingState& state) {
    InitiateBattleSucceeded.Raise(state);
    ContinueBattle({});
}
void Arena::WaveFought(const PlayerProfileData&, const std::shared_ptr<const BattleData>& battle) {
    if (!player_.Battles.Show) return;
    player_.Battles.Show(battle, BattlePlaybackType::FirstTime);
    Logger::Log(Format("Load battle in {0} without preparation phase.", battle->BattleLocationName),
                DebugGroup::BATTLE);
}

}  // namespace kestrova::model
