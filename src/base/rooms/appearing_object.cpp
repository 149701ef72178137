#include "base/rooms/appearing_object.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_COMPONENT(AnimatedAppearingGameObject)

constexpr float growSeconds = 0.45f;
constexpr double effectSeconds = 3;

static void ShowLanding(const Template& effect, const SceneObject& thing) {
    effect.CreateAt({.Position = thing.World().Position})->DestroyAfter(effectSeconds);
    AudioController::PlayUISfx(AudioKeys::UISfx::Upgrade);
    if (const auto cameras = scene::MilitaryBaseCameraManager::Instance()) cameras->ShakeCamera(0.15f, 0.12f);
}

/// Objects on the floor fall down from above. Objects on a wall grow to their size.
void AnimatedAppearingGameObject::Appear() {
    constexpr float floor = 0.1f;
    if (Object().IsActiveSelf()) return;
    Show();
    rest_ = Object().Local();
    if (rest_->Position.y < floor) {
        StartRoutine(Fall());
        return;
    }
    Object().SetLocalScale(rest_->Scale * 0.01f);
    Tweens::Resize(Object(), rest_->Scale, {.Name = "Appear", .Time = growSeconds, .Ease = Ease::OutBounce});
    ShowLanding(UpgradeEffect, Object());
}

Routine AnimatedAppearingGameObject::Fall() {
    constexpr float height = 0.7f, fallTime = 0.26f, squashTime = 0.12f, restTime = 0.14f;
    const Transform rest = *rest_;
    const auto resize = [this, rest](glm::vec2 stretch, float time) {
        const glm::vec3 size = rest.Scale * glm::vec3(stretch.x, stretch.y, stretch.x);
        Tweens::Resize(Object(), size, {.Name = "Appear", .Time = time});
    };
    Object().SetLocalPosition(rest.Position + glm::vec3(0, height, 0));
    Object().SetLocalScale(rest.Scale * glm::vec3(0.9f, 1.15f, 0.9f));
    Tweens::Move(Object(), rest.Position,
                 {.Name = "Appear", .Time = fallTime, .Ease = Ease::InQuad, .IsLocal = true});
    co_await Seconds(fallTime);
    ShowLanding(UpgradeEffect, Object());
    Object().SetLocalScale(rest.Scale * glm::vec3(1.2f, 0.72f, 1.2f));
    resize({0.94f, 1.1f}, squashTime);
    co_await Seconds(squashTime);
    resize({1, 1}, restTime);
    co_await Seconds(restTime);
    rest_.reset();
}

void AnimatedAppearingGameObject::Disabled() {
    if (const auto rest = std::exchange(rest_, {})) {
        Object().SetLocalPosition(rest->Position);
        Object().SetLocalScale(rest->Scale);
    }
}

}  // namespace kestrova::base
