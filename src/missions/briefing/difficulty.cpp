#include "missions/briefing/difficulty.h"

#include "foundation/game/threat.h"
#include "model/army/army.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

static int CountTrainings(const model::AbstractSoldierData& soldier) {
    return soldier.NextTrainingNumber - 1;
}

Difficulty GetDifficulty(const model::Army& army, const Briefing& briefing, bool isAutoBattle) {
    if (!briefing.Level && briefing.Enemies.empty())
        return {ui::Loc::GetTranslation("Difficulty", "SquadEmpty"), "paper"};

    int own = 0, theirs = 0;
    for (const auto& each : army.ReadyFighters()) own += CountTrainings(each->Data());
    for (const model::MissionEnemySummary& each : briefing.Enemies) theirs += CountTrainings(each.Soldier);
    const Threat threat =
        GetThreat(GetSquadLevel(own), briefing.Level ? float(*briefing.Level) : GetSquadLevel(theirs));
    const bool isHard = threat == Threat::Overwhelming;
    if (isAutoBattle && !isHard && briefing.Mission.Kind == BattleType::CampaignMission)
        return {ui::Loc::GetTranslation("Difficulty", "PVEAuto")};
    if (threat == Threat::None) return {};
    const std::string key = std::string(briefing.Level ? "PVE" : "PVP") + (isHard ? "Hard" : "Average");
    const std::string strength =  // for a league, the level on its icon
        briefing.IconLevel.empty() ? std::to_string(briefing.Level.value_or(0) + 1) : briefing.IconLevel;
    return {ui::Loc::GetFormattedTranslation("Difficulty", key, strength), isHard ? "red" : "amber"};
}

}  // namespace kestrova::missions
