#pragma once

#include "engine/ui/controls.h"
#include "shop/screens/shop_sections.h"

namespace kestrova::shop {

/// A tab that opens a section of the shop.
class ShopTab : public Component {
    COMPONENT(ShopTab, Component)
    FIELD(ui::ShopProductType, Section, ui::ShopProductType::Resource)
    FIELD(Handle<SceneObject>, Active)
    FIELD(Handle<SceneObject>, NewDot)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Name)

    void Show(ShopSectionAvailabilityState state, bool isActive, bool isNew);
};

}  // namespace kestrova::shop
