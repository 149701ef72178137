#pragma once

#include "model/missions/battle_launcher.h"
#include "records/battle_data.h"

namespace kestrova::battle {

/// Where a battle takes place, for which mission, and whether the player prepares its waves.
struct BattleSettings {
    BattleSettings(const model::BattlePreparingStateData& state, model::BattlePlaybackType playbackType);
    /// For a battle that has already been simulated. The mission's id stays empty.
    BattleSettings(const model::BattleData& battle, model::BattlePlaybackType playbackType);

    kestrova::BattleLocationName BattleLocationName{};
    std::vector<int> BackgroundSegments;
    model::BattlePlaybackType BattlePlaybackType{};
    std::optional<TauntName> Taunt{};
    /// Whether the player prepares each wave; also possible with only one wave
    bool IsMultiwaveBattle = false;
    std::string MissionId{};
    std::string DailyBossId{};
    kestrova::BattleType BattleType = kestrova::BattleType::Simple;
    bool IsStoryBattle = false;

    /// Whether the player has already seen this battle.
    bool IsReplay() const { return BattlePlaybackType != model::BattlePlaybackType::FirstTime; }
    /// Whether this is a replay from the battle reports, not one right after the battle.
    bool IsReport() const { return BattlePlaybackType == model::BattlePlaybackType::Replay; }
};

/// The result of a battle for the player.
struct BattleResultData {
    BattleResultData() = default;  // a defeat without reward
    explicit BattleResultData(const model::BattleData& battle);

    BattleResult PlayerBattleResult = BattleResult::Lost;
    PlayerReward Reward{};
    std::vector<model::SoldierBattleResultData> PlayerSoldiersStateAfterBattle{};

    void HealSoldier(int soldierId);  // removes the soldier's wound
};

}  // namespace kestrova::battle
