#pragma once

namespace kestrova {

// What a briefing says about the enemies. The server fights them first, and sends what makes the word come true.

/// What a squad has learned, in levels of missions: six soldiers fit one of theirs.
constexpr int MissionSquad = 6;
constexpr float GetSquadLevel(int trainings) { return float(trainings) / float(MissionSquad); }

/// None: there is nothing to fear, and nothing is said.
enum class Threat { None, Match, Overwhelming };
constexpr Threat GetThreat(float squadLevel, float enemiesLevel) {
    constexpr float easy = 2, hard = -5;
    const float lead = squadLevel - enemiesLevel;
    return lead > easy ? Threat::None : lead > hard ? Threat::Match : Threat::Overwhelming;
}

}  // namespace kestrova
