#include "foundation/game/mission_type.h"

namespace kestrova {

MissionType GetMissionTypeById(std::string_view missionId) {
    // The first word found in the id counts, so "DailyBossMission" must come before "BossMission".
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
