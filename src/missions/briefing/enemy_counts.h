#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// A label such as "x3" at the feet of an enemy. Several identical enemies are shown as one soldier.
class EnemyCount : public Component {
    COMPONENT(EnemyCount, Component)
    FIELD(Handle<Label>, Count)
};

class EnemyCounts : public BriefingPart {
    COMPONENT(EnemyCounts, BriefingPart)
    FIELD(Template, Row, "enemy_count")
    FIELD(glm::vec3, Offset, 0, -0.1f, 0)  // from the soldier's position

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions
