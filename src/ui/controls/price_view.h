#pragma once

#include "engine/core.h"
#include "engine/ui/pointer.h"
#include "engine/ui/widgets.h"
#include "foundation/game/price.h"

namespace kestrova::ui {

std::string GetSpriteName(PriceType type);  // the icon of the currency
std::string GetSpriteName(ResourceType resource);

/// The price on a button or a card. It is red if the player cannot pay it. It jumps if a tap was ignored because it
/// came too early after the price had appeared.
class PriceView : public Component, public PointerEvents {
    COMPONENT(PriceView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Amount)
    FIELD(bool, HasFreeWay)  // gold is steel and free is green: the player can also wait or refuse

    void Show(const Price& price);
    /// Updates a price that falls with time, e.g. for ending a training now. It never falls from 1 to 0, so that the
    /// player doesn't wait until it is free.
    void UpdatePrice(const Price& now);
    const Price& Shown() const { return price_; }
    void Enabled() override;  // resets the scale, because hiding may have interrupted a jump
    void TapIgnored() override;

private:
    void ShowWhetherAffordable();

    Price price_;
};

/// Protects a button without a price that appears where another button was: taps that come too early are ignored, and
/// the button's children jump.
class TapGuard : public Component, public PointerEvents {
    COMPONENT(TapGuard, Component)
    FIELD(std::string, Meaning)  // for Hitbox::SetPrice

    Event<> TappedTooEarly;

    void Created() override;
    void Enabled() override;
    void TapIgnored() override;
};

/// Makes a price jump, to show that a tap was ignored because it came too early. Does nothing if the last jump began
/// less than 0.8 seconds ago.
void Leap(SceneObject& price);

}  // namespace kestrova::ui
