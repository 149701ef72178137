#include "shop/buying.h"

#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "shop/products/advertisement_product.h"
#include "shop/products/power_up_products.h"
#include "shop/products/room_improvement_product.h"
#include "shop/rewards/collect_fx_system.h"
#include "shop/screens/popup_buy_resource.h"
#include "shop/screens/popup_shop.h"
#include "shop/shop.h"
#include "ui/hints/ui_hint_controller.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/chests.h"
#include "ui/show/progress.h"
#include "ui/show/rewards.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

/// The dialog that confirms a purchase: TryShowOverPriceConfirmationDialog, which asks only about high prices, if the
/// player has tapped a card that shows the price; otherwise ShowPriceConfirmationDialog, which always asks.
using PriceQuestion = decltype(&ui::ShowPriceConfirmationDialog);

static void Buy(const std::shared_ptr<ShopProduct>& product, const std::function<void()>& onAcquired,
                PriceQuestion ask);

static void AskThenAcquire(const std::shared_ptr<ShopProduct>& product,
                           const std::function<void()>& onAcquired, PriceQuestion ask) {
    ui::Question question = product->Question();
    if (question.Title.empty()) return AcquireThen(*product, onAcquired);
    question.Picture = product->Look().Picture;
    const Price price = product->Price();
    ask(question, price, [product, onAcquired, ask, price](ui::DialogResult result) {
        if (result != ui::DialogResult::Yes) return;
        // The price has changed while the dialog was open, e.g. because the subscription has ended and can't be
        // extended at the lower price any more. So ask again.
        if (product->Price() != price) return Buy(product, onAcquired, ask);
        AcquireThen(*product, onAcquired);
    });
}

static void Buy(const std::shared_ptr<ShopProduct>& product, const std::function<void()>& onAcquired,
                PriceQuestion ask) {
    if (product->CanAcquire()) return AskThenAcquire(product, onAcquired, ask);
    if (const ui::Question why = product->Refusal(); !why.Title.empty())
        return ui::ShowInfoMessage(why.Title, why.Message, why.ButtonText, product->Look().Picture);
    if (const std::string hint = product->Hint(); !hint.empty()) return ui::UIHintController::ShowHint(hint);
    const auto acquire = [product, onAcquired] { AcquireThen(*product, onAcquired); };
    if (dynamic_cast<const RoomImprovementProduct*>(product.get()))
        return ShowCannotCoverPriceForRoomImprovementDialog(product->Name(), product->Price(), acquire);
    ui::ShowCannotCoverPriceDialog(product->Price(), acquire);
}

void Buy(const std::shared_ptr<ShopProduct>& product, std::function<void()> onAcquired) {
    Buy(product, onAcquired, ui::TryShowOverPriceConfirmationDialog);
}

/// Bought chests fly to ChestsButton of the shop if it's open, otherwise to the base's button for chests. Then the
/// workbench opens.
static void ShowBoughtChests(const ShopProduct& product, ChestQuality quality, glm::vec3 place) {
    const auto system = CollectFXSystem::Instance();
    if (!system) return ui::ShowWorkbench(quality);
    const auto popup = ui::PopupManager::GetPopup<PopupShop>();
    const SceneObject& others =
        popup && popup->IsActive() ? popup->ChestsButton->Object() : *system->ChestTarget;
    const int count = product.ChestsCount();
    if (popup) popup->AwaitChests(count);
    const auto arrive = [left = std::make_shared<int>(count), fingers = ui::BlockInputDuringAnimation(),
                         popup, quality] {
        ui::AudioController::PlayUISfx(ui::AudioKeys::UISfx::CollectChestStop);
        if (popup) popup->ChestArrived();
        if (--*left == 0) ui::ShowWorkbench(quality);
    };
    system->Play({.From = place,
                  .To = others.World().Position,
                  .Picture = product.Look().Picture,
                  .Count = count,
                  .Duration = 0.5f,
                  .Sound = ui::AudioKeys::UISfx::CollectChestStart,
                  .Arrived = arrive});
}

/// The gold that the player gets from a store purchase or a video, for the advertisement of gold multipliers. Empty for
/// other products.
static std::optional<ReceivedGold> ReceivedGoldOf(const ShopProduct& product) {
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
    if (!ui::PopupManager::Instance()) return;  // another scene is loading: nothing can be shown
    if (const auto chest = product.Chest()) return ShowBoughtChests(product, *chest, place);
    const PlayerReward gain = product.Gain();
    // An open popup would hide the new soldier's arrival.
    if (gain.SoldierClass) ui::PopupManager::HideActivePopups();
    ui::RewardCollectVisualizationSettings from;
    for (const PlayerRewardComponent component : GetComponents(gain))
        from.push_back({.RewardComponent = component, .FxStartPosition = place});
    ui::VisualizeCollect(gain, from);
    if (const auto gold = ReceivedGoldOf(product)) TheShop().GoldIncome.Add(*gold);
}

void BuyFrom(const SceneObject& card, const std::shared_ptr<ShopProduct>& product,
             std::function<void()> onAcquired) {
    Buy(product, [product, onAcquired = std::move(onAcquired), place = card.World().Position] {
        if (onAcquired) onAcquired();
        ShowBought(*product, place);
    });
}

}  // namespace kestrova::shop

namespace kestrova::ui {

using shop::TheShop;

bool CanAcquireAny(ShopProductType section) {
    return GameContext::Find<shop::Shop>() &&
           std::ranges::any_of(TheShop().GetShopProducts(section),
                               [](const auto& each) { return each->CanAcquire(); });
}

void BuyImprovement(RoomImprovementName improvement, std::function<void()> onBought) {
    for (const auto& each : TheShop().GetShopProducts(ShopProductType::Upgrade)) {
        const auto* const product = dynamic_cast<const shop::RoomImprovementProduct*>(each.get());
        if (!product || product->ImprovementName != improvement) continue;
        const bool isForAnnex = improvement == RoomImprovementName::Arsenal && product->IsFullyUpgraded() &&
                                model::ThePlayer().Army.Arsenal.CanGrow();
        return shop::Buy(isForAnnex ? std::make_shared<shop::UnlockArsenalExtraSlotsProduct>() : each,
                         onBought, ui::ShowPriceConfirmationDialog);
    }
}

std::optional<RookieOffer> GetRookieOffer(SoldierClass soldierClass) {
    const auto product =
        GameContext::Find<shop::Shop>() ? TheShop().GetRookieAcquiringProduct(soldierClass) : nullptr;
    if (!product) return {};
    return RookieOffer{product->Price(), GameConfigProvider().GetLegendarySoldierDiscount(product->Id)};
}

void BuyRookie(SoldierClass soldierClass, int rookieIndex, std::function<void()> onBought) {
    const auto product = TheShop().GetRookieAcquiringProduct(soldierClass);
    if (!product) return;
    InAppPurchaseRookieContext context;
    context.RookieIndex = rookieIndex;
    product->Context = New(context);
    shop::AcquireThen(*product, std::move(onBought));
}

bool CanRestorePurchases() {
    return GameContext::Find<shop::Shop>() && TheShop().Purchases.ArePurchasesSupported() &&
           Platform::Get().Kind != PlatformKind::Android;
}

void RestorePurchases() {
    TheShop().Purchases.Restore([waiting = BlockInput()](bool isRestored) mutable {
        waiting.reset();
        const auto text = [](const char* key) { return Loc::GetTranslation("PopupConfirm", key); };
        ShowMessage(text("RestorePurchasesTitle"),
                    text(isRestored ? "RestorePurchasesSuccessText" : "RestorePurchasesFailureText"),
                    "PurchasesSign");
    });
}

}  // namespace kestrova::ui
