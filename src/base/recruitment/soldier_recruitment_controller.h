#pragma once

#include "base/recruitment/soldier_creation_slot_view.h"
#include "engine/singleton.h"

namespace kestrova::model {
class Player;
}
namespace kestrova::scene {
class CameraAnchor;
class RecruitFieldCameraController;
}  // namespace kestrova::scene
namespace kestrova::ui {
class GameObjectsSwitcher;
}

namespace kestrova::base {

/// Puts the recruits into the slots among this object's children, and opens the screen of the recruit whom the player
/// selects.
class SoldierRecruitmentController : public Singleton<SoldierRecruitmentController> {
    COMPONENT(SoldierRecruitmentController, Component)
    static constexpr float TWEEN_TO_SOLDIER_DURATION = 0.4f;
    FIELD(Handle<scene::RecruitFieldCameraController>, FieldCamera)
    FIELD(Handle<ui::GameObjectsSwitcher>, RecruitSwitcher)
    FIELD(float, ScreenDelay, 1)  // seconds between the selection and the recruit's screen

    /// Raised with the recruit whom SoldierRecruitmentScreen must show.
    Event<const model::SoldierRecruitmentData&> SlotSelected;

    void Created() override;
    void FirstFrame() override;

    /// Whether the player can slide the camera along the recruits. False if there is only one recruit.
    bool IsCameraControllerEnabled() const { return OccupiedSlots().size() != 1; }
    std::vector<Handle<SoldierCreationSlotView>> OccupiedSlots() const;
    void DeselectAll();  // also lets the player slide the camera again
    void StopCamera();

private:
    void ListenTo(model::Player& player);
    void SetRookies();
    void SetupCameraController();
    void Slot_Selected(SoldierCreationSlotView& slot);
    void SelectSlot(SoldierCreationSlotView& slot);
    void RecruitFirstSoldier(int rookieIndex);
    void ShowScreen();

    model::Player* player_ = nullptr;  // null if the scene was opened without the game
    std::vector<Handle<SoldierCreationSlotView>> slots_;
    RoutineHandle opening_;
    Connection lost_;  // handles the loss of the request for the first soldier
};

}  // namespace kestrova::base
