#pragma once

#include "engine/ui/pointer.h"
#include "engine/ui/widgets.h"

namespace kestrova {

/// A button. Changes the colour of its widget while the pointer is over it or presses it.
class Button : public Component, public PointerEvents {
    COMPONENT(Button, Component)
    OPTIONAL(Handle<Widget>, Target)  // the widget to colour; default: the widget of the button's own object
    FIELD(Color, NormalColor, 1.f, 1.f, 1.f, 1.f)
    FIELD(Color, HoverColor, 1.12f, 1.12f, 1.12f, 1.f)
    FIELD(Color, PressedColor, 0.78f, 0.78f, 0.78f, 1.f)
    FIELD(Color, DisabledColor, 0.45f, 0.45f, 0.45f, 1.f)
    FIELD(float, FadeTime, 0.1f)
    bool IsInteractable = true;
    Event<> Click;

    void ShowState(bool atOnce);
    void Created() override;
    void Frame() override { ShowState(false); }
    void Disabled() override { isOver_ = isDown_ = false; }
    void Hovered(bool isOver) override { isOver_ = isOver; }
    void Pressed(Pointer& pointer, bool isDown) override;
    void Clicked(Pointer& pointer) override;

private:
    bool isOver_ = false;
    bool isDown_ = false;
};

/// A control that is on or off. Of a group at most one is on, and a tap doesn't turn it off.
class Toggle : public Component, public PointerEvents {
    COMPONENT(Toggle, Component)
    FIELD(int, Group, 0)  // 0: it belongs to no group
    FIELD(bool, Value, false)
    OPTIONAL(Handle<Widget>, Mark)  // visible while the toggle is on
    Event<bool> Changed;

    void Set(bool value, bool isSilent = false);
    void Created() override { ShowMark(); }
    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }
    void Clicked(Pointer& pointer) override;

private:
    void ShowMark() const;
    static std::vector<Toggle*> all_;
};

/// Shows a value from 0 to 1 as a bar. With a Hitbox the player can drag it.
class Slider : public Component, public PointerEvents {
    COMPONENT(Slider, Component)
    FIELD(float, Value, 0.f)
    OPTIONAL(Handle<Sprite>, Foreground)
    OPTIONAL(Handle<Widget>, Thumb)
    Event<float> Changed;  // raised when the player or Set changes Value

    void Set(float value);
    void LateFrame() override;
    void Pressed(Pointer& pointer, bool isDown) override;
    void Dragged(Pointer& pointer) override;
};

}  // namespace kestrova
