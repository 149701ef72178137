#pragma once

#include "engine/templates/templates.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// The level of each soldier of another player's army, over his head in the opponent line. Enemies of missions get no
/// sign: their levels can't be compared with those of the player's soldiers.
class OpponentLevels : public BriefingPart {
    COMPONENT(OpponentLevels, BriefingPart)
    FIELD(Template, Mark, "soldier_level_mark")
    FIELD(glm::vec3, Offset, 0, 0.98f, 0)  // from where the soldier stands

    void Show(const Briefing& briefing) override;
    void Refresh();  // after the line has changed
};

}  // namespace kestrova::missions
