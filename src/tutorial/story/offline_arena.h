#pragma once

#include "model/missions/battle_launcher.h"
#include "networking/components/stub_battle_preparation_component.h"

namespace kestrova::tutorial {

/// The battle of a player whom no server knows yet. Its waves were fought long ago and come with the game.
class OfflineArena : public model::IBattleLauncher {
public:
    /// From its first wave on.
    void InitiateBattle(const model::BattleEntrances& battles);
    void ContinueBattle(const model::AttackerVictimPairs& defaultTargets) override;
    void LeaveBattle() override {}  // nobody waits for him
    networking::IBattlePreparationComponent* Preparation() override { return &preparation_; }
    /// The opening leads on, when the player has seen enough.
    bool GoOn() override { return true; }

private:
    networking::StubBattlePreparationComponent preparation_;
    int currentWave_ = 0;  // the one that is fought next
};

}  // namespace kestrova::tutorial
