#include "ui/controls/price_view.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PriceView)

std::string SpriteOf(PriceType type) {
    switch (type) {
        case PriceType::Cash: return "IconVirtualMoney";
        case PriceType::Stars: return "IconStar";
        case PriceType::SoldierExperience: return "IconSoldierExperience";
        default: return "IconRealMoney";
    }
}

void PriceView::Show(const Price& price) {
    Icon->Object().SetActive(price.Type != PriceType::RealCurrency && !price.IsZero());
    Icon->Image = SpriteOf(price.Type);
    Amount->Text = price.Formatted;
}

}  // namespace kestrova::ui
