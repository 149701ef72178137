#include "ui/controls/ui_event_button.h"

#include "engine/input/input.h"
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

void UIEventButton::Frame() {
    Pointer pointer;
    if (isHeld_ && IsClickDelayOver()) Button::Pressed(pointer, true);
    Button::Frame();
}

void UIEventButton::Disabled() {
    Button::Disabled();
    isHeld_ = false;
    hitbox_.Restore();
}

void UIEventButton::Hovered(bool isOver) {
    Button::Hovered(isOver);
    Hover.Raise(isOver);
}

/// The earliest begin of a tap that counts, in GameClock().SeenNow.
double UIEventButton::EarliestPress() const {
    if (answeredAt_ < clickTime_) return 0;  // the click has sent no request
    if (isHurried_) return answeredAt_ + 0.5;
    return answeredAt_ < clickTime_ + 0.4 ? clickTime_ + ClickDelay / 2 : answeredAt_ + 0.25;
}

void UIEventButton::Pressed(Pointer& pointer, bool isDown) {
    const bool isTooEarly = isDown && GameClock().SeenNow < EarliestPress();
    if (isTooEarly) {
        isHurried_ = true;
        pointer.IgnoreClick();
    }
    isHeld_ = isDown && !isTooEarly;
    if (!isDown) Button::Pressed(pointer, false);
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
    co_await Until([&button] {
        if (button && Input::IsPressed()) button->isHurried_ = true;
        return !IsWaiting();
    });
    if (!button) co_return;
    button->Button::Pressed(pointer, false);
    button->answeredAt_ = GameClock().SeenNow;
}

void UIEventButton::Clicked(Pointer& pointer) {
    if (!IsInteractable) return;
    if (!IsClickDelayOver()) {
        isHurried_ = true;
        return pointer.IgnoreClick();
    }
    clickTime_ = GameClock().SeenNow;
    isHurried_ = false;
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
