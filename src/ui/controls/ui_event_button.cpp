#include "ui/controls/ui_event_button.h"

#include "engine/templates/register_component.h"
#include "ui/overlays/progress_hud.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIEventButton)
REGISTER_COMPONENT(UITransparentEventButton)

constexpr float aboveNeighbours = -5;  // depth that puts the enlarged hitbox in front of its neighbours

void HeldHitbox::Enlarge(const SceneObject& object, float factor) {
    Restore();
    hitbox_ = object.Get<Hitbox>();
    if (!hitbox_) return;
    size_ = hitbox_->Size;
    center_ = hitbox_->Center;
    const Box box = hitbox_->LocalBox();
    hitbox_->Size = box.Size() * factor;
    hitbox_->Center = {box.Center(), center_.z + aboveNeighbours};
}

void HeldHitbox::Restore() {
    const Handle<Hitbox> hitbox = std::exchange(hitbox_, {});
    if (!hitbox) return;
    hitbox->Size = size_;
    hitbox->Center = center_;
}

void UIEventButton::Disabled() {
    Button::Disabled();
    hitbox_.Restore();
}

void UIEventButton::Hovered(bool isOver) {
    Button::Hovered(isOver);
    Hover.Raise(isOver);
}

void UIEventButton::Pressed(Pointer& pointer, bool isDown) {
    Button::Pressed(pointer, isDown);
    if (isDown && GameClock().SeenNow < answerSeenAt_) pointer.IgnoreClick();
    if (isDown && !IsInteractable) return;
    if (isDown) hitbox_.Enlarge(Object(), ColliderEnlargeCoeff);
    else hitbox_.Restore();
    Press.Raise(isDown);  // last: a handler may destroy the button
}

static bool IsWaiting() {
    const auto progress = ProgressHUD::Instance();
    return progress && progress->IsWaiting();
}

/// Keeps the button pressed while the game waits, e.g. until the server answers the request that the click has sent.
/// The ProgressHUD runs this routine, because the button may be hidden meanwhile, as during a video.
Routine UIEventButton::AwaitAnswer(Handle<UIEventButton> button) {
    Pointer pointer;
    if (button->IsRunning()) button->Button::Pressed(pointer, true);
    co_await Until([] { return !IsWaiting(); });
    if (!button) co_return;
    button->Button::Pressed(pointer, false);
    // Players who wait tap again and again, and need some time to stop. Buttons with a short ClickDelay are for taps in a
    // row, e.g. to buy several levels: there an answer that comes within a few frames doesn't delay the next tap.
    constexpr double quickAnswer = 0.4, toStop = 0.5;  // seconds
    const double now = GameClock().SeenNow;
    const bool isRow = button->ClickDelay < toStop && now - button->clickTime_ < quickAnswer;
    if (!isRow) button->answerSeenAt_ = now + toStop;
}

void UIEventButton::Clicked(Pointer& pointer) {
    const double now = GameClock().SeenNow;
    if (!IsInteractable) return;
    if (now - clickTime_ <= ClickDelay) return pointer.IgnoreClick();
    clickTime_ = now;
    AudioController::PlayUISfx(OnClickSound);
    const Handle<UIEventButton> self = this;  // a handler may destroy or hide the button
    Button::Clicked(pointer);
    if (self && IsWaiting()) ProgressHUD::Instance()->StartRoutine(AwaitAnswer(self));
}

bool UITransparentEventButton::IsEnabled() const {
    const Handle<Hitbox> hitbox = Object().Get<Hitbox>();
    return Component::IsEnabled() && hitbox && hitbox->IsEnabled();
}

void UITransparentEventButton::SetEnabled(bool isEnabled) {
    if (const Handle<Hitbox> hitbox = Object().Get<Hitbox>()) hitbox->SetEnabled(isEnabled);
    else Component::SetEnabled(isEnabled);
}

void UITransparentEventButton::Pressed(Pointer&, bool isDown) {
    if (isDown) hitbox_.Enlarge(Object(), ColliderEnlargeCoeff);
    else hitbox_.Restore();
    Press.Raise(isDown);  // last: a handler may destroy the button
}

}  // namespace kestrova::ui
