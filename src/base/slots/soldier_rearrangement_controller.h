#pragma once

#include "base/slots/player_soldier_slots_controller.h"

namespace kestrova::base {

/// The player arranges his squad by hand: he holds a fighter until he lifts off, and draws him along the line. The others
/// step aside.
class SoldierRearrangementController : public Component {
    COMPONENT(SoldierRearrangementController, Component)
    static constexpr float TROOPER_DRAG_Z_OFFSET = 0.25f;  // towards the player
    static constexpr float LERP_FACTOR = 0.5f;             // of the way to the finger, in each frame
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
    Routine SetDown(SceneObject& figure);
    void FollowFinger(glm::vec2 pixels);
    void MakeWay();
    void Swap(std::size_t from, std::size_t to);
    void SendToPlaces();

    std::vector<Handle<SoldierSlot>> line_;  // those with a fighter, from left to right
    std::size_t place_ = 0;                  // in the line, of the one who is dragged
    Handle<SceneObject> figure_;             // his
    WeaponName weapon_{};                    // which he takes up again when he lands
    RoutineHandle hands_;
    glm::vec3 start_{0};
    bool isDragging_ = false;
};

}  // namespace kestrova::base
