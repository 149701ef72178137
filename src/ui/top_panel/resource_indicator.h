#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

/// How much the player has of something. It counts up or down to a new amount, so that he notices.
class ResourceIndicator : public Component {
    COMPONENT(ResourceIndicator, Component)
    FIELD(Handle<Label>, Amount)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Sprite>, Glow)
    FIELD(Handle<Button>, AddButton)
    FIELD(float, RescaleModifier, 1.25f)  // how large the icon becomes
    FIELD(int, RescaleCount, 3)           // and how often

    void Enabled() override { Glow->Object().SetActive(false); }
    void Disabled() override;

    enum class Effects { None, Played };
    void SetValue(int value, Effects effects);
    int ShownValue() const { return shown_; }

    /// So many things fly here: it counts from the first of them on.
    void Await(int arrivals);
    void Arrive();

private:
    void Show(int amount);
    void CountUp();
    Routine Count();
    Routine Pulse() const;
    void Flash() const;

    int value_ = -1;  // not set yet: what the template says
    int shown_ = -1;
    int awaited_ = 0;  // things that are still flying
};

}  // namespace kestrova::ui
