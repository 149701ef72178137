#include "shop/screens/popup_shop.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "shop/buying.h"
#include "shop/products/advertisement_product.h"
#include "shop/products/chest_product.h"
#include "shop/products/resource_products.h"
#include "shop/screens/product_card.h"
#include "shop/shop.h"
#include "ui/lists/scrolling.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/hints.h"
#include "ui/show/offers.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupShop)

static Shop& TheShop() { return GameContext::Get<Shop>(); }

void PopupShop::Created() {
    Popup::Created();
    Listen(ChestsButton->Click, [] { ui::ShowWorkbench(); });
    for (const Handle<ShopTab>& tab : Tabs)
        Listen(tab->Object().Get<Button>()->Click, [this, tab] { Tab_Clicked(*tab); });
    CallEvery(1, [this] {  // prices and countdowns follow the clock
        if (shown_) Refresh();
    });
}

void PopupShop::Tab_Clicked(const ShopTab& tab) {
    AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
    if (GetSectionAvailability(tab.Section) == ShopSectionAvailabilityState::Available) Open(tab.Section);
    else if (tab.Section != ShopProductType::Offer) return;
    else if (IsSpecialOfferAvailable()) ui::ShowOfferAdvertisement(OfferType::Special);
    else ui::ShowHint("NoOffersAvailable");
}

void PopupShop::Show() {
    if (!GameContext::Find<Shop>()) return Popup::Show();  // a developer looks at it alone
    const ShopProducts fresh = TheShop().GetNewArrivals();
    const ShopProductType section = GetInitialProductsType();
    Show(section);
    ScrollTo([&](const ShopProduct& each) {
        return std::ranges::any_of(fresh, [&](const auto& product) { return product.get() == &each; });
    });
}

void PopupShop::Show(ShopProductType section) {
    Popup::Show();
    if (section == ShopProductType::Resource) {
        const auto screen = ui::MenuScreensController::CurrentScreen();
        AnalyticLogger::LogBankOpen(screen ? screen->Object().Name : "NA");
    }
    auto& player = GameContext::Get<model::Player>();
    shown_ = TheShop().ProductsListUpdated.Connect([this] { Products_Updated(); });
    shown_ += player.Resources.MoneyUpdated.Connect([this] { Refresh(); });
    shown_ += player.AdRewards.Updated.Connect([this] { Refresh(); });
    Open(section);
}

void PopupShop::Show(ResourceType resource) {
    Show(ShopProductType::Resource);
    ScrollTo([&](const ShopProduct& each) {
        if (resource == ResourceType::Gold)
            return TheShop().WasGoldPurchased() &&
                   dynamic_cast<const InAppPurchaseProduct*>(&each) != nullptr;
        const auto* const product = dynamic_cast<const PlayerResourceProduct*>(&each);
        return product && product->Resource() == resource;
    });
}

void PopupShop::Show(const ShopProduct& product) {
    Show(product.Type);
    ScrollTo([&](const ShopProduct& each) { return each.Id == product.Id && each.Name() == product.Name(); });
}

void PopupShop::Hide() {
    shown_.Disconnect();
    order_.clear();
    Popup::Hide();
}

void PopupShop::Open(ShopProductType section) {
    if (std::exchange(section_, section) != section) order_.clear();
    ShowCards();
    Ui::Get().Arrange();  // new cards have no place yet
    Strip->ResetPosition();
    float delay = 0;
    for (const Handle<ProductCard>& card : Cards->GetAllBelow<ProductCard>())
        card->ComeIn(std::exchange(delay, delay + 0.03f));
    StartRoutine(ForgetNewArrivals(section));
}

/// A moment later, so that the dots are seen.
Routine PopupShop::ForgetNewArrivals(ShopProductType section) {
    co_await Seconds(0.1);
    if (shown_) TheShop().ResetNewArrivals(section);
}

/// As they stood when the section was opened. A purchase may change what stands first, but nothing changes its place under
/// the finger: the next tap would buy something else.
ShopProducts PopupShop::Products() {
    ShopProducts products = TheShop().GetShopProducts(section_);
    const auto nameOf = [](const auto& product) { return product->Id + product->Name(); };
    std::ranges::stable_sort(products, {}, [&](const auto& product) {
        return std::ranges::find(order_, nameOf(product)) - order_.begin();
    });
    order_.clear();
    std::ranges::transform(products, std::back_inserter(order_), nameOf);
    return products;
}

void PopupShop::ShowCards() {
    FillRows<ProductCard>(
        *Cards, Card, Products(),
        [](ProductCard& card, const std::shared_ptr<ShopProduct>& product) { card.Show(product); },
        [&](ProductCard& card) {
            Listen(card.Tapped, [&card](const std::shared_ptr<ShopProduct>& tapped) {
                AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
                BuyFrom(card.Object(), tapped);
            });
            Listen(card.InfoTapped, &PopupShop::TurnOthersBack);
        });
    Light->SetActive(order_.size() < 3);
    Cards->Get<Layout>()->Reposition();
    ShowTabs();
    ShowFooter();
}

void PopupShop::TurnOthersBack(ProductCard& turned) {
    for (const Handle<ProductCard>& card : Cards->GetAllBelow<ProductCard>())
        if (card.Get() != &turned) card->HideInfo();
}

void PopupShop::Products_Updated() {
    const std::size_t count = TheShop().GetShopProducts(section_).size();
    if (count == 0) Open(GetInitialProductsType());
    else if (count != order_.size()) Open(section_);
    else ShowCards();
}

void PopupShop::Refresh() {
    for (const Handle<ProductCard>& card : Cards->GetAllBelow<ProductCard>()) card->Refresh();
    ShowTabs();
    ShowFooter();
}

void PopupShop::ShowTabs() const {
    const ShopProducts fresh = TheShop().GetNewArrivals();
    for (const Handle<ShopTab>& tab : Tabs) {
        const bool isSpecial = tab->Section == ShopProductType::Offer && IsSpecialOfferAvailable();
        tab->Show(isSpecial ? ShopSectionAvailabilityState::Available : GetSectionAvailability(tab->Section),
                  tab->Section == section_,
                  std::ranges::any_of(fresh, [&](const auto& each) { return each->Type == tab->Section; }));
    }
    Sections->Reposition();
}

void PopupShop::ShowFooter() const {
    const auto& player = GameContext::Get<model::Player>();
    const int chests = player.Inventory.GetItemsCount();
    ChestsButton->Object().SetActive(chests > 0 && section_ == ShopProductType::Chest);
    ChestsCount->Text = std::to_string(chests);
    const model::VipSubscription& vip = player.VipSubscription();
    VipStatus->SetActive(vip.IsActive());
    VipTimer->Text = ui::Loc::GetFormattedTranslation(
        "PopupShop", "VipIsActive",
        ToFormattedString(vip.TimeRemaining(), ui::TimeSpanStringFormat::ShortCoupleTimeComponent));
}

/// The card comes to the left end, as far as there are others to follow it.
void PopupShop::ScrollTo(const std::function<bool(const ShopProduct&)>& isWanted) {
    const auto cards = Cards->GetAllBelow<ProductCard>();
    const auto wanted =
        std::ranges::find_if(cards, [&](const auto& card) { return isWanted(*card->Product()); });
    if (wanted != cards.end()) ui::ScrollItemToOrigin(*Strip, (*wanted)->Object(), 10);
}

void ShowShop(const ShopProduct& product) {
    if (const auto popup = ui::PopupManager::GetPopup<PopupShop>()) popup->Show(product);
}

}  // namespace kestrova::shop

namespace kestrova::ui {

using shop::PopupShop;

void ShowShop() { ShowPopup<PopupShop>(); }
void ShowShop(ShopProductType section) {
    if (const auto popup = PopupManager::GetPopup<PopupShop>()) popup->Show(section);
}
void ShowShop(ResourceType resource) {
    if (const auto popup = PopupManager::GetPopup<PopupShop>()) popup->Show(resource);
}
bool IsShopShown() { return PopupManager::IsPopupActive<PopupShop>(); }

}  // namespace kestrova::ui
