#pragma once

#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// The ways that the camera has gone, each once and in one direction only: whoever returns takes the way out back.
class NavigationHistory {
public:
    Handle<CameraAnchor> CurrentAnchor() const { return ways_.empty() ? nullptr : ways_.back().End; }
    Handle<CameraAnchor> PreviousAnchor() const { return ways_.empty() ? nullptr : ways_.back().Start; }

    void RememberTransition(CameraAnchor& start, CameraAnchor& end);
    /// Of these the one where the camera was last; none: it has been at none of them.
    Handle<CameraAnchor> GetLastUsedAnchor(const std::vector<Handle<CameraAnchor>>& anchors) const;

private:
    struct Way {
        Handle<CameraAnchor> Start, End;
        bool operator==(const Way&) const = default;
    };
    std::vector<Way> ways_;  // the last one gone stands last
};

}  // namespace kestrova::scene
