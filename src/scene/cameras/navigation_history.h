#pragma once

#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// The camera's movements between anchors. Each pair of anchors is stored once, with its latest direction.
class NavigationHistory {
public:
    Handle<CameraAnchor> CurrentAnchor() const {
        return transitions_.empty() ? nullptr : transitions_.back().End;
    }
    Handle<CameraAnchor> PreviousAnchor() const {
        return transitions_.empty() ? nullptr : transitions_.back().Start;
    }

    void RememberTransition(CameraAnchor& start, CameraAnchor& end);
    /// The one of `anchors` where the camera was last. Null if it was at none of them.
    Handle<CameraAnchor> GetLastUsedAnchor(const std::vector<Handle<CameraAnchor>>& anchors) const;

private:
    struct NavigationalTransition {
        Handle<CameraAnchor> Start, End;
        bool operator==(const NavigationalTransition&) const = default;
    };
    std::vector<NavigationalTransition> transitions_;  // the latest movement is the last element
};

}  // namespace kestrova::scene
