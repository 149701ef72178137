#pragma once

#include "battle/battle.h"
#include "battle/field/soldiers_arrangement.h"
#include "battle/playback/battle_actions_flow.h"

namespace kestrova::battle {

/// Shows the battle that takes place now, wave by wave. Where none does, as when its scene is looked at alone, it shows
/// one from assets/battles.
class BattleVisualizer : public Singleton<BattleVisualizer> {
    COMPONENT(BattleVisualizer, Component)
    FIELD(Handle<SceneObject>, Fight)  // what goes on, flies or lies there to be collected
    FIELD(Handle<BattleActionsFlow>, ActionsFlow)
    FIELD(Handle<SoldiersArrangement>, Arrangement)
    FIELD(float, NextWaveSpeedFactor, 2)  // of soldiers who run to the next battlefield

    Event<> NextWaveBegins;  // before anybody moves
    Event<> SoldiersArranged;
    Event<> BattleFinished;  // the wave has been shown to its end

    void Created() override;
    void FirstFrame() override;
    void Destroyed() override;

    const std::shared_ptr<Battle>& CurrentBattle() const { return battle_; }
    bool IsSoldiersArrangementInProgress() const { return Arrangement->IsInProgress(); }

    void ContinueBattle();  // sends the player's orders; the camera goes ahead
    void StartBattle();
    void StopBattle();  // for good: nothing is shown in this scene after it
    void EndFight();    // where it stands: no shot lands any more, and nobody else comes
    void PrepareNextWave();
    void SetSpeedUp(float factor);
    float SpeedUp() const { return speedUp_; }

private:
    void ApplySpeed() const;
    void FadeIn();
    void Finish();

    std::shared_ptr<Battle> battle_;
    float speedUp_ = 1;
};

}  // namespace kestrova::battle
