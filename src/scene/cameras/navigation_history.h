#pragma once

#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// The camera's movements between anchors. Each pair of anchors is stored once, with its latest direction.
class NavigationHistory {
public:
    Handle<CameraAnchor> CurrentAnchor() const { return ways_.empty() ? nullptr : ways_.back().End; }
    Handle<CameraAnchor> PreviousAnchor() const { return ways_.empty() ? nullptr : ways_.back().Start; }

    void RememberTransition(CameraAnchor& start, CameraAnchor& end);
    /// The one of `anchors` where the camera was last. Null if it was at none of them.
    Handle<CameraAnchor> GetLastUsedAnchor(const std::vector<Handle<CameraAnchor>>& anchors) const;

private:
    struct Way {
        Handle<CameraAnchor> Start, End;
        bool operator==(const Way&) const = default;
    };
    std::vector<Way> ways_;  // the latest movement is the last element
};

}  // namespace kestrova::scene
