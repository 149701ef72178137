#include "missions/briefing/difficulty.h"

#include "model/army/army.h"
#include "ui/text/loc.h"

namespace kestrova::missions {

constexpr float missionSquad = 6;

float GetSquadLevel(const std::vector<model::AbstractSoldierData>& soldiers) {
    int trainings = 0;
    for (const model::AbstractSoldierData& each : soldiers) trainings += each.NextTrainingNumber - 1;
    return float(trainings) / missionSquad;
}
float GetSquadLevel(const model::Army& army) {
    std::vector<model::AbstractSoldierData> squad;
    for (const auto& each : army.ReadyFighters()) squad.push_back(each->Data());
    return GetSquadLevel(squad);
}

Difficulty GetDifficulty(const model::Army& army, const Briefing& briefing) {
    constexpr float easy = 2, hard = -5;
    std::vector<model::AbstractSoldierData> enemies;
    for (const model::MissionEnemySummary& each : briefing.Enemies) enemies.push_back(each.Soldier);
    if (!briefing.Level && enemies.empty())
        return {ui::Loc::GetTranslation("Difficulty", "SquadEmpty"), "paper"};

    const float lead =
        GetSquadLevel(army) - (briefing.Level ? float(*briefing.Level) : GetSquadLevel(enemies));
    if (lead > easy) return {};
    const bool isHard = lead <= hard;
    const std::string key = std::string(briefing.Level ? "PVE" : "PVP") + (isHard ? "Hard" : "Average");
    return {ui::Loc::GetFormattedTranslation("Difficulty", key, briefing.Level.value_or(0) + 1),
            isHard ? "red" : "amber"};
}

}  // namespace kestrova::missions
