#include "scene/slots/slots_line_navigation.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/soldiers/soldier_look.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SlotsLineNavigation)

void SlotsLineNavigation::SetSlots(const std::vector<Handle<SoldierSlot>>& slots) {
    taps_.Disconnect();
    const glm::vec3 middle = Object().World().Position;
    float reach = 0;
    for (const Handle<SoldierSlot>& each : slots) {
        taps_ += each->Selected.Connect([this](const SoldierSlot& slot) { SoldierSelected.Raise(slot); });
        reach = std::max(reach, std::abs(each->Object().World().Position.x - middle.x));
    }
    const glm::vec3 way{std::max(0.f, reach - PictureWidth / 2), 0, 0};
    Slide->SetXYBounds(middle - way, middle + way);
    Tweens::Stop(*Slide->CameraRig, "Focus");
    PivotInfo::Of(Object()).ApplyTo(*Slide->CameraRig);
    EnableSlidingIfLong();
}

void SlotsLineNavigation::EnableSlidingIfLong() { Slide->SetEnabled(Slide->Lowest.x < Slide->Highest.x); }

void SlotsLineNavigation::GlideTo(const PivotInfo& view, std::function<void()> then) {
    Slide->SetEnabled(false);
    SceneObject& camera = *Slide->CameraRig;
    Tweens::Move(camera, view.Position, {.Name = "Focus", .Time = CAMERA_FOCUS_DURATION});
    Tweens::Turn(camera, view.Rotation,
                 {.Name = "Focus", .Time = CAMERA_FOCUS_DURATION, .Done = std::move(then)});
}

/// Moves the camera to one soldier. For tall soldiers it is higher and further away.
void SlotsLineNavigation::Focus(const SoldierSlot& slot) {
    const float size = slot.IsEmpty() ? 1 : std::max(SoldierLook::Of(slot.Soldier()->Class).Size, 1.f);
    GlideTo({slot.Object().World().Position + CloseUp * size, glm::quat(1, 0, 0, 0)});
}

void SlotsLineNavigation::ReleaseCameraFocus() {
    GlideTo(PivotInfo::Of(Object()), [this] { EnableSlidingIfLong(); });
}

}  // namespace kestrova::scene
