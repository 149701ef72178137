#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"

namespace kestrova::ui {

/// Shows how much the player has of a resource. It counts up or down to a new amount, so that he notices the change.
class ResourceIndicator : public Component {
    COMPONENT(ResourceIndicator, Component)
    FIELD(Handle<Label>, Amount)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Sprite>, Glow)
    FIELD(Handle<Button>, AddButton)
    FIELD(float, RescaleModifier, 1.25f)  // scale of the pulsing icon
    FIELD(int, RescaleCount, 3)           // how often the icon pulses

    void Enabled() override { Glow->Object().SetActive(false); }
    void Disabled() override;

    enum class Effects { None, Played };
    void SetValue(int value, Effects effects);
    int ShownValue() const { return shown_; }

    /// Delays counting while parts of a reward fly to this indicator. Arrive must be called for each of them; the first
    /// call starts counting.
    void Await(int arrivals);
    void Arrive();

private:
    void Show(int amount);
    void CountUp();
    Routine Count();
    Routine Pulse() const;
    void Flash() const;

    int value_ = -1;  // -1: not set yet
    int shown_ = -1;
    /// Number of parts of a reward that fly to this indicator; 0 after the first has arrived
    int awaited_ = 0;
};

}  // namespace kestrova::ui
