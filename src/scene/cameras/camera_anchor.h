#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/transform.h"
#include "foundation/game/room.h"

namespace kestrova::ui {
class MenuScreen;
}

namespace kestrova::scene {

/// The viewpoints of the base's camera.
ENUM(MilitaryBaseCameraAnchorId, CommandCenter, Gym, Hospital, Warehouse, HeadquartersOverview,
     RecruitmentField, Workbench, Map, SoldiersShowcase)

MilitaryBaseCameraAnchorId ToAnchorId(RoomName room);

/// A position and a rotation, mostly of a camera.
struct PivotInfo {
    glm::vec3 Position{0};
    glm::quat Rotation{1, 0, 0, 0};

    static PivotInfo Of(const SceneObject& object) {
        return {object.World().Position, object.World().Rotation};
    }
    void ApplyTo(SceneObject& object) const { object.SetWorld({Position, Rotation, object.World().Scale}); }
};

/// Lets the player drag the camera while it stays at an anchor. Works only while the component is enabled.
class CameraController : public Component {
    COMPONENT(CameraController, Component)
    FIELD(Handle<SceneObject>, CameraRig)  // the object that carries the camera

    /// The allowed camera pose that is nearest to the given pose. Empty if the controller has no limits.
    virtual std::optional<PivotInfo> GetClosestPivot(const PivotInfo&) const { return {}; }
    /// The camera's pose on arrival. Empty: the pose of the anchor.
    virtual std::optional<PivotInfo> ArrivalPivot() const { return {}; }
};

/// A viewpoint of the base: the camera takes the pose of this object. A CameraController on the same object lets the
/// player look around there.
class CameraAnchor : public Component {
    COMPONENT(CameraAnchor, Component)
    FIELD(MilitaryBaseCameraAnchorId, Id)
    FIELD(float, FieldOfView, 40)
    FIELD(bool, IsCameraInteractiveByDefault, true)
    OPTIONAL(Handle<ui::MenuScreen>, DefaultScreen)  // opened after a gesture has moved the camera here
    /// Whether the player can move the camera after its next arrival here; then reset to IsCameraInteractiveByDefault.
    bool IsCameraInteractive = true;

    void Created() override { IsCameraInteractive = IsCameraInteractiveByDefault; }

    Handle<CameraController> Controller() const { return Object().Get<CameraController>(); }
    PivotInfo DefaultPivot() const { return PivotInfo::Of(Object()); }
    PivotInfo InitialPivot() const;
    /// Sets the camera's pose for the next arrival at this anchor.
    void SetupInitialPivot(const PivotInfo& pivot) { next_ = pivot; }
    /// The camera pose nearest to `desired` that this anchor's controller allows.
    PivotInfo GetNearestAvailableInitialPivot(const PivotInfo& desired) const;
    /// The next arrival at this anchor ends as near to `desired` as the anchor's controller allows.
    void ArriveNear(const PivotInfo& desired) { SetupInitialPivot(GetNearestAvailableInitialPivot(desired)); }

    void SetupAfterAnchored();

private:
    std::optional<PivotInfo> next_;
};

}  // namespace kestrova::scene
