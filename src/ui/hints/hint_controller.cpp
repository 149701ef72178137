#include "ui/hints/hint_controller.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(HintController)

void HintController::Created() { idle_.emplace(WorldHint, CreateObject("Idle", Object())); }

void HintController::ShowHint(SceneObject& bound, const std::string& message, const Color& color,
                              float showingTime, const std::string& spriteName, float scaleModifier) {
    const Handle<HintController> hints = Instance();
    if (!hints) return;
    const Handle<Hint> hint = hints->idle_->GetObject(hints->Object());
    hint->Setup(message, color, spriteName);
    hints->Show(bound, hint, showingTime, scaleModifier);
}

void HintController::HideAll() {
    const Handle<HintController> hints = Instance();
    if (!hints) return;
    for (const Handle<Hint>& each : std::vector(hints->active_))
        if (each) each->HintShowingFinished();
}

/// How far the ends of hints spread if their object already has `count` hints, in world units.
static float DispersionRadius(int count) {
    const double n = count;
    return count < 1 ? 0 : float(0.35 + 0.25 * std::log(n + std::sqrt(n * n - 1)));
}

/// True if the edge of the screen would cut off a text at `place`.
static bool IsAtTheEdge(glm::vec3 place) {
    constexpr float halfWord = 0.06f;  // share of the screen's width
    const Handle<Camera> camera = Camera::Main();
    return camera && std::abs(camera->WorldToViewport(place).x - 0.5f) > 0.5f - halfWord;
}

/// Tries some random places for a hint's end, and returns the one farthest from the ends of the other hints, so that
/// all can be read. There is more room beside them than above.
glm::vec2 HintController::FindLanding(const SceneObject& bound, float radius, float room) {
    constexpr int tries = 12;
    constexpr float width = 2;         // of a hint's text, in multiples of its height
    constexpr float mostAside = 0.5f;  // so that a hint still belongs to its object, in world units
    const float aside = std::min(width * radius, mostAside), middle = std::min(0.f, room - radius);
    glm::vec2 best{0, middle};
    float farthest = -1;
    for (int i = 0; i < tries; ++i) {
        const glm::vec2 landing{Random.Range(-aside, aside), middle + Random.Range(-radius, radius)};
        const glm::vec3 place = bound.World().Position + glm::vec3(landing, 0);
        float nearest = std::numeric_limits<float>::max();
        for (const Handle<Hint>& each : active_) {
            const glm::vec3 away = place - each->ShiftedPosition();
            nearest = std::min(nearest, glm::length(glm::vec2(away.x / width, away.y)));
        }
        if (nearest > farthest && !IsAtTheEdge(place)) farthest = nearest, best = landing;
    }
    return best;
}

void HintController::Show(SceneObject& bound, Handle<Hint> hint, float showingTime, float scaleModifier) {
    const int before = int(std::ranges::count(active_, Handle<SceneObject>(bound), &Hint::BoundObject));
    const glm::vec2 landing =
        FindLanding(bound, Spread * DispersionRadius(before), hint->MeasureSpaceAbove(bound));
    active_.push_back(hint);
    finished_ += hint->ShowFinished.Once([this](Hint& done) {
        std::erase(active_, Handle<Hint>(done));
        idle_->PlaceToPool(done);
    });
    hint->Show(bound, GetHintShowingDelay(before), showingTime, scaleModifier, landing);
}

}  // namespace kestrova::ui
