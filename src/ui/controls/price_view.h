#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "foundation/game/price.h"

namespace kestrova::ui {

std::string SpriteOf(PriceType type);  // of what one pays with
std::string SpriteOf(ResourceType resource);

/// The price on a button or a card. It turns red while the player cannot pay it.
class PriceView : public Component {
    COMPONENT(PriceView, Component)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Amount)

    void Show(const Price& price);
    void Enabled() override { HoldTaps(); }

private:
    void HoldTaps() const;

    std::optional<PriceType> shown_;  // none: it is free
};

}  // namespace kestrova::ui
