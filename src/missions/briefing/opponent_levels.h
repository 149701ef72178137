#pragma once

#include "engine/templates/templates.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// Shows the level over the head of each soldier of another player's army. Not used for enemies of missions, because
/// their levels can't be compared with those of the player's soldiers.
class OpponentLevels : public BriefingPart {
    COMPONENT(OpponentLevels, BriefingPart)
    FIELD(Template, Mark, "soldier_level_mark")
    FIELD(glm::vec3, Offset, 0, 0.98f, 0)  // from the soldier's feet

    void Show(const Briefing& briefing) override;
    void Refresh();  // call it after the soldiers in AnotherArmySoldierSlotsController have changed
};

}  // namespace kestrova::missions
