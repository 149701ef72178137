#include "shop/information/benefit_view.h"

#include "engine/templates/register_component.h"
#include "shop/products/chest_product.h"
#include "shop/products/in_app_purchase_product.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ShopProductBenefitView)

void ShopProductBenefitView::Show(const ShopProductBenefit& benefit, Color ground) {
    Ground->Color = ground;
    Name->Text = benefit.Name;
    Icon->Object().SetActive(!benefit.Card);
    Card->Object().SetActive(benefit.Card.has_value());
    if (benefit.Card) Card->InitializeUnknown(*benefit.Card);
    else Icon->Image = benefit.Icon;
    const bool isCompensated = benefit.Compensation > 0;
    Description->Text = benefit.Description;
    Description->Width = Name->Width - (isCompensated ? 100.f : 0.f);
    Compensation->SetActive(isCompensated);
    Amount->Text = "+" + std::to_string(benefit.Compensation);
}

/// Light and dark rows take turns.
static std::pair<const char*, const char*> ColorsOf(const ShopProduct& product) {
    using enum configuration::InAppPurchaseContentType;
    constexpr std::pair purple{"#783070", "#582858"}, blue{"#0975AB", "#006192"},
        scarlet{"#C81A31", "#A31528"}, green{"#385122", "#30441F"}, khaki{"#4A422B", "#4A422B"};
    if (dynamic_cast<const ChestProduct*>(&product)) return green;
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    if (!purchase) return khaki;
    switch (purchase->Purchase.ContentType) {
        case GoldMultiplier:
        case StarterPack:
        case LegendaryPack: return purple;
        case OfficerPack:
        case SupplyPack: return blue;
        case XmasPack:
        case SpringPack: return scarlet;
        default: return khaki;
    }
}

void ShowBenefits(const std::vector<Handle<ShopProductBenefitView>>& rows, const ShopProductInfo& info) {
    const auto [light, dark] = ColorsOf(*info.Product);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        const bool isShown = i < info.Benefits.size();
        rows[i]->Object().SetActive(isShown);
        if (isShown) rows[i]->Show(info.Benefits[i], Color::Named(i % 2 ? dark : light));
    }
}

}  // namespace kestrova::shop
