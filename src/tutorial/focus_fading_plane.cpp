#include "tutorial/focus_fading_plane.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "tutorial/spot.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(FocusFadingPlane)

constexpr float sheetPerHole = 256 / 224.f;  // of the picture: the whole against the clear circle in it
constexpr float holePerTarget = 1.25f;

void FocusFadingPlane::FocusOn(SceneObject& target) {
    target_ = target;
    time_ = 0;
    Sheet->Object().SetActive(true);
    ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::Focus);
    LateFrame();
}

/// From a hole that shows the whole screen to one that is a little larger than the target, wherever that goes.
void FocusFadingPlane::LateFrame() {
    if (!target_ || !Sheet->Object().IsActiveSelf()) return;
    const Spot spot = Spot::Of(*target_);
    const Box screen = Ui::Get().Screen();
    const glm::vec2 farthest =
        glm::max(glm::abs(screen.Min - spot.Center), glm::abs(screen.Max - spot.Center));
    const float closed = std::max(spot.HalfSize.x, spot.HalfSize.y) * holePerTarget;
    const float radius = glm::mix(glm::length(farthest), closed, std::min(1.f, time_ / FOCUS_TIME));
    // In even numbers the pictures around the hole meet without a seam.
    Sheet->Resize(glm::vec2(std::round(radius * sheetPerHole) * 2));
    Sheet->Object().SetLocalPosition(glm::vec3(glm::round(spot.Center), 0));
    time_ += GameClock().Delta;
}

}  // namespace kestrova::tutorial
