#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"

namespace kestrova::configuration {

const std::vector<RoomImprovementConfig>& GameConfigProvider::GetRoomImprovementConfigs(RoomName room) const {
    return Require(config_->MilitaryBaseConfig->Rooms, &RoomConfig::Name, room).ImprovementsConfig;
}

const RoomImprovementConfig& GameConfigProvider::GetRoomImprovementConfig(
    RoomImprovementName improvement) const {
    for (const RoomConfig& room : config_->MilitaryBaseConfig->Rooms)
        if (const RoomImprovementConfig* config = room.GetImprovementConfiguration(improvement))
            return *config;
    throw ArgumentError(
        Format("There is no configuration for the room improvement with name {0}", improvement));
}

ImprovementUpgadeRequirement GameConfigProvider::GetUpgradeToLevelRequirement(RoomImprovementName improvement,
                                                                              int level) const {
    const RoomImprovementConfig& config = GetRoomImprovementConfig(improvement);
    if (level < 0 || level > config.MaxLevel()) return {};
    const RoomImprovementLevelConfig& target = config.GetLevelConfiguration(level);
    if (!target.RequiredImprovementName) return {};
    return {target.RequiredImprovementName, target.RequiredImprovementLevel};
}

int GameConfigProvider::GetImprovementMaxLevel(RoomImprovementName improvement) const {
    return GetRoomImprovementConfig(improvement).MaxLevel();
}

int GameConfigProvider::GetImprovementInitialLevel(RoomImprovementName improvement) const {
    return GetRoomImprovementConfig(improvement).InitialLevel;
}

Money GameConfigProvider::GetImprovementUpgradeCost(RoomImprovementName improvement, int currentLevel) const {
    return GetRoomImprovementConfig(improvement).GetLevelConfiguration(currentLevel).UpgradeCost;
}

double GameConfigProvider::GetImprovementParameter(RoomImprovementName improvement,
                                                   RoomImprovementParameterName parameter, int level) const {
    return GetRoomImprovementConfig(improvement).GetParameter(level, parameter);
}

bool GameConfigProvider::GetImprovementVisibleState(RoomImprovementName improvement) const {
    return GetRoomImprovementConfig(improvement).IsVisible;
}

}  // namespace kestrova::configuration
