#pragma once

#include "engine/core.h"
#include "engine/ui/pointer.h"
#include "engine/ui/widgets.h"
#include "foundation/game/price.h"

namespace kestrova::ui {

std::string SpriteOf(PriceType type);  // of what one pays with
std::string SpriteOf(ResourceType resource);

/// The price on a button or a card. It turns red while the player cannot pay it, and leaps when a tap came too early.
class PriceView : public Component, public PointerEvents {
    COMPONENT(PriceView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Amount)

    void Show(const Price& price);
    /// Of what gets cheaper with the time: down to 1, where it stays. Nobody shall wait until it is free.
    void Follow(const Price& now);
    const Price& Shown() const { return price_; }
    void Enabled() override;  // at rest: when it was hidden it may have been leaping
    void Missed() override;

private:
    void ShowWhetherCovered();

    Price price_;
};

/// On a button without a price that comes where another one lay. It leaps, too, when a tap came too early.
class TapGuard : public Component, public PointerEvents {
    COMPONENT(TapGuard, Component)
    FIELD(std::string, Meaning)  // for Hitbox::SetPrice

    Event<> TappedTooEarly;

    void Created() override;
    void Enabled() override;
    void Missed() override;
};

/// Says that it was tapped before anybody can have read it. Whoever drums on it sees it once a second.
void Leap(SceneObject& price);

}  // namespace kestrova::ui
