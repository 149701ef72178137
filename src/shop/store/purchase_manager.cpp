#include "shop/store/purchase_manager.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/json/json.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/game.h"
#include "model/player/player.h"
#include "networking/components/shop_component.h"
#include "platform/platform.h"
#include "shop/products/product_pictures.h"
#include "ui/show/dialogs.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using platform::PurchaseProblem, platform::StoreProblem, platform::StoreTransaction;

static void Log(const std::string& message) { Logger::Log(message, DebugGroup::PURCHASE); }
static void Warn(const std::string& message) { Logger::LogWarning(message, DebugGroup::PURCHASE); }

/// The player waits for something that does not come. `trouble` begins the names of the texts.
static void Explain(const std::string& trouble, const std::string& picture) {
    ui::ShowMessage(ui::Loc::GetTranslation("PopupConfirm", trouble + "Title"),
                    ui::Loc::GetTranslation("PopupConfirm", trouble + "Text"), picture);
}
static void ExplainDelay() { Explain("PaymentPending", "PaymentDoubtedSign"); }
static void RefreshState() {
    if (auto* const game = GameContext::Find<model::IGame>()) game->RefreshState();
}

/// Signs that the game's fonts lack.
static std::string SpellOut(std::string text) {
    constexpr std::pair<std::string_view, std::string_view> signs[] = {
        {"\u20B4", "UAH"}, {"\u20B8", "KZT"}, {"\u20BD", "RUB"}};
    for (const auto& [sign, letters] : signs)
        for (std::size_t at = text.find(sign); at != std::string::npos; at = text.find(sign, at))
            text.replace(at, sign.size(), letters);
    return text;
}

static std::string TitleOf(const std::string& text) {
    const std::size_t start = text.find_first_not_of('(');
    return start == std::string::npos ? "" : text.substr(start, text.find('(', start) - start);
}

PurchaseRepresentationData::PurchaseRepresentationData(const platform::StoreProduct& product)
    : Id(product.Id),
      Title(TitleOf(product.Title)),
      Description(product.Description),
      FormatedPrice(SpellOut(ToText(product.Price) + " " + product.Currency)),
      CurrencySymbol(SpellOut(product.Currency)) {}

std::string GetReceiptData(const StoreTransaction& transaction) {
    std::string receipt = transaction.Receipt;
    const std::size_t bracket = receipt.find('{');
    receipt.insert(bracket == std::string::npos ? 0 : bracket + 1,
                   "\"ProductId\" : " + ToJson(transaction.ProductId) + ",");
    return receipt;
}

PurchaseManager::PurchaseManager(model::Player& player, networking::ShopComponent& component)
    : player_(player), component_(component) {
    platform::IStore* const store = Platform::Get().Store.get();
    areInitialized_ = !store;
    if (!store) return;  // a test, or a machine without
    store_ = store->Initialized.Connect(this, &PurchaseManager::Store_Initialized);
    store_ += store->NotInitialized.Connect(this, &PurchaseManager::Store_NotInitialized);
    store_ += store->Charged.Connect(this, &PurchaseManager::Store_Charged);
    store_ += store->Refused.Connect(this, &PurchaseManager::Store_Refused);
    store_ += store->Deferred.Connect(this, &PurchaseManager::Store_Deferred);
    store_ += store->Restored.Connect([this](bool isRestored) {
        if (const auto onRestored = std::exchange(onRestored_, {})) onRestored(isRestored);
    });
    login_ = player.Authorization.LoginSucceeded.Connect([this] {
        // Each refusal leads to a login: the player would not get into his game any more.
        constexpr int most = 3;
        if (!isConfirming_) ConfirmPendingPurchases();
        else if (confirmation_) return;        // it has waited for this login
        else if (++loginsMeanwhile_ > most) {  // the store brings it again at the next start
            const bool isAwaited = IsFirstAwaited();
            FinishFirst(false);
            if (isAwaited) Explain("PaymentDoubted", "PaymentDoubtedSign");
        } else {  // it is gone with the session
            Log("Send purchase confirmation request after re-login.");
            SendConfirmation();
        }
    });
    login_ += player.Authorization.RegistrationSucceeded.Connect([this] { ConfirmPendingPurchases(); });
    Initialize();
}

void PurchaseManager::Initialize() {
    AnalyticLogger::LogGameInitializationStep("purchase_manager_init_started");
    std::vector<platform::StoreOrder> orders;
    for (const configuration::InAppPurchase& each : GameConfigProvider().GetPurchases())
        orders.push_back({.ProductId = each.ProductId,
                          .IsConsumable = each.Type != configuration::InAppPurchaseType::NonConsumable,
                          .Price = each.PriceUSD,
                          .Title = GetPurchaseName(each.ProductId)});
    Platform::Get().Store->Initialize(orders);
}

void PurchaseManager::Store_Initialized() {
    products_.clear();
    for (const platform::StoreProduct& product : Platform::Get().Store->Products())
        if (product.IsForSale) products_.emplace_back(product);
    areInitialized_ = true;
    Log(Format("Updating products list. Number of products {0}", products_.size()));
    Log("Shop. Purchases are loaded successfully.");
    AnalyticLogger::LogGameInitializationStep("purchase_manager_purchases_load_success");
    Initialized.Raise();
}

void PurchaseManager::Store_NotInitialized(StoreProblem problem) {
    if (problem == StoreProblem::UnknownApplication) return;
    areInitialized_ = true;
    if (problem == StoreProblem::Unavailable) Log("Shop. Billing is not supported.");
    else {
        Log("Shop. Purchases load failed.");
        AnalyticLogger::LogGameInitializationStep("purchase_manager_purchases_load_fail",
                                                  "No products available");
    }
    Initialized.Raise();
}

bool PurchaseManager::Buy(const std::string& productId, Ref<IInAppPurchaseContext> context) {
    Log(Format("Make purchase attempt. Id: {0}", productId));
    if (IsBuying() || !ArePurchasesSupported()) {
        Warn(
            IsBuying()
                ? "Don't send purchase request to Apple's server because another purchase is in progress now."
                : Format("BuyProduct with id {0} FAIL. Not initialized.", productId));
        return false;
    }
    boughtProduct_ = productId;
    context_ = std::move(context);
    Platform::Get().Store->Buy(productId);
    return true;
}

void PurchaseManager::Store_Refused(const std::string& productId, PurchaseProblem problem) {
    if (problem == PurchaseProblem::UserCancelled)
        Warn(Format("Shop. Purchase has been CANCELED. Message: Purchase has been CANCELED. Product Id {0}.;",
                    productId));
    else
        Warn(Format(
            "Shop. Purchase has FAILED. Message: Purchase has been FAILED. Product Id {0}. Reason: {1};",
            productId, problem));
    if (productId == boughtProduct_ && boughtTransaction_.empty()) FinishBuying(false);
    if (problem == PurchaseProblem::UserCancelled) return;
    RefreshState();
    if (problem == PurchaseProblem::ExistingPurchasePending) ExplainDelay();  // he would pay twice
    else Explain("PaymentRefused", "PaymentRefusedSign");
}

void PurchaseManager::Store_Deferred(const std::string& productId) {
    Log(Format("Shop. The payment waits for somebody else. Product Id {0}.", productId));
    if (productId == boughtProduct_ && boughtTransaction_.empty()) FinishBuying(false);
    ExplainDelay();
}

void PurchaseManager::Store_Charged(const StoreTransaction& transaction) {
    if (std::ranges::any_of(charged_, [&](const auto& each) { return each.Id == transaction.Id; })) return;
    Log(Format("ProcessPurchase. Product ID: {0}; Transaction ID: {1}", transaction.ProductId,
               transaction.Id));
    if (transaction.ProductId == boughtProduct_ && boughtTransaction_.empty())
        boughtTransaction_ = transaction.Id;  // what an earlier run has left came before he could buy
    charged_.push_back(transaction);
    ConfirmPendingPurchases();
}

void PurchaseManager::ConfirmPendingPurchases() {
    if (isConfirming_ || charged_.empty() || !player_.IsLoggedIn()) return;
    Log("Shop. Finish pending purchases.");
    isConfirming_ = true;
    loginsMeanwhile_ = 0;
    veterans_.clear();
    for (const auto& soldier : player_.Army.Soldiers()) veterans_.insert(soldier->Id());
    SendConfirmation();
}

void PurchaseManager::SendConfirmation() {
    const StoreTransaction& transaction = charged_.front();
    Log(Format("Send confirmation request to validate transaction with id: {0}", transaction.Id));
    const auto request =
        component_.ConfirmInAppPurchase(GetReceiptData(transaction), IsFirstAwaited() ? context_ : nullptr);
    confirmation_ = model::Pending(request->Succeeded);
    answers_ = request->Succeeded.Connect([this](const model::PurchaseConfirmedEventArgs& purchase) {
        Log(Format(
            "Confirmation of transaction has succeeded. new balance = ({0}, {1}), skill points = {2}. ",
            purchase.Money.Real, purchase.Money.Virtual, purchase.SkillPoints));
        // It is delivered, also if the game cannot show it: then the next login brings it.
        const bool isShown = RunGuarded([&] { Apply(purchase); }, [] { return "A delivered purchase"; });
        Platform::Get().Store->Confirm(charged_.front());
        if (!IsFirstAwaited()) NoteArrival();
        FinishFirst(true);
        if (!isShown) RefreshState();
    });
    answers_ += request->PaymentTransactionExistsError.Connect([this] {
        Warn("Confirmation of transaction has failed. Payment transaction exist.");
        const bool isAwaited = IsFirstAwaited();
        Platform::Get().Store->Confirm(charged_.front());  // it was delivered then
        const bool isUnseen = loginsMeanwhile_ > 0;  // one that has overtaken the receipt knew nothing of it
        if (!isAwaited) NoteArrival();
        FinishFirst(false);
        if (isUnseen) RefreshState();
        if (isAwaited) Explain("PaymentKnown", "PurchasesSign");
    });
    answers_ += request->InvalidPaymentReceiptError.Connect([this] {  // the store will bring it again
        Warn("Confirmation of transaction has failed. Invalid payment receipt.");
        const bool isAwaited = IsFirstAwaited();
        FinishFirst(false);
        RefreshState();
        if (isAwaited) Explain("PaymentDoubted", "PaymentDoubtedSign");
    });
    if (!request->Send()) RefreshState();  // too much waits before it: the next login sends it first
}

void PurchaseManager::Apply(const model::PurchaseConfirmedEventArgs& purchase) {
    player_.Resources.SetResources(purchase);
    player_.SetInAppStats(purchase);
    player_.RevenueMultiplier.UpdateData(purchase.GoldMultiplier);
    player_.Inventory.UpdateData(purchase.InventoryData);
    player_.SupplyPacks.UpdateData(purchase.SupplyPackProgress);
    player_.Inbox.SetInboxMessagesCount(purchase.InboxNotifications, purchase.SocialInboxNotifications);
    player_.Army.UpdateArmyAndArsenalData(purchase.Army, false);
}

static void LogRevenue(const StoreTransaction& transaction, const std::string& title) {
    const std::vector<platform::StoreProduct>& all = Platform::Get().Store->Products();
    const auto product = std::ranges::find(all, transaction.ProductId, &platform::StoreProduct::Id);
    const configuration::InAppPurchase& purchase = GameConfigProvider().GetPurchase(transaction.ProductId);
    const bool isListed = product != all.end();
    AnalyticLogger::LogInAppPurchase({.ProductName = title,
                                      .ProductType = EnumName(purchase.ContentType),
                                      .StoreId = transaction.ProductId,
                                      .TransactionId = transaction.Id,
                                      .Receipt = transaction.Receipt,
                                      .Currency = isListed ? product->Currency : "",
                                      .LocalPrice = isListed ? product->Price.ToDouble() : 0,
                                      .PriceUSD = purchase.PriceUSD.ToDouble()});
}

static void LogPurchase(const std::string& productId, const std::string& title) {
    using namespace AnalyticLogger;
    const configuration::InAppPurchase& purchase = GameConfigProvider().GetPurchase(productId);
    LogProductPurchase(EnumName(purchase.ContentType), title, 0, 0, 0);
    if (purchase.ContentType != configuration::InAppPurchaseContentType::Gold) return;
    const std::string name = productId.substr(productId.rfind('.') + 1);
    LogHardCurrency(GetCurrencyItemIdByGoldPurchaseName(name), purchase.GoldContent,
                    CurrencySourceCategory::InApp, Screen::ShopResources);
    LogCoinsIncome(CoinsIncomeType::InApp, purchase.GoldContent);
}

void PurchaseManager::FinishFirst(bool isDelivered) {
    const StoreTransaction transaction = charged_.front();
    const std::string& productId = transaction.ProductId;
    charged_.pop_front();
    isConfirming_ = false;
    if (transaction.Id == boughtTransaction_) FinishBuying(isDelivered);
    if (isDelivered && GameConfigProvider().IsPurchaseExists(productId)) {  // it may be sold no longer
        const auto listed = std::ranges::find(products_, productId, &PurchaseRepresentationData::Id);
        const std::string title = listed == products_.end() ? "" : listed->Title;
        LogRevenue(transaction, title);
        LogPurchase(productId, title);
    }
    ConfirmPendingPurchases();
}

void PurchaseManager::FinishBuying(bool isDelivered) {
    const std::string productId = std::exchange(boughtProduct_, {});
    boughtTransaction_.clear();
    context_ = nullptr;
    if (isDelivered) Log("Shop. Last purchase has SUCCEEDED.");
    PurchaseFinished.Raise(productId, isDelivered);
}

std::shared_ptr<model::Soldier> PurchaseManager::Newcomer() const {
    const auto newcomers = player_.Army.GetSoldiers(
        [this](const model::Soldier& soldier) { return !veterans_.contains(soldier.Id()); });
    return newcomers.empty() ? nullptr : newcomers.front();
}

void PurchaseManager::NoteArrival() {
    arrivals_.push_back({charged_.front().ProductId});
    if (const auto soldier = Newcomer()) arrivals_.back().SoldierId = soldier->Id();
}

bool PurchaseManager::TellArrivals() {
    if (arrivals_.empty()) return false;
    std::vector<std::string> names;
    std::optional<int> newcomer;
    for (const Arrival& each : std::exchange(arrivals_, {})) {
        names.push_back(GetPurchaseName(each.ProductId));
        if (each.SoldierId) newcomer = each.SoldierId;
    }
    ui::ShowMessage(ui::Loc::GetTranslation("PopupConfirm", "PaymentArrivedTitle"),
                    ui::Loc::GetFormattedTranslation("PopupConfirm", "PaymentArrivedText", Join(names, ", ")),
                    "PurchasesSign", [newcomer] {
                        model::Army& army = model::ThePlayer().Army;
                        if (const auto soldier = newcomer ? army.GetSoldier(*newcomer) : nullptr)
                            army.GreetNewSoldier(*soldier);
                    });
    return true;
}

void PurchaseManager::Restore(std::function<void(bool)> onEnded) {
    if (!ArePurchasesSupported() || onRestored_) return onEnded(false);
    Log("RestorePurchases started ...");
    onRestored_ = std::move(onEnded);
    Platform::Get().Store->Restore();
}

}  // namespace kestrova::shop
