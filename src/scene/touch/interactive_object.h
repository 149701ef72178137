#pragma once

#include "engine/templates/fields.h"
#include "scene/touch/interactive_object_raycaster.h"

namespace kestrova::scene {

/// Something of the world that answers to the player's finger. Its collider says where it is.
class InteractiveObject : public Component {
    COMPONENT(InteractiveObject, Component)
    FIELD(bool, IsBlockedByUI, true)  // touches that begin on widgets do not reach it
    FIELD(bool, IsEnabledOverlay)     // touched through other things before it

    bool IsInteractive() const { return isInteractive_; }
    /// Off: touches go through it to what stands behind.
    void SetInteractive(bool isInteractive);
    void SetInteractionCamera(Camera& camera) { camera_ = camera; }  // the main one, unless said otherwise

protected:
    std::optional<RayHit> Touch(glm::vec2 pixels) const;
    bool IsBlockedAt(glm::vec2 pixels) const { return IsBlockedByUI && IsWidgetAt(pixels); }

private:
    bool isInteractive_ = true;
    Handle<Camera> camera_;
};

}  // namespace kestrova::scene
