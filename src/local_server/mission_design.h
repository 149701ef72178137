#pragma once

#include "foundation/dictionary.h"
#include "foundation/game/battle_location.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"
#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova::local_server {

// Missions are designed in assets/configuration/Missions.json: named enemies, and for each mission its place and waves.

/// An enemy with cards of his own.
struct EnemyDesign {
    RECORD(EnemyDesign)
    FIELD(SoldierClass, Class)
    FIELD(int, Outfit)  // index of his clothes and hat in SoldierLooks.json
    FIELD(std::vector<SkillName>, Cards)
};

struct MissionDesign {
    RECORD(MissionDesign)
    FIELD(std::string, Idea)  // for designers: what the player should do, and remember
    /// The share of battles that a usual squad should win, between 0 and 1. "career campaign" (players/career) finds
    /// the enemies' health for it.
    FIELD(double, Victories, 0.8)
    /// Names of enemies. In each wave, a wise player first attacks those with the first of these names that occurs there.
    FIELD(std::vector<std::string>, First)
    FIELD(int, Rockets, 1)  // the wave for which a wise player keeps the air strikes, from 1
    /// Whether the enemies must get weaker for some days before a usual squad wins. Otherwise wise orders win at once.
    FIELD(bool, TakesDays)
    FIELD(bool, AfterCampaign)  // whether a boss appears only after the player has won the campaign
    FIELD(BattleLocationName, Place)
    /// The first wave's landscape and light, see landscapes.h. Each wave has the next landscape in the same light. 0: both
    /// change from turn to turn.
    FIELD(int, Landscape)
    /// The enemies of each wave: a name such as "Brute", or "Brute 1.5" for one with more health. Outside the campaign,
    /// their number depends on the level.
    FIELD(std::vector<std::vector<std::string>>, Waves)

    /// Throws KeyNotFoundError for an unknown mission.
    static const MissionDesign& Of(const std::string& missionId);
};

struct MissionTable {
    RECORD(MissionTable)
    FIELD((Dictionary<std::string, EnemyDesign>), Enemies)
    FIELD((Dictionary<std::string, MissionDesign>), Missions)

    /// Reads the file anew. Throws FormatError if a mission has a mistake, such as an enemy that isn't in `Enemies`.
    static MissionTable Read();
};

/// The names of all missions in the table.
std::vector<std::string> DesignedMissions();
/// The mission's name in the table. Campaign missions and daily bosses have their own. All others take turns: the id
/// "FarmMission_12_37_7" has turn 37 and level 7.
std::string DesignNameOf(const std::string& missionId);
/// The turn in a mission's id; 0 for campaign missions and daily bosses.
int TurnOf(const std::string& missionId);

struct WaveEnemy {
    std::string Name;
    EnemyDesign Enemy;
    double Health;  // multiplies Mission::Health
};
std::vector<WaveEnemy> EnemiesOf(const MissionDesign& mission, int waveIndex);
/// The enemies whom MissionDesign::First names, in the same order.
std::vector<EnemyDesign> FirstTargetsOf(const MissionDesign& mission);

}  // namespace kestrova::local_server
