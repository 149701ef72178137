#pragma once

#include "battle/battle.h"
#include "model/game.h"
#include "model/game_context.h"

namespace kestrova::battle {

/// The services and callbacks that a BattleLocation needs.
struct BattleSurroundings {
    model::IGame& Game;
    model::Player& Player;
    networking::IBattlePreparationComponent& Preparation;
    std::function<void()> GoToCommandCenter;
    std::function<void()> GoToBattleMap;
    /// Resumes the player's pending battle. For a raid, the loading screen appears. If the request is lost, the
    /// connection that this function sets hides it again.
    std::function<void(Connection&)> LeadToPendingBattle = {};
};

/// The location while the player is in a battle. The scene gets the battle by
/// GameContext::Get<std::shared_ptr<Battle>>() and shares its ownership until the scene is destroyed.
class BattleLocation : public model::Location {
public:
    /// For a battle with preparation.
    BattleLocation(BattleSurroundings surroundings, const model::BattlePreparingState& state,
                   model::IBattleLauncher& launcher);
    /// For a battle that has already been simulated and is only played back.
    BattleLocation(BattleSurroundings surroundings, std::shared_ptr<const model::BattleData> data,
                   model::BattlePlaybackType playbackType);

    Event<> BattleFinished;  // the playback has ended or was skipped

    Battle& CurrentBattle() const { return *battle_; }
    /// False for a battle with preparation: only its last wave is stored.
    bool CanReplay() const { return !battle_->Settings().IsMultiwaveBattle; }

    void LeaveBattle();  // gives the battle up and goes to the base
    void GoToCommandCenter() const { surroundings_.GoToCommandCenter(); }
    void GoToBattleMap() const { surroundings_.GoToBattleMap(); }
    void ReplayBattle();

    void OnEntering() override;

private:
    void Prepare(const model::BattlePreparingState& state);
    void Enter(std::shared_ptr<Battle> battle);
    void ReloadBattle(ServerState state);
    void GoOnWithPendingBattle();

    BattleSurroundings surroundings_;
    model::IBattleLauncher* launcher_ = nullptr;
    std::shared_ptr<Battle> battle_;
    GameContext::Entry<std::shared_ptr<Battle>> battleEntry_{battle_};
    GameContext::Entry<BattleLocation> entry_{*this};
    Connection desynchronized_, login_;
};

}  // namespace kestrova::battle
