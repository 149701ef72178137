#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// At the feet of an enemy who is there several times.
class EnemyCount : public Component {
    COMPONENT(EnemyCount, Component)
    FIELD(Handle<Label>, Count)
};

class EnemyCounts : public BriefingPart {
    COMPONENT(EnemyCounts, BriefingPart)
    FIELD(Template, Row, "enemy_count")
    FIELD(glm::vec3, Offset, 0, -0.1f, 0)  // from where he stands

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions
