#pragma once

#include "foundation/battle/battle_info.h"
#include "foundation/battle/battle_log.h"
#include "foundation/game/battle_location.h"
#include "foundation/game/camp.h"
#include "foundation/game/mission_type.h"
#include "foundation/game/player_reward.h"
#include "records/army_data.h"

namespace kestrova::model {

/// A soldier of the player after a battle.
struct SoldierBattleResultData : AbstractSoldierData {
    int MaxHealth = 0;
    int ExperienceReward = 0;
    int KillsReward = 0;
    std::shared_ptr<model::Wound> Wound = std::make_shared<model::Wound>();
    kestrova::WoundName WoundName{};  // the wound that has put the soldier out of the battle
    bool IsDead = false;
};

/// The server's result of one wave of a battle.
struct BattleData {
    std::string Id;
    Ref<kestrova::SimulationInfo> SimulationInfo;
    Camp PlayerCamp{};
    std::vector<SoldierBattleResultData> PlayerArmyResult;
    PlayerReward Reward;       // for this wave
    PlayerReward TotalReward;  // for the whole battle
    kestrova::BattleResult BattleResult{};
    kestrova::BattleLocationName BattleLocationName{};
    std::optional<TauntName> Taunt;

    const SquadInfo& PlayerSquadInfo() const;
    const SquadInfo& OpponentSquadInfo() const;
};

/// A battle between two waves, while the player prepares his squad.
struct BattlePreparingStateData {
    kestrova::BattleType BattleType{};
    kestrova::BattleLocationBack BattleLocationBack;
    Ref<kestrova::BattleInfo> BattleInfo;
    Ref<QuickTimer> PreparingTimer = New<QuickTimer>();
    int CurrentWaveIndex = 0;
    int WavesCount = 0;
    PlayerReward CurrentReward;
    std::string MissionId;
    std::string DailyBossId;  // only for battles against a daily boss
    bool IsStoryBattle = false;
};
using BattlePreparingState = std::shared_ptr<const BattlePreparingStateData>;

/// The targets that the player has chosen: each attacker with his victim.
using AttackerVictimPairs = std::vector<std::pair<SoldierIdentity, SoldierIdentity>>;

}  // namespace kestrova::model
