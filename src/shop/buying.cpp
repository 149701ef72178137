#include "shop/buying.h"

#include "shop/products/advertisement_product.h"
#include "shop/products/chest_product.h"
#include "shop/products/room_improvement_product.h"
#include "shop/promotions/gold_multiplier_advertisement.h"
#include "shop/screens/popup_buy_resource.h"
#include "shop/shop.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/chests.h"
#include "ui/show/rewards.h"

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
    const auto acquire = [product, onAcquired] { AcquireThen(*product, onAcquired); };
    if (dynamic_cast<const RoomImprovementProduct*>(product.get()))
        return ShowCannotCoverPriceForRoomImprovementDialog(product->Name(), product->Price(), acquire);
    ui::ShowCannotCoverPriceDialog(product->Price(), acquire);
}

/// Chests and packs are opened at the workbench.
static std::optional<ChestQuality> ChestIn(const ShopProduct& product) {
    if (const auto* const chest = dynamic_cast<const ChestProduct*>(&product)) return chest->ChestQuality();
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    return purchase && purchase->IsPack() ? std::optional(purchase->ChestQuality()) : std::nullopt;
}

/// Gold that could have been more.
static std::optional<ReceivedGold> GoldIn(const ShopProduct& product) {
    if (const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
        purchase && purchase->Purchase.ContentType == configuration::InAppPurchaseContentType::Gold)
        return ReceivedGold{GoldSource::GoldPurchase, purchase->Purchase.GoldContent,
                            product.Price().Formatted};
    if (const auto* const video = dynamic_cast<const ResourceAdvertisementProduct*>(&product);
        video && video->Resource == ResourceType::Gold)
        return ReceivedGold{GoldSource::AdsGoldReward, video->ResourceAmount()};
    return {};
}

static void ShowBought(const ShopProduct& product, glm::vec3 place) {
    if (const auto chest = ChestIn(product)) return ui::ShowWorkbench(*chest);
    const PlayerReward gain = product.Gain();
    if (gain.SoldierClass) ui::PopupManager::HideActivePopups();  // he comes running
    ui::RewardCollectVisualizationSettings from;
    for (const PlayerRewardComponent component : GetComponents(gain))
        from.push_back({.RewardComponent = component, .FxStartPosition = place});
    ui::VisualizeCollect(gain, from);
    if (const auto gold = GoldIn(product)) TryAdvertiseMultiplier(*gold);
}

void BuyFrom(const SceneObject& card, const std::shared_ptr<ShopProduct>& product) {
    Buy(product, [product, place = card.World().Position] { ShowBought(*product, place); });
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
