#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/battle/battle_log.h"
#include "foundation/game/battle_location.h"
#include "foundation/game/camp.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/player_reward.h"
#include "records/army_data.h"

namespace kestrova::model {

/// One soldier of the player after a battle.
struct SoldierBattleResultData : AbstractSoldierData {
    int MaxHealth = 0;
    int ExperienceReward = 0;
    int KillsReward = 0;
    std::shared_ptr<model::Wound> Wound = std::make_shared<model::Wound>();
    kestrova::WoundName WoundName{};  // what brought him down
    bool IsDead = false;
};

/// A wave that was fought, as the server tells it.
struct BattleData {
    std::string Id;
    Ref<kestrova::SimulationInfo> SimulationInfo;
    Camp PlayerCamp{};
    std::vector<SoldierBattleResultData> PlayerArmyResult;
    PlayerReward Reward;       // of this wave
    PlayerReward TotalReward;  // of the whole battle
    kestrova::BattleResult BattleResult{};
    kestrova::BattleLocationName BattleLocationName{};
    std::optional<TauntName> Taunt;

    const SquadInfo& PlayerSquadInfo() const;
    const SquadInfo& OpponentSquadInfo() const;
};

/// A battle that has begun and waits until the player has prepared its next wave.
struct BattlePreparingStateData {
    kestrova::BattleType BattleType{};
    kestrova::BattleLocationBack BattleLocationBack;
    Ref<kestrova::BattleInfo> BattleInfo;
    Ref<QuickTimer> PreparingTimer = New<QuickTimer>();
    int CurrentWaveIndex = 0;
    int WavesCount = 0;
    PlayerReward CurrentReward;
    std::string MissionId;
    std::string DailyBossId;  // of a daily boss's battle
    bool IsStoryBattle = false;
};
using BattlePreparingState = std::shared_ptr<const BattlePreparingStateData>;

/// Who shall attack whom.
using AttackerVictimPairs = std::vector<std::pair<SoldierIdentity, SoldierIdentity>>;

}  // namespace kestrova::model
