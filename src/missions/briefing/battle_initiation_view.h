#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// The button to attack. Where only VIPs may go on today, others are offered to become one.
class BattleInitiationView : public BriefingPart {
    COMPONENT(BattleInitiationView, BriefingPart)
    FIELD(Handle<Button>, AttackButton)
    FIELD(Handle<Button>, VipJoinButton)
    FIELD(Handle<SceneObject>, ObstaclePlate)
    FIELD(Handle<Label>, Obstacle)  // why nobody can attack now

    void Created() override;
    void Show(const Briefing& briefing) override;

private:
    model::MissionKey mission_;
};

}  // namespace kestrova::missions
