#include "scene/cameras/anchors_connection_graph.h"

#include "engine/templates/register_component.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::scene {

REGISTER_RECORD_IN(::kestrova::RecordSpace, AnchorsConnectionEdge)
REGISTER_COMPONENT(AnchorsConnectionGraph)

void AnchorsConnectionGraph::Created() {
    for (const AnchorsConnectionEdge& each : Edges)
        if (!each.Start || !each.End)
            throw NullReferenceError(
                "The edge " + Object().Name +
                " is not initialized properly. There must be specified both end and start "
                "vertexes.");
}

AnchorsConnectionGraph::Anchors AnchorsConnectionGraph::GetVertices() const {
    Anchors found;
    for (const AnchorsConnectionEdge& edge : Edges)
        for (const Handle<CameraAnchor>& each : {edge.Start, edge.End})
            if (std::ranges::find(found, each) == found.end()) found.push_back(each);
    return found;
}

AnchorsConnectionGraph::Anchors AnchorsConnectionGraph::GetDirections(const CameraAnchor& start) const {
    return GetDirections(start, [](const AnchorsConnectionEdge&) { return true; });
}

AnchorsConnectionGraph::Anchors AnchorsConnectionGraph::GetDirections(
    const CameraAnchor& start, const std::function<bool(const AnchorsConnectionEdge&)>& matches) const {
    Anchors found;
    for (const AnchorsConnectionEdge& each : Edges)
        if (each.Start.Get() == &start && matches(each)) found.push_back(each.End);
    return found;
}

AnchorsConnectionGraph::Anchors AnchorsConnectionGraph::GetRoots(const CameraAnchor& end) const {
    Anchors found;
    for (const AnchorsConnectionEdge& each : Edges)
        if (each.End.Get() == &end) found.push_back(each.Start);
    return found;
}

}  // namespace kestrova::scene
