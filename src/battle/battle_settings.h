#pragma once

#include "model/missions/battle_launcher.h"
#include "records/battle_data.h"

namespace kestrova::battle {

/// What a battle is: where it takes place, for which mission, and whether the player prepares it.
struct BattleSettings {
    BattleSettings(const model::BattlePreparingStateData& state, model::BattlePlaybackType playbackType);
    /// Of a battle that was fought before. It no longer knows its mission.
    BattleSettings(const model::BattleData& battle, model::BattlePlaybackType playbackType);

    kestrova::BattleLocationName BattleLocationName{};
    std::vector<int> BackgroundSegments;
    model::BattlePlaybackType BattlePlaybackType{};
    std::optional<TauntName> Taunt{};
    bool IsMultiwaveBattle = false;  // it is prepared, wave by wave; there may be only one
    std::string MissionId{};
    std::string DailyBossId{};
    kestrova::BattleType BattleType = kestrova::BattleType::Simple;
    bool IsStoryBattle = false;

    /// The player has seen it before, however long ago.
    bool IsReplay() const { return BattlePlaybackType != model::BattlePlaybackType::FirstTime; }
    /// It was opened from the reports: nothing follows from it now.
    bool IsReport() const { return BattlePlaybackType == model::BattlePlaybackType::Replay; }
};

/// How a battle has ended for the player.
struct BattleResultData {
    BattleResultData() = default;  // nothing is won before the last wave
    explicit BattleResultData(const model::BattleData& battle);

    BattleResult PlayerBattleResult = BattleResult::Lost;
    PlayerReward Reward{};
    std::vector<model::SoldierBattleResultData> PlayerSoldiersStateAfterBattle{};

    void HealSoldier(int soldierId);  // he needed a doctor, and has seen him
};

}  // namespace kestrova::battle
