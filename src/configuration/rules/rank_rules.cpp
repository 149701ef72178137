#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"

namespace kestrova::configuration {

namespace {
const DailyBossOpponentConfig& DailyBoss(const ClientConfig& config, std::string_view bossId) {
    return Require(config.DailyBossMissionsConfig->OpponentsConfig, &DailyBossOpponentConfig::BossId, bossId);
}
}  // namespace

PlayerRank GameConfigProvider::GetPlayerRank(int gameRating) const {
    const RankConfig* reached = nullptr;
    for (const RankConfig& each : config_->RanksConfig)
        if (each.GameRating <= gameRating && (!reached || each.GameRating > reached->GameRating))
            reached = &each;
    return reached ? reached->Rank : PlayerRank::Private;
}

const RankConfig& GameConfigProvider::GetRankConfig(PlayerRank rank) const {
    return Require(config_->RanksConfig, &RankConfig::Rank, rank,
                   "There is no config data which relates to {0} rank.");
}

RankData GameConfigProvider::GetPlayerRankData(PlayerRank rank) const {
    const RankConfig& config = GetRankConfig(rank);
    const RankConfig& next = GetRankConfig(Next(rank));
    return {.Rank = config.Rank,
            .GameRatingMin = config.GameRating,
            .GameRatingMax = IsLast(rank) ? config.GameRating : next.GameRating - 1,
            .MoneyRewardWin = config.MoneyRewardBase};
}

int GameConfigProvider::GetBossWonAttacksCondition() const {
    return config_->BossMissionConfig->WonAttacksFindCondition;
}

std::vector<std::string> GameConfigProvider::GetDailyBossMissionIds(std::string_view bossId) const {
    std::vector<std::string> ids;
    for (const DailyBossStageConfig& stage : DailyBoss(*config_, bossId).StagesConfig)
        ids.push_back(stage.MissionId);
    return ids;
}

std::string GameConfigProvider::GetDailyBossMissionId(std::string_view bossId, int stageIndex) const {
    return Require(DailyBoss(*config_, bossId).StagesConfig, &DailyBossStageConfig::StageIndex, stageIndex)
        .MissionId;
}

int GameConfigProvider::GetDailyBossStagesCount(std::string_view bossId) const {
    return int(DailyBoss(*config_, bossId).StagesConfig.size());
}

int GameConfigProvider::GetRequiredDailyBossRatingToUnlockNextStage() const {
    return config_->DailyBossMissionsConfig->RequiredRatingForUnlockNextStage;
}

}  // namespace kestrova::configuration
