#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::ui {

/// Enlarges the hitbox of a pressed button until the release, so that the finger may drift a little.
class HeldHitbox {
public:
    void Enlarge(const SceneObject& object, float factor);
    void Restore();

private:
    Handle<Hitbox> hitbox_;  // null while no hitbox is enlarged
    glm::vec2 size_{0};
    glm::vec3 center_{0};
};

/// The game's standard button. It plays a sound when it is clicked, and ignores a second click within ClickDelay. If the
/// click has sent a request, the next tap counts only if the player can have decided on it after he saw the answer:
///
/// | since the click                                     | the next tap must begin        |
/// |-----------------------------------------------------|--------------------------------|
/// | the request was answered within 0.4 s               | ClickDelay / 2 after the click |
/// | the request was answered later                      | 0.25 s after the answer        |
/// | the player has tapped too early, or while he waited | 0.5 s after the answer         |
///
/// A tap that comes too early does not darken the button.
class UIEventButton : public Button {
    COMPONENT(UIEventButton, Button)
    FIELD(float, ColliderEnlargeCoeff, 1.3f)  // scale of the hitbox while pressed
    FIELD(float, ClickDelay, 0.5f)            // minimum seconds between two clicks
    FIELD(AudioKeys::UISfx, OnClickSound, AudioKeys::UISfx::ButtonClick)

    Event<bool> Press;  // true: pressed, false: released
    Event<bool> Hover;

    void Frame() override;
    void Disabled() override;
    void Hovered(bool isOver) override;
    void Pressed(Pointer& pointer, bool isDown) override;
    void Clicked(Pointer& pointer) override;

private:
    static Routine AwaitAnswer(Handle<UIEventButton> button);
    double EarliestPress() const;
    bool IsClickDelayOver() const { return GameClock().SeenNow - clickTime_ > ClickDelay; }

    HeldHitbox hitbox_;
    bool isHeld_ = false;     // by a finger that has not tapped too early
    bool isHurried_ = false;  // whether the player has tapped too early since the last click
    // In GameClock().SeenNow:
    double clickTime_ = 0;   // of the last click
    double answeredAt_ = 0;  // when the last answer to a click came
};

/// An invisible button, e.g. over a card, or over the whole screen to catch taps outside a popup.
class UITransparentEventButton : public Widget, public PointerEvents {
    COMPONENT(UITransparentEventButton, Widget)
    FIELD(float, ColliderEnlargeCoeff, 1.3f)

    Event<bool> Press;
    Event<bool> Hover;
    Event<> Click;

    // Also switch the hitbox: while the button is disabled, taps reach the objects below it.
    bool IsEnabled() const;
    void SetEnabled(bool isEnabled);

    void Disabled() override { hitbox_.Restore(); }
    void Hovered(bool isOver) override { Hover.Raise(isOver); }
    void Pressed(Pointer& pointer, bool isDown) override;
    void Clicked(Pointer&) override { Click.Raise(); }

private:
    HeldHitbox hitbox_;
};

}  // namespace kestrova::ui
