#include "scene/cameras/navigation_history.h"

namespace kestrova::scene {

void NavigationHistory::RememberTransition(CameraAnchor& start, CameraAnchor& end) {
    std::erase(transitions_, NavigationalTransition{end, start});
    std::erase(transitions_, NavigationalTransition{start, end});
    transitions_.push_back({start, end});
}

Handle<CameraAnchor> NavigationHistory::GetLastUsedAnchor(
    const std::vector<Handle<CameraAnchor>>& anchors) const {
    for (auto transition = transitions_.rbegin(); transition != transitions_.rend(); ++transition)
        for (const Handle<CameraAnchor>& each : {transition->End, transition->Start})
            if (std::ranges::find(anchors, each) != anchors.end()) return each;
    return {};
}

}  // namespace kestrova::scene
