#pragma once

#include "engine/ui/widgets.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// Shows the mission's icon, name and difficulty.
class BriefingTitle : public BriefingPart {
    COMPONENT(BriefingTitle, BriefingPart)
    FIELD(Handle<Sprite>, Tile)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, IconLevel)
    FIELD(Handle<Label>, MissionName)
    FIELD(Handle<Label>, Difficulty)

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions
