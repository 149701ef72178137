#include "scene/touch/interactive_object_raycaster.h"

#include "engine/ui/ui.h"

namespace kestrova::scene {

namespace {

/// All colliders at this pixel, the nearest first. Cached for one frame, since many objects ask for the same pixel.
const std::vector<RayHit>& HitsOf(const Camera& camera, glm::vec2 pixels) {
    static std::vector<RayHit> hits;
    static Handle<const Camera> seenBy;
    static glm::vec2 at{0};
    static std::uint64_t frame = 0;
    if (seenBy.Get() != &camera || at != pixels || frame != GameClock().Frame) {
        hits = Physics::CastAll(camera.RayThrough(pixels), Physics::Far, camera.Layers);
        seenBy = camera;
        at = pixels;
        frame = GameClock().Frame;
    }
    return hits;
}

}  // namespace

std::optional<RayHit> FindHitOn(const Camera& camera, const Collider& collider, glm::vec2 pixels,
                                Overlay overlay) {
    if (!Ui::Get().IsUnlocked(collider.Object())) return {};
    for (const RayHit& hit : HitsOf(camera, pixels)) {
        if (hit.Collider.Get() == &collider) return hit;
        if (overlay == Overlay::Front) break;
    }
    return {};
}

bool IsWidgetAt(glm::vec2 pixels) {
    const Handle<SceneObject> found = Ui::Get().Pick(Ui::Get().ToUnits(pixels));
    return found && found->GetAbove<UiRoot>();
}

}  // namespace kestrova::scene
