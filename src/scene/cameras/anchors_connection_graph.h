#pragma once

#include "scene/cameras/camera_anchor.h"

namespace kestrova::scene {

/// A connection between two camera anchors, along which gestures move the camera.
struct AnchorsConnectionEdge {
    RECORD(AnchorsConnectionEdge)
    FIELD(Handle<CameraAnchor>, Start)
    FIELD(Handle<CameraAnchor>, End)
    FIELD(float, Weight)  // positive: used when two fingers move apart; negative: when they move together
};

class AnchorsConnectionGraph : public Component {
    COMPONENT(AnchorsConnectionGraph, Component)
    /// If several edges start at an anchor, swipes use the first of them.
    FIELD(std::vector<AnchorsConnectionEdge>, Edges)

    using Anchors = std::vector<Handle<CameraAnchor>>;

    void Created() override;

    Anchors GetVertices() const;
    Anchors GetDirections(const CameraAnchor& start) const;  // the ends of all edges that begin at `start`
    Anchors GetDirections(const CameraAnchor& start,
                          const std::function<bool(const AnchorsConnectionEdge&)>& matches) const;
    Anchors GetRoots(const CameraAnchor& end) const;  // the starts of all edges that lead to `end`
};

}  // namespace kestrova::scene
