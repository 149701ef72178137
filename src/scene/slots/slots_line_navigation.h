#pragma once

#include "scene/cameras/camera_xy_slide_controller.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// Shows a line of soldiers from the pose of this object, or one of them from near. If the line is longer than the
/// picture, the player can slide the camera.
class SlotsLineNavigation : public Component {
    COMPONENT(SlotsLineNavigation, Component)
    static constexpr float CAMERA_FOCUS_DURATION = 0.6f;
    FIELD(Handle<CameraXYSlideController>, Slide)
    FIELD(float, PictureWidth, 3.5f)                // units of the line that are visible at once
    FIELD(glm::vec3, CloseUp, 0.46f, 0.66f, -2.1f)  // the camera's offset from a soldier in Focus

    Event<const SoldierSlot&> SoldierSelected;

    void SetSlots(const std::vector<Handle<SoldierSlot>>& slots);  // the slots that the player can tap
    void Focus(const SoldierSlot& slot);
    void ReleaseCameraFocus();  // moves the camera back to the whole line

private:
    void GlideTo(const PivotInfo& view, std::function<void()> then = {});
    void EnableSlidingIfLong();

    Connection taps_;
};

}  // namespace kestrova::scene
