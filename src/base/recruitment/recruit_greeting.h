#pragma once

#include "base/slots/soldier_slots_navigation_controller.h"

namespace kestrova::base {

/// Presents a new soldier: he runs into the base and salutes, then his screen opens. His figure is hidden until then.
class RecruitGreeting : public Component {
    COMPONENT(RecruitGreeting, Component)
    FIELD(Handle<SoldierSlotsNavigationController>, Soldiers)

    void Created() override;
    void Disabled() override { End(); }
    void LateFrame() override;

private:
    Routine Greet(int soldierId);
    Routine Present(SoldierSlot& slot);
    void ShowName(const model::AbstractSoldierData& soldier);
    void RemoveName();
    void ShowAwaited(bool isThere) const;
    void StepBack();
    void End();

    RoutineHandle greeting_;
    std::optional<int> awaited_;  // id of the new soldier while his figure is still hidden
    struct Guest {
        Handle<SoldierSlot> Slot;
        Handle<SceneObject> Figure;
        glm::vec3 Stage{0};
        Transform Home;
    };
    Guest guest_;  // the recruit who is being presented
    Handle<SceneObject> ribbon_;
};

}  // namespace kestrova::base
