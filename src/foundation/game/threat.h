#pragma once

namespace kestrova {

// The warning in a mission's briefing. The server simulates the battle first, so that the warning is right.

/// The squad size for which missions are balanced.
constexpr int MissionSquadSize = 6;
/// The mission level that suits a squad with this sum of trainings.
constexpr float GetSquadLevel(int trainings) { return float(trainings) / float(MissionSquadSize); }

/// None: the briefing shows no warning.
enum class Threat { None, Match, Overwhelming };
constexpr Threat GetThreat(float squadLevel, float enemiesLevel) {
    constexpr float easy = 2, hard = -5;
    const float lead = squadLevel - enemiesLevel;
    return lead > easy ? Threat::None : lead > hard ? Threat::Match : Threat::Overwhelming;
}

}  // namespace kestrova
