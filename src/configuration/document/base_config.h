#pragma once

#include "foundation/date_time.h"
#include "foundation/game/room.h"
#include "foundation/game/soldier.h"
#include "foundation/game/soldier_class.h"
#include "foundation/money.h"

#include <optional>

namespace kestrova::configuration {

struct RoomImprovementLevelConfig {
    RECORD(RoomImprovementLevelConfig)
    FIELD(int, Level)
    FIELD(Money, UpgradeCost)  // the price of the upgrade from this level to the next
    FIELD(std::optional<RoomImprovementName>, RequiredImprovementName)
    FIELD(int, RequiredImprovementLevel)
    FIELD(std::string, IconId)
};

struct RoomImprovementParameter {
    RECORD(RoomImprovementParameter)
    FIELD(RoomImprovementParameterName, Name)
    FIELD(std::string, DisplayName)
    FIELD(std::vector<double>, Values)  // one for each level, from level 0

    double GetValue(int level) const;
};

struct RoomImprovementConfig {
    RECORD(RoomImprovementConfig)
    FIELD(RoomImprovementName, Name)
    FIELD(std::string, DisplayName)
    FIELD(std::string, Description)
    FIELD(std::vector<RoomImprovementLevelConfig>, LevelConfigs)
    FIELD(std::vector<RoomImprovementParameter>, Parameters)
    FIELD(int, InitialLevel)
    FIELD(bool, IsVisible, true)

    int MaxLevel() const { return int(LevelConfigs.size()) - 1; }
    const RoomImprovementLevelConfig& GetLevelConfiguration(int level) const;
    double GetParameter(int level, RoomImprovementParameterName parameter) const;
};

struct RoomConfig {
    RECORD(RoomConfig)
    FIELD(RoomName, Name)
    FIELD(std::string, Description)
    FIELD(std::vector<RoomImprovementConfig>, ImprovementsConfig)

    const RoomImprovementConfig* GetImprovementConfiguration(RoomImprovementName improvement) const;
};

struct MilitaryBaseConfig {
    RECORD(MilitaryBaseConfig)
    FIELD(std::vector<RoomConfig>, Rooms)

    const RoomConfig* GetRoomConfig(RoomName room) const;
};

/// The soldier classes that can be recruited once the player has reached the mission MissionId of the campaign.
struct CampaignDependentClassConfig {
    RECORD(CampaignDependentClassConfig)
    FIELD(std::vector<SoldierClass>, SoldierClasses)
    FIELD(std::string, MissionId)
};
struct VipCampaignDependentClassConfig {
    RECORD(VipCampaignDependentClassConfig)
    FIELD(int, VipCampaignCount)
    FIELD(std::string, VipCampaignId)
    FIELD(std::string, VipCampaignStageId)
    FIELD(std::vector<SoldierClass>, SoldierClasses)
};

struct TypeDependentGenerationCost {
    RECORD(TypeDependentGenerationCost)
    FIELD(Money, Cost)
    FIELD(RookiesGenerationType, GenerationType)
};

struct RecruitingFieldConfig {
    RECORD(RecruitingFieldConfig)
    FIELD(int, RookiesLimit)
    FIELD(TimeSpan, FreeGenerationCountRefreshInterval)
    FIELD(int, FreeGenerationCountLimit)
    FIELD(std::vector<SoldierClass>, DefaultClasses)
    FIELD(std::vector<CampaignDependentClassConfig>, CampaignClasses)
    FIELD(std::vector<VipCampaignDependentClassConfig>, VipCampaignClasses)
    FIELD(std::vector<TypeDependentGenerationCost>, RookiesGenerationCosts)

    std::vector<SoldierClass> FindNewCampaignClasses(std::string_view missionId) const;
    std::vector<SoldierClass> FindNewVipCampaignClasses(int count, std::string_view vipCampaignId,
                                                        std::string_view stageId) const;
};

struct TrainingNumberConfig {
    RECORD(TrainingNumberConfig)
    FIELD(int, Number)
    FIELD(int, PriceVirtual)
    FIELD(TimeSpan, Duration)
    FIELD(int, TrainingPoints)
    FIELD(int, ResetPriceReal)
    FIELD(int, RecruitPriceReal)
};

struct HealingTimeConfig {
    RECORD(HealingTimeConfig)
    FIELD(kestrova::WoundName, WoundName)
    FIELD(TimeSpan, HealingTimeBase)
};

}  // namespace kestrova::configuration
