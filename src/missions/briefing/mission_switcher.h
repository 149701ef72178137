#pragma once

#include "missions/briefing/briefing.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::missions {

class MissionSwitcher : public ui::SwitcherOf<model::MissionKey> {
    COMPONENT(MissionSwitcher, SwitcherArrows)
};

/// Arrows in the briefing that lead to other missions of the same kind.
class BriefingArrows : public BriefingPart {
    COMPONENT(BriefingArrows, BriefingPart)

    void Created() override;
    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions
