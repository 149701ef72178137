#include "local_server/mission_design.h"

#include "configuration/authored_file.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/game/mission_type.h"
#include "foundation/json/register_record.h"
#include "foundation/parse_number.h"

#include <charconv>
#include <map>
#include <set>

namespace kestrova::local_server {

namespace {

/// Splits an entry of MissionDesign::Waves, such as "Brute 1.5", into the enemy's name and his health: 0 if it is no
/// number.
std::pair<std::string, double> ReadEnemy(const std::string& entry) {
    const std::size_t space = entry.find(' ');
    double health = 1;
    if (space != std::string::npos && !Parse(entry.substr(space + 1), health)) health = 0;
    return {entry.substr(0, space), health};
}

/// What is wrong with a mission, as the end of a sentence. Empty if nothing is.
std::string MistakeIn(const MissionDesign& mission, MissionType type,
                      const Dictionary<std::string, EnemyDesign>& known) {
    if (type == MissionType::Pvp) return "has a name of no kind of mission";
    if (mission.Victories <= 0 || mission.Victories >= 1) return "needs Victories between 0 and 1";
    if (mission.Waves.empty()) return "has no waves";
    // Outside the campaign, the enemies between the first and the last come as often as needed.
    const std::size_t fewest = type == MissionType::Campaign ? 1 : 3;
    std::set<std::string> enemies;
    for (const std::vector<std::string>& wave : mission.Waves) {
        if (wave.size() < fewest) return Format("has a wave with fewer than {0} enemies", fewest);
        for (const std::string& entry : wave) {
            const auto [name, health] = ReadEnemy(entry);
            if (!known.Contains(name)) return Format("names an enemy that isn't in Enemies: {0}", name);
            if (!(health > 0)) return Format("gives an enemy a wrong health: {0}", entry);
            enemies.insert(name);
        }
    }
    for (const std::string& name : mission.First)
        if (!enemies.contains(name))
            return Format("names an enemy in First who isn't in its waves: {0}", name);
    return "";
}

const MissionTable& Table() {
    static const auto table = MissionTable::Read();
    return table;
}

}  // namespace

REGISTER_RECORD(EnemyDesign)
REGISTER_RECORD(MissionDesign)
REGISTER_RECORD(MissionTable)

MissionTable MissionTable::Read() {
    auto table = configuration::ReadAuthored<MissionTable>("Missions");
    // Up to four leagues are open, and the next battle needs another gang. With fewer the server would search for ever.
    constexpr int fewestMissions = 5;
    std::map<MissionType, int> counts;
    for (const auto& [id, mission] : table.Missions) {
        const MissionType type = GetMissionTypeById(id);
        counts[type] += !mission.AfterCampaign;
        const std::string mistake = MistakeIn(mission, type, table.Enemies);
        if (!mistake.empty()) throw FormatError(Format("configuration/Missions.json: {0} {1}.", id, mistake));
    }
    for (const auto& [type, count] : counts)
        if (count < fewestMissions)
            throw FormatError("configuration/Missions.json has too few missions of the type " +
                              EnumName(type));
    return table;
}

std::vector<std::string> DesignedMissions() {
    std::vector<std::string> names;
    for (const auto& [name, mission] : Table().Missions) names.push_back(name);
    return names;
}

int TurnOf(const std::string& missionId) {
    int turn = 0;
    const std::size_t start = missionId.rfind('_', missionId.rfind('_') - 1) + 1;
    std::from_chars(missionId.data() + start, missionId.data() + missionId.size(), turn);
    return turn;
}

std::string DesignNameOf(const std::string& missionId) {
    const auto& missions = Table().Missions;
    if (missions.Contains(missionId)) return missionId;
    const auto nameOf = [&](int number) {
        return Format("{0}Mission{1}", GetMissionTypeById(missionId), number);
    };
    int count = 0;
    while (missions.Contains(nameOf(count + 1))) ++count;
    return count > 0 ? nameOf(1 + TurnOf(missionId) % count) : missionId;
}

const MissionDesign& MissionDesign::Of(const std::string& missionId) {
    const MissionDesign* const found = Table().Missions.Find(DesignNameOf(missionId));
    if (!found) throw KeyNotFoundError("configuration/Missions.json has no mission " + missionId + ".");
    return *found;
}

std::vector<WaveEnemy> EnemiesOf(const MissionDesign& mission, int waveIndex) {
    std::vector<WaveEnemy> enemies;
    for (const std::string& entry : mission.Waves.at(std::size_t(waveIndex))) {
        const auto [name, health] = ReadEnemy(entry);
        enemies.push_back({name, Table().Enemies.At(name), health});
    }
    return enemies;
}

std::vector<EnemyDesign> FirstTargetsOf(const MissionDesign& mission) {
    std::vector<EnemyDesign> targets;
    for (const std::string& name : mission.First) targets.push_back(Table().Enemies.At(name));
    return targets;
}

}  // namespace kestrova::local_server
