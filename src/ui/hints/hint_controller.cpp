#include "ui/hints/hint_controller.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"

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
    const double n = std::max(1, count);
    return float(0.35 + 0.25 * std::log(n + std::sqrt(n * n - 1)));
}

/// True if the edge of the screen would cut off a text at `place`.
static bool IsAtTheEdge(glm::vec3 place) {
    constexpr float halfWord = 0.06f;  // share of the screen's width
    const Handle<Camera> camera = Camera::Main();
    return camera && std::abs(camera->WorldToViewport(place).x - 0.5f) > 0.5f - halfWord;
}

constexpr float Readable = 36;  // distance between two hints, in units

/// The distance on the screen, in units, from a hint that ends at `place` to the nearest other hint. A number is twice
/// as wide as high, so distances to the side count half; between longer texts, they count even less.
float HintController::DistanceToOthers(const Hint& hint, glm::vec3 place) const {
    const Handle<Camera> camera = Camera::Main();
    const auto onScreen = [&](glm::vec3 point) {
        return camera ? Ui::Get().ToUnits(camera->WorldToScreen(point)) : glm::vec2(point);
    };
    float nearest = std::numeric_limits<float>::max();
    for (const Handle<Hint>& each : active_) {
        const glm::vec2 away = onScreen(place) - onScreen(each->ShiftedPosition());
        const float width = (hint.Message->PrintedSize().x + each->Message->PrintedSize().x) / 2;
        nearest = std::min(nearest, glm::length(away / glm::vec2(std::max(2.f, width / Readable), 1)));
    }
    return nearest;
}

/// Returns the point straight above the object if a hint can be read there. Otherwise tries some random places, and
/// returns the one farthest from the ends of the other hints. There is more room beside them than above.
glm::vec2 HintController::FindLanding(const SceneObject& bound, const Hint& hint, float radius, float room) {
    constexpr int tries = 40;
    constexpr float mostAside = 0.5f;  // so that a hint still belongs to its object, in world units
    glm::vec2 best{0, std::min(0.f, room)};
    const glm::vec3 above = hint.FindEnd(bound, best);
    float farthest = IsAtTheEdge(above) ? -1 : DistanceToOthers(hint, above);
    if (farthest >= Readable) return best;
    const float aside = std::min(2 * radius, mostAside), middle = std::min(0.f, room - radius);
    for (int i = 0; i < tries; ++i) {
        const glm::vec2 landing{Random.Range(-aside, aside), middle + Random.Range(-radius, radius)};
        const glm::vec3 place = hint.FindEnd(bound, landing);
        const float distance = DistanceToOthers(hint, place);
        if (distance > farthest && !IsAtTheEdge(place)) farthest = distance, best = landing;
    }
    return best;
}

void HintController::Show(SceneObject& bound, Handle<Hint> hint, float showingTime, float scaleModifier) {
    const int before = int(std::ranges::count(active_, Handle<SceneObject>(bound), &Hint::BoundObject));
    const glm::vec2 landing =
        FindLanding(bound, *hint, Spread * DispersionRadius(before), hint->MeasureSpaceAbove(bound));
    active_.push_back(hint);
    finished_ += hint->ShowFinished.Once([this](Hint& done) {
        std::erase(active_, Handle<Hint>(done));
        idle_->PlaceToPool(done);
    });
    hint->Show(bound, GetHintShowingDelay(before), showingTime, scaleModifier, landing);
}

}  // namespace kestrova::ui
