#include "battle/battle_analytics.h"

#include "analytics/analytic_logger.h"
#include "foundation/format.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"

namespace kestrova::battle {

namespace {

/// A soldier of the player, as texts for analytics. The levels are empty as long as the battle has no result.
struct Fighter {
    std::string Class, Level, TrainingLevel, EvolutionLevel;
    bool IsAlive;
};

std::vector<Fighter> FightersOf(const Battle& battle) {
    std::vector<Fighter> fighters;
    for (const auto& each : battle.Result.PlayerSoldiersStateAfterBattle)
        fighters.push_back({ToLower(EnumName(each.Class)), std::to_string(each.Level),
                            std::to_string(each.NextTrainingNumber - 1), std::to_string(int(each.Grade) + 1),
                            !each.IsDead});
    if (fighters.empty())
        for (const auto& each : battle.PlayerSquad().AllSoldiers())
            fighters.push_back({ToLower(EnumName(each->Class)), "", "", "", each->IsAlive()});
    std::ranges::stable_sort(fighters, {}, &Fighter::Class);
    return fighters;
}

std::string Joined(const std::vector<Fighter>& fighters, std::string Fighter::* what) {
    std::string all;
    for (const Fighter& each : fighters)
        if (!(each.*what).empty()) all += (all.empty() ? "" : "/") + each.*what;
    return all;
}

}  // namespace

void LogBattleFinish(const Battle& battle, FinishReason reason) {
    const BattleSettings& settings = battle.Settings();
    Logger::Log(Format("player_battle_finish name: {0}", settings.MissionId), DebugGroup::ANALYTIC_SYSTEM);
    AnalyticLogger::Parameters all = AnalyticLogger::CreatePlayerParameters();
    const auto add = [&all](const char* key, const std::string& value) { all.Add(key, value); };
    const auto addNumber = [&](const char* key, int value) { add(key, std::to_string(value)); };
    const PlayerReward& reward = battle.Result.Reward;
    add("game_mode", settings.MissionId.empty() ? "pvp" : ToLower(EnumName(settings.BattleType)));
    add("mission_name", settings.MissionId);
    addNumber("total_rounds", battle.WavesCount());
    addNumber("completed_rounds", battle.CurrentWave());
    addNumber("soft_reward", reward.Money.Virtual);
    addNumber("hard_reward", reward.Money.Real);
    addNumber("stars_reward", reward.SkillPoints);
    addNumber("rank_reward", reward.GameRating);
    add("finish_reason", reason == FinishReason::Leave ? "leave" : "normal");
    add("player_result", ToLower(EnumName(battle.Result.PlayerBattleResult)));

    const std::vector<Fighter> fighters = FightersOf(battle);
    add("troopers_list", Joined(fighters, &Fighter::Class));
    add("troopers_levels", Joined(fighters, &Fighter::Level));
    add("troopers_training_levels", Joined(fighters, &Fighter::TrainingLevel));
    add("troopers_evolution_levels", Joined(fighters, &Fighter::EvolutionLevel));
    std::string alive;
    for (const Fighter& each : fighters) alive += (alive.empty() ? "" : "/") + std::to_string(each.IsAlive);
    add("troopers_alive", alive);

    if (const BattleSquadPreparation* const used = battle.Preparation()) {
        add("skill_usage", Format("{0}/{1}/{2}", used->HealUsageCount, used->ReanimationUsageCount,
                                  used->AirStrikeUsageCount));
        all.Add("orders", used->IsOrdersModeUsed);
    }
    AnalyticLogger::LogEvent("player_battle_finish", std::move(all));
}

}  // namespace kestrova::battle
