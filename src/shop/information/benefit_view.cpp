#include "shop/information/benefit_view.h"

#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "ui/rewards/chest.h"

namespace kestrova::shop {

REGISTER_COMPONENT(ShopProductBenefitView)

void ShopProductBenefitView::Show(const ShopProductBenefit& benefit, Color ground) {
    Ground->Color = ground;
    Name->Text = benefit.Name;
    Icon->Object().SetActive(!benefit.Card);
    Card->Object().SetActive(benefit.Card.has_value());
    if (benefit.Card) Card->InitializeUnknown(*benefit.Card);
    else Icon->Image = benefit.Icon;
    const bool isCompensated = benefit.CompensationAmount > 0;
    Description->Text = benefit.Description;
    Description->Width = Name->Width - (isCompensated ? 100.f : 0.f);
    Compensation->SetActive(isCompensated);
    Amount->Text = "+" + InGroupsOfThree(benefit.CompensationAmount);
}

void ShowBenefits(const std::vector<Handle<ShopProductBenefitView>>& rows, const ShopProductInfo& info) {
    const auto chest = info.Product->Chest();
    const std::vector<Color> grounds =
        chest ? ui::Chest::Of(*chest).Rows : std::vector{Color::Named("#783070"), Color::Named("#582858")};
    constexpr float rowHeight = 98, gap = 8;
    const float room = float(rows.size()) * (rowHeight + gap);  // the height that the visible rows share
    const float height = room / float(std::min(info.Benefits.size(), rows.size())) - gap;
    for (std::size_t i = 0; i < rows.size(); ++i) {
        rows[i]->Object().Get<Widget>()->Height = height;
        const bool isShown = i < info.Benefits.size();
        rows[i]->Object().SetActive(isShown);
        if (isShown) rows[i]->Show(info.Benefits[i], grounds[i % grounds.size()]);
    }
}

}  // namespace kestrova::shop
