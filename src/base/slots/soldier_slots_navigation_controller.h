#pragma once

#include "base/slots/player_soldier_slots_controller.h"
#include "base/slots/soldier_switcher_camera_controller.h"
#include "scene/cameras/camera_anchor.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::base {

/// Moves the camera to one of the player's soldiers and opens his screen. Follows him when he changes to another room.
class SoldierSlotsNavigationController : public Singleton<SoldierSlotsNavigationController> {
    COMPONENT(SoldierSlotsNavigationController, Component)
    FIELD(Handle<PlayerSoldierSlotsController>, Soldiers)
    FIELD(Handle<SoldierSwitcherCameraController>, SoldierCamera)
    FIELD(Handle<ui::GameObjectsSwitcher>, SoldierSwitcher)
    FIELD(Template, Recovery, "recovery")

    using Way = SoldierSwitcherCameraController::Way;
    enum class Screen { AtOnce, OnArrival };

    void Created() override;

    /// Does nothing if the soldier has no slot in the base.
    void FocusOnSoldier(int soldierId, Way way = Way::Flight, Screen screen = Screen::AtOnce);
    /// The object of the slot with the soldier whose screen was opened last. Null if there is none, or if he has left
    /// the army.
    Handle<SceneObject> GetCurrentSoldierPivot() const;
    /// The camera's anchor before the first soldier's screen was opened. When the camera next arrives at this anchor,
    /// it takes its earlier pose again.
    Handle<scene::CameraAnchor> PreviousAnchor() const { return cameFrom_; }

private:
    void FocusOnSlot(SoldierSlot& slot, Way way, Screen screen);
    void InitializeSwitcherForRoom(RoomName room);
    void Slots_SoldierSelected(SoldierSlot& slot);
    void Slots_SoldierStatusHasChanged(const model::Soldier& soldier);
    Handle<SoldierSlot> FindSlotIn(RoomName room, int soldierId) const;  // null if he isn't in this room
    Routine LeaveGym(Handle<SoldierSlot> mat);
    Routine GoToAnotherRoom(int soldierId);
    Routine FollowToAnotherRoom();
    void Slots_Updated();

    std::optional<int> currentSoldierId_;
    Handle<scene::CameraAnchor> cameFrom_;
    Way nextWay_ = Way::Flight;
};

}  // namespace kestrova::base
