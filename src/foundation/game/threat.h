#pragma once

namespace kestrova {

// The warning about strong enemies in a mission's briefing. It depends on the levels of both squads. The server
// simulates the battle to choose the enemies' level, so that the warning is right.

/// The number of soldiers for which missions are designed.
constexpr int MissionSquadSize = 6;
/// The level of missions that suit a squad. `trainings` is the number of trainings of all its soldiers together.
constexpr float GetSquadLevel(int trainings) { return float(trainings) / float(MissionSquadSize); }

/// None: the briefing shows no warning.
enum class Threat { None, Match, Overwhelming };
constexpr Threat GetThreat(float squadLevel, float enemiesLevel) {
    constexpr float easy = 2, hard = -5;
    const float lead = squadLevel - enemiesLevel;
    return lead > easy ? Threat::None : lead > hard ? Threat::Match : Threat::Overwhelming;
}

}  // namespace kestrova
