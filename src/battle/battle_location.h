#pragma once

#include "battle/battle.h"
#include "model/game.h"
#include "model/game_context.h"

namespace kestrova::battle {

/// What a location of a battle needs around it.
struct BattleSurroundings {
    model::IGame& Game;
    model::Player& Player;
    networking::IBattlePreparationComponent& Preparation;
    std::function<void()> GoToCommandCenter;
    std::function<void()> GoToBattleMap;
    /// Waits for a raid as long as the connection lives.
    std::function<void(Connection&)> LeadToPendingBattle = {};
};

/// The player is in a battle. Its scene finds it as GameContext::Get<std::shared_ptr<Battle>>() and keeps it until it
/// is gone itself.
class BattleLocation : public model::Location {
public:
    /// One that waits for the player's preparation.
    BattleLocation(BattleSurroundings surroundings, const model::BattlePreparingState& state,
                   model::IBattleLauncher& launcher);
    /// One that has been fought.
    BattleLocation(BattleSurroundings surroundings, std::shared_ptr<const model::BattleData> data,
                   model::BattlePlaybackType playbackType);

    Event<> BattleFinished;  // it has been seen to its end, or skipped

    Battle& CurrentBattle() const { return *battle_; }
    /// Of a battle with preparation only the last wave is there, and its story is still to be told.
    bool CanReplay() const { return !battle_->Settings().IsMultiwaveBattle; }

    void LeaveBattle();  // gives it up and goes to the base
    void GoToCommandCenter() const { surroundings_.GoToCommandCenter(); }
    void GoToBattleMap() const { surroundings_.GoToBattleMap(); }
    void ReplayBattle();

    void OnEntering() override;

private:
    void Prepare(const model::BattlePreparingState& state);
    void Enter(std::shared_ptr<Battle> battle);
    void BeginAnew(ServerState state);
    void GoOnWithPendingBattle();

    BattleSurroundings surroundings_;
    model::IBattleLauncher* launcher_ = nullptr;
    std::shared_ptr<Battle> battle_;
    GameContext::Entry<std::shared_ptr<Battle>> battleEntry_{battle_};
    GameContext::Entry<BattleLocation> entry_{*this};
    Connection desynchronized_, login_;
};

}  // namespace kestrova::battle
