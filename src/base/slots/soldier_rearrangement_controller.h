#pragma once

#include "base/slots/player_soldier_slots_controller.h"

namespace kestrova::base {

/// Lets the player change the order of the squad: he holds a finger on a soldier, then drags him along the line. The
/// others make room.
class SoldierRearrangementController : public Component {
    COMPONENT(SoldierRearrangementController, Component)
    static constexpr float TROOPER_DRAG_Z_OFFSET = 0.25f;  // units towards the camera
    /// Share of the remaining distance to the finger that the soldier moves per frame.
    static constexpr float LERP_FACTOR = 0.5f;
    static constexpr float MOVE_SOLDIER_DURATION = 0.2f;
    FIELD(Handle<PlayerSoldierSlotsController>, Soldiers)

    void Created() override;
    void Frame() override;
    void Disabled() override;

    bool IsDragging() const { return isDragging_; }

private:
    void Start(SoldierSlot& slot);
    void End();
    Routine Lift(SceneObject& figure);
    Routine SetDown(SceneObject& figure, std::shared_ptr<const void> places);
    void FollowFinger(glm::vec2 pixels);
    void MakeWay();
    void SwapSoldiers(std::size_t from, std::size_t to);
    void NumberSquad() const;
    void RepositionSoldiers();

    std::vector<Handle<SoldierSlot>> line_;  // the squad's occupied slots, from left to right
    std::size_t place_ = 0;                  // index of the dragged soldier in line_
    Handle<SceneObject> figure_;             // the figure of the dragged soldier
    WeaponName weapon_{};                    // the dragged soldier's weapon, which he takes again afterwards
    RoutineHandle hands_;
    std::shared_ptr<const void> places_;  // see KeepPlaces
    glm::vec3 start_{0};
    bool isDragging_ = false;
};

}  // namespace kestrova::base
