#include "local_server/mission_design.h"

#include "configuration/authored_file.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/game/mission_type.h"
#include "foundation/json/register_record.h"
#include "foundation/parse_number.h"

#include <charconv>

namespace kestrova::local_server {

namespace {

struct MissionTable {
    RECORD(MissionTable)
    FIELD((Dictionary<std::string, EnemyDesign>), Enemies)
    FIELD((Dictionary<std::string, MissionDesign>), Missions)

    static const MissionTable& Get();
};

/// Throws FormatError for mistakes with which the server would crash, or look for the next mission for ever.
MissionTable Checked(MissionTable table) {
    // Up to four leagues are open, and the next battle needs another gang.
    constexpr int fewestMissions = 5;
    std::map<MissionType, int> counts;
    for (const auto& [id, mission] : table.Missions) {
        const MissionType type = GetMissionTypeById(id);
        counts[type] += !mission.AfterCampaign;
        // Outside the campaign, the enemies between the first and the last come as often as needed.
        const std::size_t fewest = type == MissionType::Campaign ? 1 : 3;
        if (mission.Waves.empty() ||
            std::ranges::any_of(mission.Waves, [=](const auto& wave) { return wave.size() < fewest; }))
            throw FormatError("configuration/Missions.json has too few enemies in " + id);
    }
    for (const auto& [type, count] : counts)
        if (count < fewestMissions)
            throw FormatError("configuration/Missions.json has too few missions of the type " +
                              EnumName(type));
    return table;
}

const MissionTable& MissionTable::Get() {
    static const auto table = Checked(configuration::ReadAuthored<MissionTable>("Missions"));
    return table;
}

}  // namespace

REGISTER_RECORD(EnemyDesign)
REGISTER_RECORD(MissionDesign)
REGISTER_RECORD(MissionTable)

std::vector<std::string> DesignedMissions() {
    std::vector<std::string> names;
    for (const auto& [name, mission] : MissionTable::Get().Missions) names.push_back(name);
    return names;
}

int TurnOf(const std::string& missionId) {
    int turn = 0;
    const std::size_t start = missionId.rfind('_', missionId.rfind('_') - 1) + 1;
    std::from_chars(missionId.data() + start, missionId.data() + missionId.size(), turn);
    return turn;
}

std::string DesignNameOf(const std::string& missionId) {
    const auto& missions = MissionTable::Get().Missions;
    if (missions.Contains(missionId)) return missionId;
    const auto nameOf = [&](int number) {
        return Format("{0}Mission{1}", GetMissionTypeById(missionId), number);
    };
    int count = 0;
    while (missions.Contains(nameOf(count + 1))) ++count;
    return count > 0 ? nameOf(1 + TurnOf(missionId) % count) : missionId;
}

const MissionDesign& MissionDesign::Of(const std::string& missionId) {
    const MissionDesign* const found = MissionTable::Get().Missions.Find(DesignNameOf(missionId));
    if (!found) throw KeyNotFoundError("configuration/Missions.json has no mission " + missionId + ".");
    return *found;
}

static const EnemyDesign& EnemyNamed(const std::string& name) {
    const EnemyDesign* const enemy = MissionTable::Get().Enemies.Find(name);
    if (!enemy) throw FormatError("configuration/Missions.json has no enemy " + name + ".");
    return *enemy;
}

std::vector<WaveEnemy> EnemiesOf(const MissionDesign& mission, int waveIndex) {
    std::vector<WaveEnemy> enemies;
    for (const std::string& each : mission.Waves.at(std::size_t(waveIndex))) {
        const std::size_t space = each.find(' ');
        const std::string name = each.substr(0, space);
        double health = 1;
        if ((space != std::string::npos && !Parse(each.substr(space + 1), health)) || health <= 0)
            throw FormatError("configuration/Missions.json has a wrong health: " + each);
        enemies.push_back({name, EnemyNamed(name), health});
    }
    return enemies;
}

std::vector<EnemyDesign> FirstTargetsOf(const MissionDesign& mission) {
    std::vector<EnemyDesign> targets;
    for (const std::string& name : mission.First) targets.push_back(EnemyNamed(name));
    return targets;
}

}  // namespace kestrova::local_server
