#pragma once

#include "missions/briefing/briefing.h"
#include "ui/rewards/icons_view.h"

namespace kestrova::missions {

/// Lists the soldier classes that a mission requires or, if it requires none, those that it forbids. A tick appears
/// when the squad meets the condition.
class SoldierClassesRequiredView : public BriefingPart {
    COMPONENT(SoldierClassesRequiredView, BriefingPart)
    FIELD(Handle<ui::IconsView>, Required)
    FIELD(Handle<ui::IconsView>, Forbidden)  // crossed out
    FIELD(Handle<Label>, TipLabel)
    FIELD(Handle<SceneObject>, Met)

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions
