#include "shop/screens/popup_shop.h"

#include "analytics/analytic_events.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "model/player/player.h"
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
#include "ui/show/progress.h"
#include "ui/text/loc.h"
#include "ui/text/time_format.h"

namespace kestrova::shop {

REGISTER_COMPONENT(PopupShop)

void PopupShop::Created() {
    Popup::Created();
    Listen(ChestsButton->Click, [] { ui::ShowWorkbench(); });
    for (const Handle<ShopTab>& tab : Tabs)
        Listen(tab->Object().Get<Button>()->Click, [this, tab] { Tab_Clicked(*tab); });
    CallEvery(1, [this] {  // prices and countdowns change with time
        if (whileShown_) Refresh();
    });
}

void PopupShop::Tab_Clicked(const ShopTab& tab) {
    if (tab.Section == section_) return;
    if (GetSectionAvailability(tab.Section) == ShopSectionAvailabilityState::Available)
        SwitchSection(tab.Section);
    else if (tab.Section != ShopProductType::Offer) return;
    else if (IsSpecialOfferAvailable()) ui::ShowOfferAdvertisement(OfferType::Special);
    else ui::ShowHint("NoOffersAvailable");
}

void PopupShop::Show() {
    if (ui::MenuScreensController::IsGoingBack()) {
        Enter(section_);
        return ShowCards();
    }
    Show(GetInitialProductsType());
}

/// All cards keep their places if the shop was closed for a few seconds only, e.g. to show what the player has bought.
void PopupShop::Show(ShopProductType section) {
    constexpr double longestVisit = 12;  // seconds
    if (!IsActive() && GameClock().RealNow - hiddenAt_ > longestVisit) Cards->ForgetPlaces();
    Enter(section);
    SwitchSection(section);
}

void PopupShop::Enter(ShopProductType section) {
    Popup::Show();
    if (section == ShopProductType::Resource) {
        const auto screen = ui::MenuScreensController::CurrentScreen();
        AnalyticLogger::LogBankOpen(screen ? screen->Object().Name : "NA");
    }
    auto& player = model::ThePlayer();
    whileShown_ = TheShop().ProductsListUpdated.Connect([this] { Products_Updated(); });
    whileShown_ += player.Resources.MoneyUpdated.Connect([this] { Refresh(); });
    whileShown_ += player.AdRewards.Updated.Connect([this] { Refresh(); });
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
    ScrollTo(product);
}

void PopupShop::Hide() {
    if (IsActive()) hiddenAt_ = GameClock().RealNow;
    Popup::Hide();
}

/// The shop scrolls to a free chest when the section opens, since packs for real money stand before it.
static bool IsFreeChest(const ShopProduct& product) {
    return dynamic_cast<const ChestProduct*>(&product) && product.Price().IsZero();
}

void PopupShop::SwitchSection(ShopProductType section) {
    section_ = section;
    aim_ = nullptr;
    ShowCards();
    Ui::Get().Arrange();  // computes the new cards' positions
    Strip->ResetPosition();
    DealCards(0);
    ScrollTo([](const ShopProduct& each) {
        return (IsFreeChest(each) && each.CanAcquire()) || each.IsNewArrival();
    });
    StartRoutine(MarkNewArrivalsSeen(section));
    const bool needsStore = section == ShopProductType::Resource || section == ShopProductType::Offer;
    if (needsStore && !TheShop().Purchases.ArePurchasesInitialized() &&
        !std::exchange(hasAwaitedStore_, true))
        StartRoutine(WaitForStore());
}

/// Hides the cards until the store has answered, but for 5 seconds at most. This is necessary only if the player opens
/// the shop soon after the start of the game.
Routine PopupShop::WaitForStore() {
    constexpr double longest = 5;  // seconds
    const ui::Waiting waiting = ui::BlockInput();
    Cards->Object().SetActive(false);  // the store's products would push the other cards aside
    const double end = GameClock().RealNow + longest;
    co_await Until(
        [end] { return TheShop().Purchases.ArePurchasesInitialized() || GameClock().RealNow > end; });
    Cards->Object().SetActive(true);
    Cards->ForgetPlaces();
    if (!whileShown_) co_return;
    const auto aim = aim_;
    SwitchSection(section_);
    if (aim) ScrollTo(*aim);
}

Routine PopupShop::MarkNewArrivalsSeen(ShopProductType section) {
    co_await Seconds(0.1);
    if (whileShown_) TheShop().ResetNewArrivals(section);
}

void PopupShop::ShowCards() {
    Cards->Show(section_, TheShop().GetShopProducts(section_));
    Light->SetActive(Cards->Count() < 3);
    MarkNextStep();
    ShowTabs();
    ShowFooter();
}

/// Highlights the first room improvement that the player can buy now.
void PopupShop::MarkNextStep() const {
    bool isFound = section_ != ShopProductType::Upgrade;
    for (const Handle<ProductCard>& card : Cards->Cards()) {
        const bool isNext = !isFound && card->Product()->CanAcquire();
        card->MarkAsNextStep(isNext);
        isFound |= isNext;
    }
}

void PopupShop::Products_Updated() {
    ShowCards();
    if (Cards->IsEmpty()) SwitchSection(GetInitialProductsType());
}

void PopupShop::Refresh() {
    for (const Handle<ProductCard>& card : Cards->Cards()) card->Refresh();
    MarkNextStep();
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
}

void PopupShop::ShowFooter() const {
    const auto& player = model::ThePlayer();
    const int chests = player.Inventory.GetItemsCount();
    ChestsButton->Object().SetActive(chests > 0 && section_ == ShopProductType::Chest);
    ChestsCount->Text = std::to_string(chests - chestsOnTheWay_);
    const model::VipSubscription& vip = player.VipSubscription();
    VipStatus->SetActive(vip.IsActive());
    VipTimer->Text = ui::Loc::GetFormattedTranslation(
        "PopupShop", "VipIsActive",
        ToFormattedString(vip.TimeRemaining(), ui::TimeSpanStringFormat::ShortCoupleTimeComponent));
}

void PopupShop::AwaitChests(int count) {
    chestsOnTheWay_ += count;
    ShowFooter();
}

/// The cards appear one after the other, from the card with the index `first` on.
void PopupShop::DealCards(int first) const {
    constexpr float pause = 0.03f;            // seconds
    if (!Cards->Object().IsActive()) return;  // hidden by WaitForStore
    float delay = pause * float(-first);
    for (const Handle<ProductCard>& card : Cards->Cards())
        card->FadeIn(std::max(std::exchange(delay, delay + pause), 0.f));
}

/// Scrolls to a card, which then stands at the left end if enough cards follow it. There is no animation, since the
/// cards have only just appeared.
void PopupShop::ScrollTo(const std::function<bool(const ShopProduct&)>& isWanted) {
    const auto cards = Cards->Cards();
    const auto wanted =
        std::ranges::find_if(cards, [&](const auto& card) { return isWanted(*card->Product()); });
    if (wanted == cards.end()) return;
    aim_ = (*wanted)->Product();
    ui::ScrollItemToOrigin(*Strip, (*wanted)->Object(), ScrollView::AtOnce);
    DealCards(int(wanted - cards.begin()));
}

void PopupShop::ScrollTo(const ShopProduct& product) {
    ScrollTo([&](const ShopProduct& each) { return each.Id == product.Id && each.Name() == product.Name(); });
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
/// Whether the shop is open. False while another scene is loading, when there is no PopupManager: a purchase may be
/// delivered then.
bool IsShopShown() { return PopupManager::Instance() && PopupManager::IsPopupActive<PopupShop>(); }

}  // namespace kestrova::ui
