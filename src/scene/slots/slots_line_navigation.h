#pragma once

#include "scene/slots/soldier_slot.h"
#include "scene/cameras/camera_xy_slide_controller.h"
#include "ui/controls/game_objects_switcher.h"

namespace kestrova::scene {

/// Looks along a line of soldiers, or at one of them.
class SlotsLineNavigation : public Component {
    COMPONENT(SlotsLineNavigation, Component)
    static constexpr float CAMERA_FOCUS_DURATION = 0.6f;
    static constexpr int MostInPicture = 6;  // a longer line is looked at piece by piece
    FIELD(Handle<CameraXYSlideController>, Slide)
    FIELD(Handle<SceneObject>, InitialCameraPivot)
    FIELD(Handle<ui::GameObjectsSwitcher>, SoldierSwitcher)

    Event<const model::AbstractSoldierData&> SoldierSelected;

    void Created() override;

    /// An empty line is an ArgumentError.
    void SetSlots(std::vector<Handle<SoldierSlot>> orderedSlots);
    enum class Release { Slow, Instant };
    void ReleaseCameraFocus(Release how = Release::Slow);

private:
    void Focus(SoldierSlot& slot);
    void MoveCamera(const PivotInfo& to, float seconds);

    std::vector<Handle<SoldierSlot>> slots_;
    bool isSlotSelected_ = false;
    Connection taps_;
};

}  // namespace kestrova::scene
