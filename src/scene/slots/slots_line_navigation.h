#pragma once

#include "scene/cameras/camera_xy_slide_controller.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::scene {

/// Looks from this object at a line of soldiers, or at one of them. A line that is longer than the picture can be slid
/// along.
class SlotsLineNavigation : public Component {
    COMPONENT(SlotsLineNavigation, Component)
    static constexpr float CAMERA_FOCUS_DURATION = 0.6f;
    FIELD(Handle<CameraXYSlideController>, Slide)
    FIELD(float, PictureWidth, 3.5f)                // so much of the line is seen at once
    FIELD(glm::vec3, CloseUp, 0.46f, 0.66f, -2.1f)  // from where one of them is looked at

    Event<const SoldierSlot&> SoldierSelected;

    void SetSlots(const std::vector<Handle<SoldierSlot>>& slots);  // none: nobody can be selected
    void Focus(const SoldierSlot& slot);
    void ReleaseCameraFocus();  // back to the whole line

private:
    void GlideTo(const PivotInfo& view, std::function<void()> then = {});
    void LetSlide();

    Connection taps_;
};

}  // namespace kestrova::scene
