#pragma once

#include "model/missions/battle_launcher.h"
#include "networking/components/stub_battle_preparation_component.h"

namespace kestrova::tutorial {

/// Where the waves that come with the game are shown. As it stands: in the game's opening.
struct StoredBattle {
    BattleLocationName Place = BattleLocationName::MultiwaveDesert;
    std::vector<int> Segments{1, 2, 3};  // of the landscape
    int WavesCount = 2;                  // after the last one that is stored the first comes again
    bool IsStory = true;
};

/// The battle of a player whom no server knows yet. Its waves were fought long ago.
class OfflineArena : public model::IBattleLauncher {
public:
    explicit OfflineArena(StoredBattle battle = {}) : battle_(std::move(battle)) {}

    /// From its first wave on.
    void InitiateBattle(const model::BattleEntrances& battles);
    void ContinueBattle(const model::AttackerVictimPairs& defaultTargets) override;
    void LeaveBattle() override {}  // nobody waits for him
    networking::IBattlePreparationComponent* Preparation() override { return &preparation_; }
    /// The opening leads on, when the player has seen enough.
    bool GoOn() override { return battle_.IsStory; }

    std::shared_ptr<const model::BattleData> FightWave(int wave) const;

private:
    model::BattlePreparingState PrepareWave(int wave) const;

    StoredBattle battle_;
    networking::StubBattlePreparationComponent preparation_;
    int currentWave_ = 0;  // the one that is fought next
};

}  // namespace kestrova::tutorial
