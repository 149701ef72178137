#pragma once

#include "local_server/call.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

// The difficulty of missions. Campaign: simulated battles of typical squads show how much health the enemies need,
// since no formula could tell how strong cards make a soldier.

/// The squad that a campaign mission is made for, and the share of battles that it should win, from 0 to 1.
struct MissionPlan {
    int Soldiers;
    int Level;
    double Share;
    bool IsWise = false;   // the squad obeys MissionDesign::First and Rockets
    double Weakening = 1;  // divides the enemies' health before these battles, as the days until then do
};
MissionPlan PlanOf(const std::string& campaignMission, const GameConfigProvider& rules);

using Waves = std::vector<SquadInfo::Soldiers>;
Waves MakeWaves(const Mission& mission, const GameConfigProvider& rules);
struct Orders {
    /// The enemies of each wave whom the squad attacks first. Each soldier gets one of them.
    std::vector<std::vector<SoldierIdentity>> Targets;
    int FirstStrike = 0;  // index of the first wave with an air strike
};
/// The orders of a wise player.
Orders WiseOrders(const Mission& mission);
void GiveTargets(const Orders& orders, int waveIndex, SquadInfo& squad);
/// Simulates the waves one after the other, and returns whether the squad wins all of them. Before each wave the squad
/// uses its healings, its resurrections and, from Orders::FirstStrike on, an air strike of the strength `strike`.
bool WinsAllWaves(const Ref<SquadInfo>& squad, const Waves& waves, std::uint32_t seed,
                  const GameConfigProvider& rules, const AirStrikeInfo& strike = {},
                  const Orders& orders = {});
/// Simulates battles of the plan's squads. Returns the share that they win, from 0 to 1.
double SimulateWinShare(Mission mission, const MissionPlan& plan, const GameConfigProvider& rules);

/// A mission and the squad that should win it as often as planned.
struct Trial {
    local_server::Mission Mission;
    MissionPlan Plan;
};
/// The trials by which a designed mission is weighed. Outside the campaign, there is one for weak enemies and one for
/// strong enemies.
std::vector<Trial> TrialsOf(const std::string& designName, const GameConfigProvider& rules);
double SimulateWinShare(const std::vector<Trial>& trials, const GameConfigProvider& rules);
/// How far the share of a mission's victories may be from the planned one: each change to fights changes all of them a
/// little.
constexpr double VictoriesTolerance = 0.1;
struct FoundHealth {
    double Health;  // for WeighedMission
    double Share;   // the share of trials that are won with it
};
/// The health with which the trials are won as often as planned, or as nearly as possible.
FoundHealth FindEnemyHealth(const std::string& designName, const GameConfigProvider& rules);

// Outside the campaign, the strength of opponents depends on the player's rating. A list of opponents ranges from the
// difficulty (`place`) 0 to 1, so that a player who gets stronger beats more of them and his rating rises.

constexpr double DifficultyOf(int number, int count) { return number / std::max(1.0, count - 1.0); }
/// The rating of an opponent with the difficulty `place`, for a player with the rating `playerRating`.
int RatingAt(double place, int playerRating, const GameConfigProvider& rules);
/// The level of opponents with this rating. It rises linearly from one rank's level limit to the next.
int LevelAt(int rating, const GameConfigProvider& rules);
/// The level of a mission, by its difficulty `place`. The easiest missions are never above the level of the player's
/// best soldier, since his rating may come from soldiers whom he has retired.
int LevelFor(const Call& call, double place);

/// The mission as it is for this player: its enemies may be weaker after his earlier battles, or with time. For the id
/// of a league, returns the league's next battle.
Mission PlanFor(const ServerProfile& profile, const std::string& id, const GameConfigProvider& rules);

}  // namespace kestrova::local_server
