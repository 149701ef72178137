#include "scene/slots/slots_line_navigation.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SlotsLineNavigation)

void SlotsLineNavigation::Created() {
    Listen(SoldierSwitcher->Moved, [this](const SceneObject& slot) { Focus(*slot.Get<SoldierSlot>()); });
}

void SlotsLineNavigation::SetSlots(std::vector<Handle<SoldierSlot>> orderedSlots) {
    if (orderedSlots.empty()) throw ArgumentError("The list of slots to navigate through must not be empty.");
    slots_ = std::move(orderedSlots);
    taps_.Disconnect();
    std::vector<Handle<SceneObject>> row;
    for (const Handle<SoldierSlot>& each : slots_) {
        row.push_back(each->Object());
        taps_ += each->Selected.Connect([this](SoldierSlot& slot) {
            if (isSlotSelected_) return;
            SoldierSwitcher->SetCurrentObject(slot.Object());
            Focus(slot);
        });
    }
    SoldierSwitcher->Initialize(std::move(row));
    const glm::vec3 first = slots_.front()->Object().World().Position,
                    last = slots_.back()->Object().World().Position;
    glm::vec3 place = InitialCameraPivot->World().Position;
    place.x = (first.x + last.x) / 2;
    InitialCameraPivot->SetPosition(place);
    Slide->SetXYBounds({first.x, place.y, 0}, {last.x, place.y, 0});
    ReleaseCameraFocus(Release::Instant);
}

void SlotsLineNavigation::Focus(SoldierSlot& slot) {
    isSlotSelected_ = true;
    Slide->SetEnabled(false);
    SoldierSelected.Raise(*slot.Soldier());
    MoveCamera(PivotInfo::Of(*slot.CameraPivot), CAMERA_FOCUS_DURATION);
}

void SlotsLineNavigation::ReleaseCameraFocus(Release how) {
    isSlotSelected_ = false;
    const float seconds = how == Release::Instant ? 0 : CAMERA_FOCUS_DURATION;
    MoveCamera(PivotInfo::Of(*InitialCameraPivot), seconds);
    CallAfter(seconds, [this] {
        if (!isSlotSelected_) Slide->SetEnabled(slots_.size() > MostInPicture);
    });
}

void SlotsLineNavigation::MoveCamera(const PivotInfo& to, float seconds) {
    SceneObject& rig = *Slide->CameraRig;
    Tweens::Turn(rig, to.Rotation, {.Name = "FocusSlot", .Time = seconds});
    Tweens::Move(rig, to.Position, {.Name = "FocusSlot", .Time = seconds});
}

}  // namespace kestrova::scene
