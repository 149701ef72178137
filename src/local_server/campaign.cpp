#include "local_server/campaign.h"

#include "configuration/authored_file.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/json/register_record.h"
#include "foundation/parse_number.h"

namespace kestrova::local_server {

namespace {

struct CampaignTable {
    RECORD(CampaignTable)
    FIELD((Dictionary<std::string, CampaignEnemy>), Enemies)
    FIELD((Dictionary<std::string, CampaignMission>), Missions)

    static const CampaignTable& Get() {
        static const auto table = configuration::ReadAuthored<CampaignTable>("Campaign");
        return table;
    }
};

}  // namespace

REGISTER_RECORD(CampaignEnemy)
REGISTER_RECORD(CampaignMission)
REGISTER_RECORD(CampaignTable)

const CampaignMission& CampaignMission::Of(const std::string& missionId) {
    const CampaignMission* const found = CampaignTable::Get().Missions.Find(missionId);
    if (!found) throw KeyNotFoundError("configuration/Campaign.json has no mission " + missionId + ".");
    return *found;
}

std::vector<WaveEnemy> EnemiesOf(const CampaignMission& mission, int waveIndex) {
    std::vector<WaveEnemy> enemies;
    for (const std::string& each : mission.Waves.at(std::size_t(waveIndex))) {
        const std::size_t space = each.find(' ');
        const std::string name = each.substr(0, space);
        const CampaignEnemy* const enemy = CampaignTable::Get().Enemies.Find(name);
        double health = 1;
        if (!enemy || (space != std::string::npos && !Parse(each.substr(space + 1), health)))
            throw FormatError("configuration/Campaign.json has a wrong enemy: " + each);
        enemies.push_back({name, *enemy, health});
    }
    return enemies;
}

std::vector<CampaignEnemy> FirstTargetsOf(const CampaignMission& mission) {
    std::vector<CampaignEnemy> targets;
    for (const std::string& name : mission.First) targets.push_back(CampaignTable::Get().Enemies.At(name));
    return targets;
}

}  // namespace kestrova::local_server
