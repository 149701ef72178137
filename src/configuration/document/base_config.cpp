#include "configuration/document/base_config.h"

#include "configuration/document/record_space.h"
#include "configuration/lookup.h"
#include "foundation/format.h"
#include "foundation/json/register_record.h"

namespace kestrova::configuration {

REGISTER_RECORD(RoomImprovementLevelConfig)
REGISTER_RECORD(RoomImprovementParameter)
REGISTER_RECORD(RoomImprovementConfig)
REGISTER_RECORD(RoomConfig)
REGISTER_RECORD(MilitaryBaseConfig)
REGISTER_RECORD(CampaignDependentClassConfig)
REGISTER_RECORD(VipCampaignDependentClassConfig)
REGISTER_RECORD(TypeDependentGenerationCost)
REGISTER_RECORD(RecruitingFieldConfig)
REGISTER_RECORD(TrainingNumberConfig)
REGISTER_RECORD(HealingTimeConfig)

double RoomImprovementParameter::GetValue(int level) const {
    if (level < 0 || level >= int(Values.size()))
        throw InvalidOperationError(Format("Can't find parameter value for the level {0}.", level));
    return Values[std::size_t(level)];
}

const RoomImprovementLevelConfig& RoomImprovementConfig::GetLevelConfiguration(int level) const {
    return Require(LevelConfigs, &RoomImprovementLevelConfig::Level, level,
                   "Can't find improvement configuration for level {0}");
}

double RoomImprovementConfig::GetParameter(int level, RoomImprovementParameterName parameter) const {
    return Require(Parameters, &RoomImprovementParameter::Name, parameter,
                   "Can't find parameter with name {0}")
        .GetValue(level);
}

const RoomImprovementConfig* RoomConfig::GetImprovementConfiguration(RoomImprovementName improvement) const {
    return Find(ImprovementsConfig, &RoomImprovementConfig::Name, improvement);
}

const RoomConfig* MilitaryBaseConfig::GetRoomConfig(RoomName room) const {
    return Find(Rooms, &RoomConfig::Name, room);
}

std::vector<SoldierClass> RecruitingFieldConfig::FindNewCampaignClasses(std::string_view missionId) const {
    std::vector<SoldierClass> found;
    for (const CampaignDependentClassConfig& each : CampaignClasses)
        if (each.MissionId == missionId)
            found.insert(found.end(), each.SoldierClasses.begin(), each.SoldierClasses.end());
    return found;
}

std::vector<SoldierClass> RecruitingFieldConfig::FindNewVipCampaignClasses(int count,
                                                                           std::string_view vipCampaignId,
                                                                           std::string_view stageId) const {
    std::vector<SoldierClass> found;
    for (const VipCampaignDependentClassConfig& each : VipCampaignClasses)
        if (each.VipCampaignCount == count && each.VipCampaignId == vipCampaignId &&
            each.VipCampaignStageId == stageId)
            found.insert(found.end(), each.SoldierClasses.begin(), each.SoldierClasses.end());
    return found;
}

}  // namespace kestrova::configuration
