#include "shop/buying.h"

#include "shop/products/room_improvement_product.h"
#include "shop/shop.h"
#include "ui/hints/ui_hint_controller.h"

namespace kestrova::shop {

static void Ask(const std::shared_ptr<ShopProduct>& product, const std::function<void()>& onAcquired) {
    const ui::Question question = product->Question();
    if (question.Title.empty()) return AcquireThen(*product, onAcquired);
    ui::TryShowOverPriceConfirmationDialog(question, product->Price(),
                                           [product, onAcquired](ui::DialogResult result) {
                                               if (result == ui::DialogResult::Yes)
                                                   AcquireThen(*product, onAcquired);
                                           });
}

void Buy(const std::shared_ptr<ShopProduct>& product, std::function<void()> onAcquired) {
    if (product->CanAcquire()) return Ask(product, onAcquired);
    if (const std::string hint = product->Hint(); !hint.empty()) return ui::UIHintController::ShowHint(hint);
    ui::ShowCannotCoverPriceDialog(product->Price(),
                                   [product, onAcquired] { AcquireThen(*product, onAcquired); });
}

}  // namespace kestrova::shop

namespace kestrova::ui {

void BuyImprovement(RoomImprovementName improvement) {
    for (const auto& each : GameContext::Get<shop::Shop>().GetShopProducts(ShopProductType::Upgrade))
        if (const auto* const product = dynamic_cast<const shop::RoomImprovementProduct*>(each.get());
            product && product->ImprovementName == improvement)
            return shop::Buy(each);
}

}  // namespace kestrova::ui
