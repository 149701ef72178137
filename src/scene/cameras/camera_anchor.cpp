#include "scene/cameras/camera_anchor.h"

#include "engine/templates/register_component.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::scene {

REGISTER_COMPONENT(CameraController)
REGISTER_COMPONENT(CameraAnchor)

MilitaryBaseCameraAnchorId ToAnchorId(RoomName room) {
    using enum MilitaryBaseCameraAnchorId;
    switch (room) {
        case RoomName::Gym: return Gym;
        case RoomName::Headquarters: return CommandCenter;
        case RoomName::Hospital: return Hospital;
        case RoomName::Warehouse: return Warehouse;
    }
    throw ArgumentError("There is no room with name " + EnumName(room));
}

PivotInfo CameraAnchor::InitialPivot() const {
    if (next_) return *next_;
    const Handle<CameraController> controller = Controller();
    return (controller ? controller->ArrivalPivot() : std::nullopt).value_or(DefaultPivot());
}

PivotInfo CameraAnchor::GetNearestAvailableInitialPivot(const PivotInfo& desired) const {
    const Handle<CameraController> controller = Controller();
    return (controller ? controller->GetClosestPivot(desired) : std::nullopt).value_or(DefaultPivot());
}

void CameraAnchor::SetupAfterAnchored() {
    next_.reset();
    if (const Handle<CameraController> controller = Controller()) controller->SetEnabled(IsCameraInteractive);
    IsCameraInteractive = IsCameraInteractiveByDefault;
}

}  // namespace kestrova::scene
