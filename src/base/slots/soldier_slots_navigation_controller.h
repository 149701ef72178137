#pragma once

#include "base/slots/player_soldier_slots_controller.h"
#include "base/slots/soldier_switcher_camera_controller.h"
#include "scene/cameras/camera_anchor.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::base {

/// Brings the player face to face with one of his soldiers, and keeps him there when the soldier goes to another room.
class SoldierSlotsNavigationController : public Singleton<SoldierSlotsNavigationController> {
    COMPONENT(SoldierSlotsNavigationController, Component)
    FIELD(Handle<PlayerSoldierSlotsController>, Soldiers)
    FIELD(Handle<SoldierSwitcherCameraController>, SoldierCamera)
    FIELD(Handle<ui::GameObjectsSwitcher>, SoldierSwitcher)
    FIELD(Template, Recovery, "recovery")

    using Way = SoldierSwitcherCameraController::Way;
    enum class Screen { AtOnce, OnArrival };

    void Created() override;

    /// A soldier who has no place in the base is not visited.
    void FocusOnSoldier(int soldierId, Way way = Way::Flight, Screen screen = Screen::AtOnce);
    Handle<SceneObject> GetCurrentSoldierPivot() const;  // none: nobody was visited yet, or he is gone
    /// Where the player was before he came face to face with anybody. The next arrival there ends where he stood.
    Handle<scene::CameraAnchor> CameFrom() const { return cameFrom_; }

private:
    void FocusOnSlot(SoldierSlot& slot, Way way, Screen screen);
    void InitializeSwitcherForRoom(RoomName room);
    void Slots_SoldierSelected(SoldierSlot& slot);
    void Slots_SoldierStatusHasChanged(const model::Soldier& soldier);
    Handle<SoldierSlot> PlaceIn(RoomName room, int soldierId) const;  // none: he is elsewhere
    Routine LeaveGym(Handle<SoldierSlot> mat);
    Routine GoToAnotherRoom(int soldierId);
    Routine FollowToAnotherRoom();
    void Slots_Updated();

    std::optional<int> currentSoldierId_;
    Handle<scene::CameraAnchor> cameFrom_;
    Way nextWay_ = Way::Flight;
};

}  // namespace kestrova::base
