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

/// The recruits on their field, in the slots below this object: who stands there, and what happens when the player
/// chooses one.
class SoldierRecruitmentController : public Singleton<SoldierRecruitmentController> {
    COMPONENT(SoldierRecruitmentController, Component)
    static constexpr float TWEEN_TO_SOLDIER_DURATION = 0.4f;
    FIELD(Handle<scene::RecruitFieldCameraController>, FieldCamera)
    FIELD(Handle<ui::GameObjectsSwitcher>, RecruitSwitcher)
    FIELD(float, ScreenDelay, 1)  // seconds between the choice and his screen

    Event<const model::SoldierRecruitmentData&> SlotSelected;  // he is to be shown

    void Created() override;
    void FirstFrame() override;

    /// Whether there are several recruits, so that the player may look along them.
    bool IsCameraControllerEnabled() const { return OccupiedSlots().size() != 1; }
    std::vector<Handle<SoldierCreationSlotView>> OccupiedSlots() const;
    void DeselectAll();  // and the camera, which belonged to the chosen one, is the player's again
    void StopCamera();

private:
    void ListenTo(model::Player& player);
    void SetRookies();
    void SetupCameraController();
    void Slot_Selected(SoldierCreationSlotView& slot);
    void StepForward(SoldierCreationSlotView& slot);
    void RecruitFirstSoldier(int rookieIndex);
    void ShowScreen();

    model::Player* player_ = nullptr;  // none: somebody looks at the base alone
    std::vector<Handle<SoldierCreationSlotView>> slots_;
    RoutineHandle opening_;
    Connection lost_;  // the first soldier, who may not come
};

}  // namespace kestrova::base
