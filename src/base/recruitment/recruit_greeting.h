#pragma once

#include "base/slots/soldier_slots_navigation_controller.h"

namespace kestrova::base {

/// A new soldier runs to his place in the base and salutes under his name; then his file opens. Until he comes he is not
/// there.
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
    std::optional<int> awaited_;  // who has joined and is still to come
    struct Guest {
        Handle<SoldierSlot> Slot;
        Handle<SceneObject> Figure;
        glm::vec3 Stage{0};
        Transform Home;
    };
    Guest guest_;  // who is being greeted
    Handle<SceneObject> ribbon_;
};

}  // namespace kestrova::base
