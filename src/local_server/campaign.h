#pragma once

#include "foundation/game/battle_location.h"
#include "foundation/game/skill_name.h"
#include "foundation/game/soldier_class.h"
#include "foundation/json/record.h"

#include <string>
#include <vector>

namespace kestrova::local_server {

// The campaign's missions are designed in assets/configuration/Campaign.json: named enemies, and for each mission its
// place and waves.

/// An enemy with cards of his own.
struct CampaignEnemy {
    RECORD(CampaignEnemy)
    FIELD(SoldierClass, Class)
    FIELD(int, Outfit)  // index of his clothes and hat in SoldierLooks.json
    FIELD(std::vector<SkillName>, Cards)
};

struct CampaignMission {
    RECORD(CampaignMission)
    FIELD(std::string, Idea)  // for designers: what the player should do, and remember
    /// Names of enemies. In each wave, a wise player first attacks those with the first of these names that occurs there.
    FIELD(std::vector<std::string>, First)
    FIELD(int, Rockets, 1)  // the wave for which a wise player keeps the air strikes, from 1
    /// Whether the enemies must get weaker for some days before a usual squad wins. Otherwise wise orders win at once.
    FIELD(bool, TakesDays)
    FIELD(BattleLocationName, Place)
    FIELD(int, Landscape, 1)  // of the first wave; each wave has the next one
    /// The enemies of each wave: a name such as "Brute", or "Brute 1.5" for one with more health.
    FIELD(std::vector<std::vector<std::string>>, Waves)

    /// Throws KeyNotFoundError for an unknown mission.
    static const CampaignMission& Of(const std::string& missionId);
};

struct WaveEnemy {
    std::string Name;
    CampaignEnemy Enemy;
    double Health;  // multiplies Mission::Health
};
/// Throws FormatError if the wave names an unknown enemy.
std::vector<WaveEnemy> EnemiesOf(const CampaignMission& mission, int waveIndex);
/// The enemies whom CampaignMission::First names, in the same order.
std::vector<CampaignEnemy> FirstTargetsOf(const CampaignMission& mission);

}  // namespace kestrova::local_server
