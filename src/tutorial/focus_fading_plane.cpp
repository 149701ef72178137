#include "tutorial/focus_fading_plane.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "tutorial/spot.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(FocusFadingPlane)

// Size of the whole picture, as a multiple of the transparent circle in its middle
constexpr float sheetPerHole = 256 / 224.f;
constexpr float holePerTarget = 1.25f, holePerFlatTarget = 1.6f;

static Spot Around(const std::vector<Handle<SceneObject>>& targets, float height) {
    constexpr float infinity = std::numeric_limits<float>::infinity();
    Box box{glm::vec2(infinity), glm::vec2(-infinity)};
    const auto include = [&box](const Spot& each) {
        box.Min = glm::min(box.Min, each.Center - each.HalfSize);
        box.Max = glm::max(box.Max, each.Center + each.HalfSize);
    };
    for (const auto& each : targets) {
        include(Spot::Of(*each));
        if (height > 0) include({Spot::Above(*each, height * 2)});
    }
    return {box.Center(), box.Size() * 0.5f};
}

void FocusFadingPlane::FocusOn(std::vector<Handle<SceneObject>> targets, float height) {
    targets_ = std::move(targets);
    height_ = height;
    time_ = 0;
    Sheet->Object().SetActive(true);
    ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::Focus);
    LateFrame();
}

/// Shrinks the hole from the whole screen to a little more than the targets, and follows them when they move.
void FocusFadingPlane::LateFrame() {
    if (!IsShown()) return;
    std::erase_if(targets_, [](const auto& each) { return !each || !each->IsActive(); });
    if (targets_.empty()) return Hide();
    const Spot spot = Around(targets_, height_);
    const Box screen = Ui::Get().Screen();
    const glm::vec2 farthest =
        glm::max(glm::abs(screen.Min - spot.Center), glm::abs(screen.Max - spot.Center));
    const float wide = std::max(spot.HalfSize.x, spot.HalfSize.y) * holePerTarget;
    // The hole is never larger than the screen, so that its edge is visible even if the targets are far apart. Around
    // a flat target it is an ellipse, so that the neighbours above and below the target stay dark.
    const glm::vec2 closed =
        glm::min(glm::vec2(wide), glm::min(spot.HalfSize * holePerFlatTarget, screen.Size() * 0.5f));
    const glm::vec2 radius =
        glm::mix(glm::vec2(glm::length(farthest)), closed, std::min(1.f, time_ / FOCUS_TIME));
    // With even sizes there are no gaps between the pictures around the hole.
    Sheet->Resize(glm::round(radius * sheetPerHole) * 2.f);
    Sheet->Object().SetLocalPosition(glm::vec3(glm::round(spot.Center), 0));
    time_ += GameClock().Delta;
}

}  // namespace kestrova::tutorial
