#include "shop/screens/shop_tab.h"

#include "engine/templates/register_component.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ShopTab)

void ShopTab::Show(ShopSectionAvailabilityState state, bool isActive, bool isNew) {
    Object().SetActive(state != ShopSectionAvailabilityState::Hidden);
    Active->SetActive(isActive);
    NewDot->SetActive(isNew && !isActive && state == ShopSectionAvailabilityState::Available);
    const bool isOpen = state == ShopSectionAvailabilityState::Available;
    Icon->Color = Name->Color = Color::Named(isActive ? "ink" : isOpen ? "muted" : "muted/40");
    Name->Effect = isActive ? TextEffect::None : TextEffect::Shadow;
}

}  // namespace kestrova::shop
