#include "shop/products/in_app_purchase_product.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/number_separators.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "shop/products/product_pictures.h"
#include "shop/products/resource_products.h"
#include "shop/shop.h"
#include "ui/controls/price_view.h"
#include "ui/rewards/chest.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using Content = configuration::InAppPurchaseContentType;
using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;

namespace {

ShopProductType TypeOf(Content content) {
    switch (content) {
        case Content::Gold:
        case Content::GoldMultiplier: return ShopProductType::Resource;
        case Content::Offer: return ShopProductType::Offer;
        case Content::LegendarySoldier: return ShopProductType::Soldier;
        default: return ShopProductType::Chest;
    }
}

std::string_view LastPartOf(std::string_view id) { return id.substr(id.rfind('.') + 1); }

}  // namespace

InAppPurchaseProduct::InAppPurchaseProduct(PurchaseManager& purchases,
                                           const configuration::InAppPurchase& purchase,
                                           std::string formattedPrice)
    : ShopProduct(purchase.ProductId, TypeOf(purchase.ContentType)),
      Purchase(purchase),
      purchases_(purchases),
      price_(std::move(formattedPrice)) {}

std::string InAppPurchaseProduct::Name() const { return GetPurchaseName(Id); }

Price InAppPurchaseProduct::Price() const {
    return {PriceType::RealCurrency, Purchase.PriceUSD, LocalizeDecimalPoint(price_)};
}

std::optional<ChestQuality> InAppPurchaseProduct::Chest() const {
    return ui::Chest::Find(Purchase.ContentType);
}

int InAppPurchaseProduct::GoldInPack() const {
    const GameConfigProvider rules;
    if (Purchase.ContentType != Content::SupplyPack)
        return rules.GetStarterPackPresentationConfig(Id).GoldAmount;
    const auto& pack = rules.GetSupplyPackPresentationConfig(Id);
    return pack.GoldPerDayAmount * pack.DaysCount;
}

ProductLook InAppPurchaseProduct::Look() const {
    const GameConfigProvider rules;
    ProductLook look{.Ground = ColorOf(ResourceType::Gold),
                     .Discount = rules.GetInAppPurchaseDiscountValue(Id),
                     .Labels = rules.GetInAppPurchaseLabels(Id)};
    if (Purchase.ContentType == Content::Gold) {
        look.Picture = GetResourceIconName(Id, ResourceType::Gold);
        look.Amount = GetFormattedTranslation("ProductInfo", "{0} coins",
                                              WithGoldMultiplier(InGroupsOfThree(Purchase.GoldContent)));
    } else if (Purchase.ContentType == Content::GoldMultiplier) {
        look.Picture = GetMultiplierIconName(Id);
        look.Value = InGroupsOfThree(Purchase.GoldMultiplierContent) + "x";
        look.Description = GetTranslation("PopupShop", std::string(LastPartOf(Id)) + "Description");
    } else if (const auto chest = Chest()) {
        look.Picture = ui::Chest::Of(*chest).Picture;
        look.Ground = ui::Chest::Of(*chest).Rows.front();
        look.Description = GetTranslation("PopupShop", ui::Chest::Of(*chest).Description);
        look.Value = WithGoldMultiplier(InGroupsOfThree(GoldInPack()));
        look.ValueIcon = ui::GetSpriteName(ResourceType::Gold);
    }
    return look;
}

/// Players who have bought gold before see the largest packages first.
std::vector<int> InAppPurchaseProduct::SortKey() const {
    if (Purchase.ContentType == Content::GoldMultiplier) return {0};
    if (const auto chest = Chest()) return {ui::Chest::Of(*chest).Place};
    const bool isPayer = TheShop().WasGoldPurchased();
    return {1, 0, isPayer ? -Purchase.GoldContent : 0};
}

void InAppPurchaseProduct::StartAcquiring() {
    answers_ = purchases_.PurchaseFinished.Connect(
        [this, self = shared_from_this()](const std::string& productId, bool isAcquired) {
            if (productId == Id) Finish(isAcquired);
        });
    if (!purchases_.Buy(Id, Context)) Finish(false);
}

void InAppPurchaseProduct::Acquired() {
    if (Type == ShopProductType::Resource) AudioController::PlayUISfx(AudioKeys::UISfx::CollectGold);
    if (Purchase.ContentType == Content::GoldMultiplier) {
        const std::string name(LastPartOf(Id));
        ui::ShowActionConfirmationDialog(
            {.Title = GetTranslation("PopupConfirm", name + "ActivatedTitle"),
             .Message = GetTranslation("PopupConfirm", name + "ActivatedDescription"),
             .ButtonText = GetTranslation("PopupConfirm", "MultiplierActivatedButton"),
             .Picture = Look().Picture},
            {});
    }
    const auto chest = Chest();
    if (chest && ui::Chest::Of(*chest).Offer) AnalyticLogger::LogOfferPurchased(*ui::Chest::Of(*chest).Offer);
}

}  // namespace kestrova::shop
