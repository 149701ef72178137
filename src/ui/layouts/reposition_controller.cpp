#include "ui/layouts/reposition_controller.h"

#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova::ui {

REGISTER_COMPONENT(RepositionController)

void RepositionController::Enabled() {
    if (RepositionOnEnable) Reposition(false);
}

void RepositionController::Reposition(bool isInstant) {
    if (routine_.IsRunning()) {
        Logger::LogWarning(Format(
            "Can't finish reposition elements on {0} game object. Restarting reposition.", Object().Name));
        routine_.Stop();
    }
    Levels levels;
    Collect(Object(), levels);
    if (levels.empty())
        return Logger::LogError("Can't reposition elements. Please call CollectRepositionables first.");
    if (Object().IsActive()) routine_ = StartRoutine(Place(std::move(levels), isInstant));
}

/// Adds the layouts on `object` and its descendants to `levels`, by nesting depth. Returns the number of nested levels.
int RepositionController::Collect(const SceneObject& object, Levels& levels) {
    int nested = 0;
    for (const SceneObject* each : object.Children()) nested = std::max(nested, Collect(*each, levels));
    const Handle<Layout> layout = object.Get<Layout>();
    if (!layout) return nested;
    if (int(levels.size()) <= nested) levels.resize(std::size_t(nested) + 1);
    levels[std::size_t(nested)].push_back(layout);
    return nested + 1;
}

Routine RepositionController::Place(Levels levels, bool isInstant) {
    for (const std::vector<Handle<Layout>>& level : levels) {
        for (const Handle<Layout>& each : level) {
            if (!each) continue;  // destroyed since Collect
            each->SetEnabled(true);
            each->RepositionNow();
        }
        if (!isInstant) co_await NextFrame();
    }
    co_await NextFrame();
}

}  // namespace kestrova::ui
