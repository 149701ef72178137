#pragma once

#include "engine/templates/fields.h"
#include "scene/touch/interactive_object_raycaster.h"

namespace kestrova::scene {

/// An object in the 3D world that reacts to touches on its collider.
class InteractiveObject : public Component {
    COMPONENT(InteractiveObject, Component)
    FIELD(bool, IsBlockedByUI, true)  // whether touches on widgets in front of the object are ignored
    FIELD(bool, IsEnabledOverlay)  // whether the object can be touched through other objects in front of it

    bool IsInteractive() const { return isInteractive_; }
    /// If false, touches pass through to the objects behind it.
    void SetInteractive(bool isInteractive);
    void SetInteractionCamera(Camera& camera) { camera_ = camera; }  // default: the main camera

protected:
    std::optional<RayHit> FindHit(glm::vec2 pixels) const;
    bool IsBlockedAt(glm::vec2 pixels) const { return IsBlockedByUI && IsWidgetAt(pixels); }

private:
    bool isInteractive_ = true;
    Handle<Camera> camera_;
};

}  // namespace kestrova::scene
