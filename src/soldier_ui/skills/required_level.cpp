#include "soldier_ui/skills/required_level.h"

#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"

namespace kestrova::soldier_ui {

std::optional<int> GetRequiredSoldierLevel(SoldierClass soldierClass, SkillName skill) {
    for (const auto& each : GameConfigProvider().GetSoldierClassConfig(soldierClass).AvailableSkills)
        if (each.Skill == skill) return each.SoldierLevelRequired;
    return {};
}

}  // namespace kestrova::soldier_ui
