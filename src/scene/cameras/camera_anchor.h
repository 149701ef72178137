#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/transform.h"
#include "foundation/game/room.h"

namespace kestrova::ui {
class MenuScreen;
}

namespace kestrova::scene {

/// The places of the base between which its camera travels.
ENUM(MilitaryBaseCameraAnchorId, CommandCenter, Gym, Hospital, Warehouse, HeadquartersOverview,
     RecruitmentField, Workbench, Map, SoldiersShowcase)

MilitaryBaseCameraAnchorId ToAnchorId(RoomName room);

/// Where something stands and looks, mostly a camera.
struct PivotInfo {
    glm::vec3 Position{0};
    glm::quat Rotation{1, 0, 0, 0};

    static PivotInfo Of(const SceneObject& object) {
        return {object.World().Position, object.World().Rotation};
    }
    void ApplyTo(SceneObject& object) const { object.SetWorld({Position, Rotation, object.World().Scale}); }
};

/// Lets the player move the camera while it rests. Works while it is enabled.
class CameraController : public Component {
    COMPONENT(CameraController, Component)
    FIELD(Handle<SceneObject>, CameraRig)  // what moves

    /// Of the poses within its reach the one nearest to this; none: it knows no reach.
    virtual std::optional<PivotInfo> GetClosestPivot(const PivotInfo&) const { return {}; }
    /// Where the camera arrives; none: at the anchor itself.
    virtual std::optional<PivotInfo> ArrivalPivot() const { return {}; }
};

/// A viewpoint of the base: the camera comes to stand where this object stands. A controller beside it lets the player
/// look around from there.
class CameraAnchor : public Component {
    COMPONENT(CameraAnchor, Component)
    FIELD(MilitaryBaseCameraAnchorId, Id)
    FIELD(float, FieldOfView, 40)
    FIELD(bool, IsCameraInteractiveByDefault, true)
    OPTIONAL(Handle<ui::MenuScreen>, DefaultScreen)  // shown when the player travels here by gesture
    bool IsCameraInteractive = true;                 // at the next arrival only

    void Created() override { IsCameraInteractive = IsCameraInteractiveByDefault; }

    Handle<CameraController> Controller() const { return Object().Get<CameraController>(); }
    PivotInfo DefaultPivot() const { return PivotInfo::Of(Object()); }
    PivotInfo InitialPivot() const;
    /// The next arrival ends there.
    void SetupInitialPivot(const PivotInfo& pivot) { next_ = pivot; }
    /// The pose nearest to this from which the player can look around here.
    PivotInfo GetNearestAvailableInitialPivot(const PivotInfo& desired) const;
    /// The next arrival ends at that pose.
    void ArriveNear(const PivotInfo& desired) { SetupInitialPivot(GetNearestAvailableInitialPivot(desired)); }

    void SetupAfterAnchored();

private:
    std::optional<PivotInfo> next_;
};

}  // namespace kestrova::scene
