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

static shop::Shop& TheShop() { return GameContext::Get<shop::Shop>(); }

bool CanAcquireAny(ShopProductType section) {
    return GameContext::Find<shop::Shop>() &&
           std::ranges::any_of(TheShop().GetShopProducts(section),
                               [](const auto& each) { return each->CanAcquire(); });
}

void BuyImprovement(RoomImprovementName improvement) {
    for (const auto& each : TheShop().GetShopProducts(ShopProductType::Upgrade)) {
        const auto* const product = dynamic_cast<const shop::RoomImprovementProduct*>(each.get());
        if (product && product->ImprovementName == improvement) return shop::Buy(each);
    }
}

std::optional<RookieOffer> GetRookieOffer(SoldierClass soldierClass) {
    const auto product =
        GameContext::Find<shop::Shop>() ? TheShop().GetRookieAcquiringProduct(soldierClass) : nullptr;
    if (!product) return {};
    return RookieOffer{product->Price(), product->Look().Discount};
}

void BuyRookie(SoldierClass soldierClass, int rookieIndex, std::function<void()> onBought) {
    const auto product = TheShop().GetRookieAcquiringProduct(soldierClass);
    if (!product) return;
    InAppPurchaseRookieContext context;
    context.RookieIndex = rookieIndex;
    product->Context = New(context);
    shop::AcquireThen(*product, std::move(onBought));
}

}  // namespace kestrova::ui
