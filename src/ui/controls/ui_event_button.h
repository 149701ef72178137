#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "ui/sounds/audio_keys.h"

namespace kestrova::ui {

/// The touch area of what a finger holds down: larger until the release, so that the finger may drift a little.
class HeldHitbox {
public:
    void Enlarge(const SceneObject& object, float factor);
    void Restore();

private:
    Handle<Hitbox> hitbox_;  // none: it has its own size
    glm::vec2 size_{0};
    glm::vec3 center_{0};
};

/// The button of the game: it clicks, and a second tap right after the first one is taken for a slip.
class UIEventButton : public Button {
    COMPONENT(UIEventButton, Button)
    FIELD(float, ColliderEnlargeCoeff, 1.3f)  // of the touch area while a finger is on it
    FIELD(float, ClickDelay, 0.5f)            // seconds between two clicks
    FIELD(AudioKeys::UISfx, OnClickSound, AudioKeys::UISfx::ButtonClick)

    Event<bool> Press;  // false: the finger has left
    Event<bool> Hover;

    void Disabled() override;
    void Hovered(bool isOver) override;
    void Pressed(Pointer& pointer, bool isDown) override;
    void Clicked(Pointer& pointer) override;

private:
    HeldHitbox hitbox_;
    double clickTime_ = 0;  // also while the game's own time stands still
};

/// A place to tap without a picture: over a card, or the whole screen to catch what falls beside a window.
class UITransparentEventButton : public Widget, public PointerEvents {
    COMPONENT(UITransparentEventButton, Widget)
    FIELD(float, ColliderEnlargeCoeff, 1.3f)

    Event<bool> Press;
    Event<bool> Hover;
    Event<> Click;

    // Together with its touch area: while it is off, fingers reach what lies below.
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
