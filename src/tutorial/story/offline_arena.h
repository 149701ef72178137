#pragma once

#include "model/missions/battle_launcher.h"
#include "networking/components/stub_battle_preparation_component.h"

namespace kestrova::tutorial {

/// Where a battle with the waves that are stored in the assets takes place. The defaults are for the game's opening.
struct StoredBattle {
    BattleLocationName Place = BattleLocationName::MultiwaveDesert;
    std::vector<int> Segments{1, 2, 3};  // segments of the landscape
    int WavesCount = 2;                  // if fewer waves are stored, the stored waves repeat
    bool IsStory = true;
};

/// Runs a battle without a server, for a player who has no account yet. The outcome of its waves is stored in the
/// assets.
class OfflineArena : public model::IBattleLauncher {
public:
    explicit OfflineArena(StoredBattle battle = {}) : battle_(std::move(battle)) {}

    /// Opens the preparation of the first wave.
    void InitiateBattle(const model::BattleEntrances& battles);
    void ContinueBattle(const model::AttackerVictimPairs& defaultTargets) override;
    void LeaveBattle() override {}  // there is no server to inform
    networking::IBattlePreparationComponent* Preparation() override { return &preparation_; }
    /// True in the game's opening, which decides what follows the battle.
    bool HasFollowUp() override { return battle_.IsStory; }

    std::shared_ptr<const model::BattleData> CreateBattleData(int wave) const;

private:
    model::BattlePreparingState CreateBattlePreparingStateData(int wave) const;

    StoredBattle battle_;
    networking::StubBattlePreparationComponent preparation_;
    int currentWave_ = 0;  // index of the wave that is fought next
};

}  // namespace kestrova::tutorial
