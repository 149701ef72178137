#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing.h"

namespace kestrova::missions {

/// The button to attack. If the mission needs a VIP subscription that the player doesn't have, a button to the VIP
/// offer replaces it.
class BattleInitiationView : public BriefingPart {
    COMPONENT(BattleInitiationView, BriefingPart)
    FIELD(Handle<Button>, AttackButton)
    FIELD(Handle<Button>, VipJoinButton)
    FIELD(Handle<SceneObject>, ObstaclePlate)
    FIELD(Handle<Label>, Obstacle)  // why the mission can't be attacked now

    void Created() override;
    void Show(const Briefing& briefing) override;

private:
    model::MissionKey mission_;
};

}  // namespace kestrova::missions
