#pragma once

#include "model/missions/battle_launcher.h"
#include "records/battle_data.h"

namespace kestrova::battle {

/// Where a battle takes place, for which mission, and whether the player prepares its waves.
struct BattleSettings {
    BattleSettings(const model::BattlePreparingStateData& state, model::BattlePlaybackType playbackType);
    /// Of a battle that has already been simulated. The mission's id stays empty.
    BattleSettings(const model::BattleData& battle, model::BattlePlaybackType playbackType);

    kestrova::BattleLocationName BattleLocationName{};
    std::vector<int> BackgroundSegments;
    model::BattlePlaybackType BattlePlaybackType{};
    std::optional<TauntName> Taunt{};
    bool IsMultiwaveBattle = false;  // the player prepares each wave; there may be only one
    std::string MissionId{};
    std::string DailyBossId{};
    kestrova::BattleType BattleType = kestrova::BattleType::Simple;
    bool IsStoryBattle = false;

    /// The player has already seen this battle.
    bool IsReplay() const { return BattlePlaybackType != model::BattlePlaybackType::FirstTime; }
    /// The replay was opened from the battle reports, not right after the battle.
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
