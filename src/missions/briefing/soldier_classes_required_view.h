#pragma once

#include "missions/briefing/briefing.h"
#include "ui/rewards/icons_view.h"

namespace kestrova::missions {

/// The classes that a mission wants, or else those that it does not let in, with a tick when the squad is right.
class SoldierClassesRequiredView : public BriefingPart {
    COMPONENT(SoldierClassesRequiredView, BriefingPart)
    FIELD(Handle<ui::IconsView>, Classes)
    FIELD(Handle<Label>, TipLabel)
    FIELD(Handle<SceneObject>, Met)

    void Show(const Briefing& briefing) override;
};

}  // namespace kestrova::missions
