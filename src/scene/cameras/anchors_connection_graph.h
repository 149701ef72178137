#pragma once

#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// Between these anchors the player can travel by gesture.
struct AnchorsConnectionEdge {
    RECORD(AnchorsConnectionEdge)
    FIELD(Handle<CameraAnchor>, Start)
    FIELD(Handle<CameraAnchor>, End)
    FIELD(float, Weight)  // above 0: fingers that part lead there; below 0: fingers that close
};

class AnchorsConnectionGraph : public Component {
    COMPONENT(AnchorsConnectionGraph, Component)
    /// Of several ways from an anchor the first one is preferred.
    FIELD(std::vector<AnchorsConnectionEdge>, Edges)

    using Anchors = std::vector<Handle<CameraAnchor>>;

    void Created() override;

    Anchors GetVertices() const;
    Anchors GetDirections(const CameraAnchor& start) const;  // where one can go from there
    Anchors GetDirections(const CameraAnchor& start,
                          const std::function<bool(const AnchorsConnectionEdge&)>& matches) const;
    Anchors GetRoots(const CameraAnchor& end) const;  // from where one can come
};

}  // namespace kestrova::scene
