#include "model/missions/arena.h"

#include "foundation/errors.h"
#include "model/ask.h"
#include "model/player/player.h"

#include <algorithm>

namespace kestrova::model {

OpponentData* Arena::GetOpponent(const std::string& id) {
    const auto found =
        std::ranges::find(opponents_, id, [](const OpponentData& each) { return each.RaidOpponentData->Id; });
    return found == opponents_.end() ? nullptr : &*found;
}

void Arena::UpdateData(const RaidProgressData& data) {
    // The server needs a moment to find others.
    constexpr TimeSpan NEW_PVP_OPPONENT_REQUEST_DELAY = TimeSpan::Seconds(-5);
    opponentsCount_ = data.OpponentsCount;
    timer_ = std::make_shared<CountdownTimer>(data.Timer, NEW_PVP_OPPONENT_REQUEST_DELAY);
    completed_ = timer_->ProcessCompleted.Connect([this] {
        if (opponents_.empty()) GetBattleOpponents();
    });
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

void Arena::SelectOpponent(const std::string& id) {
    if (!GetOpponent(id))
        throw InvalidOperationError(
            Format("Cannot find the opponent with id {0} in the list of received opponents!", id));
    selectedOpponentId_ = id;
}

void Arena::RerollRaidOpponent(const std::string& id) {
    const auto request = component_.RerollRaidOpponent(id);
    answers_ += request->Refused.Connect([this] { OpponentNotFoundError.Raise(); });
    answers_ += request->Succeeded.Connect(
        [this, id](const RaidOpponentData& opponent) { Opponent_Rerolled(id, opponent); });
    request->Send();
}
/// He takes the place and the city of the one before him.
void Arena::Opponent_Rerolled(const std::string& id, const RaidOpponentData& opponent) {
    OpponentData* place = GetOpponent(id);
    if (!place) return;
    place->RaidOpponentData = std::make_shared<RaidOpponentData>(opponent);
    selectedOpponentId_ = opponent.Id;
    RaidOpponentRerolled.Raise(*place);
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
    if (player_.Battles.Show) player_.Battles.Show(battle, BattlePlaybackType::FirstTime);
}

}  // namespace kestrova::model
