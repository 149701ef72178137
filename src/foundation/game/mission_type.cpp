#include "foundation/game/mission_type.h"

namespace kestrova {

MissionType GetMissionTypeById(std::string_view missionId) {
    // The first match counts, so longer words stand before words that they contain.
    static constexpr std::pair<std::string_view, MissionType> words[] = {
        {"VipCampaignMission", MissionType::VipCampaign},
        {"LadderMission", MissionType::Ladder},
        {"DailyBossMission", MissionType::DailyBoss},
        {"BossMission", MissionType::Boss},
        {"FarmMission", MissionType::Farm},
        {"CampaignMission", MissionType::Campaign},
    };
    for (const auto& [word, type] : words)
        if (missionId.find(word) != missionId.npos) return type;
    return MissionType::Pvp;
}

}  // namespace kestrova
