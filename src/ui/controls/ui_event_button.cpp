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

constexpr double toStop = 0.5;  // seconds that players who tap again and again need to stop

void UIEventButton::Pressed(Pointer& pointer, bool isDown) {
    const bool isTooEarly = isDown && GameClock().SeenNow < readyAt_;
    if (isTooEarly) {
        pointer.IgnoreClick();
        readyAt_ = std::max(readyAt_, answeredAt_ + toStop);
    }
    Button::Pressed(pointer, isDown && !isTooEarly);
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
    const double askedAt = GameClock().SeenNow;
    Pointer pointer;
    bool hasTapped = false;
    if (button->IsRunning()) button->Button::Pressed(pointer, true);
    co_await Until([&hasTapped] {
        hasTapped |= Input::IsPressed();
        return !IsWaiting();
    });
    if (!button) co_return;
    button->Button::Pressed(pointer, false);
    const double now = button->answeredAt_ = GameClock().SeenNow;
    const double toDecide = hasTapped ? toStop : now - askedAt < 0.4 ? 0 : 0.25;
    button->readyAt_ = std::max(button->readyAt_, now + toDecide);
}

void UIEventButton::Clicked(Pointer& pointer) {
    const double now = GameClock().SeenNow;
    if (!IsInteractable) return;
    if (now < readyAt_) return pointer.IgnoreClick();  // another finger has clicked since the press
    readyAt_ = now + ClickDelay;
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
