#include "scene/cameras/navigation_history.h"

namespace kestrova::scene {

void NavigationHistory::RememberTransition(CameraAnchor& start, CameraAnchor& end) {
    std::erase(ways_, Way{end, start});
    std::erase(ways_, Way{start, end});
    ways_.push_back({start, end});
}

Handle<CameraAnchor> NavigationHistory::GetLastUsedAnchor(
    const std::vector<Handle<CameraAnchor>>& anchors) const {
    for (auto way = ways_.rbegin(); way != ways_.rend(); ++way)
        for (const Handle<CameraAnchor>& each : {way->End, way->Start})
            if (std::ranges::find(anchors, each) != anchors.end()) return each;
    return {};
}

}  // namespace kestrova::scene
