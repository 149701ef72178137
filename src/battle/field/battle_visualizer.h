#pragma once

#include "battle/battle.h"
#include "battle/field/soldiers_arrangement.h"
#include "battle/playback/battle_actions_flow.h"

namespace kestrova::battle {

/// Plays back the current battle, wave by wave. Without a battle, as when a developer opens the scene alone, it plays
/// one from assets/battles.
class BattleVisualizer : public Singleton<BattleVisualizer> {
    COMPONENT(BattleVisualizer, Component)
    FIELD(Handle<SceneObject>, Fight)  // parent of the running actions, bullets and loot
    FIELD(Handle<BattleActionsFlow>, ActionsFlow)
    FIELD(Handle<SoldiersArrangement>, Arrangement)
    FIELD(float, NextWaveSpeedFactor, 2)  // speed factor of soldiers who run to the next battlefield

    Event<> NextWaveBegins;  // raised before the soldiers start to run
    Event<> SoldiersArranged;
    Event<> BattleFinished;  // the playback of the wave has ended

    void Created() override;
    void FirstFrame() override;
    void Destroyed() override;

    const std::shared_ptr<Battle>& CurrentBattle() const { return battle_; }
    bool IsSoldiersArrangementInProgress() const { return Arrangement->IsInProgress(); }

    void ContinueBattle();  // sends the player's orders and moves the camera to the fight
    void StartBattle();
    void StopBattle();  // ends the playback after the current actions; StartBattle does nothing afterwards
    void EndFight();    // stops all actions at once; bullets and loot disappear, no more soldiers arrive
    void PrepareNextWave();
    void SetSpeedUpMultiplier(float factor);
    float SpeedUpMultiplier() const { return speedUpMultiplier_; }

private:
    void ApplySpeed() const;
    void FadeIn();
    void Finish();

    std::shared_ptr<Battle> battle_;
    float speedUpMultiplier_ = 1;
};

}  // namespace kestrova::battle
