#include "model/missions/campaign.h"

#include "analytics/analytic_events.h"
#include "configuration/document/mission_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/collections.h"
#include "foundation/game/first_day.h"
#include "model/ask.h"
#include "model/player/player.h"

namespace kestrova::model {

int Campaign::IndexOf(const std::string& id) const {
    return FindIndex(storage_.Entity(), [&](const auto& mission) { return mission && mission->Id == id; });
}
bool Campaign::IsOnFirstDay() const { return CurrentMissionIndex() < FirstDayMissions; }

std::shared_ptr<const MissionSummary> Campaign::GetMission(const std::string& id) const {
    return FindMissionSummary(storage_.Entity(), id);
}
/// The campaign's last mission only counts as completed when the whole campaign is completed.
bool Campaign::IsMissionCompleted(const std::string& id) const {
    const int index = IndexOf(id);
    return index < MissionsCount() - 1 ? index < CurrentMissionIndex() : IsCompleted();
}

void Campaign::WaveFought(const PlayerProfileData& profile, const std::shared_ptr<const BattleData>& battle) {
    if (!IsLastWave(profile) || !IsWinWave(*battle)) return;
    // The last mission of a stage remains the current one until the player has taken the stage's chest.
    const int passed = IsCompleted() ? MissionsCount() : CurrentMissionIndex() + int(IsStageCompleted());
    AnalyticLogger::LogCampaignMissionPassed(passed);
}

void Campaign::CollectStageReward() {
    Ask(answers_, component_.CollectCampaignStageReward(),
        [this, stage = CurrentStage()](const InventoryData& inventory) {
            player_.Inventory.UpdateData(inventory);
            if (CurrentStage() == stage) Advance();  // a login may have advanced the stage before this answer
            StageRewardCollected.Raise(GameConfigProvider().GetCampaignStageReward(stage));
        });
}

/// Moves to the next stage on the client. The server's next profile will contain the same change.
void Campaign::Advance() {
    const GameConfigProvider rules;
    const int stages = int(rules.CampaignsConfig().at(0).StagesConfig.size());
    if (CurrentStage() >= stages - 1) {
        progress_.IsCompleted = true;
        return;
    }
    ++progress_.CurrentStage;
    progress_.MissionId = rules.GetMissionId(CurrentStage(), 0);
    progress_.Name = rules.GetCampaignName(CurrentStage());
    progress_.IsStageCompleted = false;
}

}  // namespace kestrova::model
