#include "shop/store/purchase_manager.h"

#include "analytics/analytic_events.h"
#include "configuration/document/shop_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "model/game.h"
#include "platform/platform.h"
#include "shop/products/product_pictures.h"
#include "ui/show/dialogs.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

using platform::PurchaseProblem, platform::StoreProblem, platform::StoreTransaction;

static void Log(const std::string& message) { Logger::Log(message, DebugGroup::PURCHASE); }
static void Warn(const std::string& message) { Logger::LogWarning(message, DebugGroup::PURCHASE); }
static void LogError(const std::string& message) { Logger::LogError(message, DebugGroup::PURCHASE); }

/// Tells the player why his purchase hasn't arrived. `trouble` is the beginning of the text keys.
static void ShowPaymentMessage(const std::string& trouble, const std::string& picture) {
    ui::ShowMessage(ui::Loc::GetTranslation("PopupConfirm", trouble + "Title"),
                    ui::Loc::GetTranslation("PopupConfirm", trouble + "Text"), picture);
}
static void ExplainDelay() { ShowPaymentMessage("PaymentPending", "PaymentDoubtedSign"); }
static void ExplainDoubt() { ShowPaymentMessage("PaymentDoubted", "PaymentDoubtedSign"); }

/// Replaces currency signs that the game's fonts lack with letters.
static std::string ReplaceCurrencySigns(std::string text) {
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
      FormatedPrice(ReplaceCurrencySigns(ToText(product.Price) + " " + product.Currency)),
      CurrencySymbol(ReplaceCurrencySigns(product.Currency)) {}

PurchaseManager::PurchaseManager(PurchaseDelivery& delivery, model::AuthorizationEvents& authorization)
    : delivery_(delivery) {
    platform::IStore* const store = Platform::Get().Store.get();
    areInitialized_ = !store;
    if (!store) return;  // there is no store in tests and on some platforms
    links_ = store->Initialized.Connect(this, &PurchaseManager::Store_Initialized);
    links_ += store->NotInitialized.Connect(this, &PurchaseManager::Store_NotInitialized);
    links_ += store->Charged.Connect(this, &PurchaseManager::Store_Charged);
    links_ += store->Refused.Connect(this, &PurchaseManager::Store_Refused);
    links_ += store->Deferred.Connect(this, &PurchaseManager::Store_Deferred);
    links_ += store->Restored.Connect(this, &PurchaseManager::Store_Restored);
    links_ += delivery.Ended.Connect(this, &PurchaseManager::Delivery_Ended);
    links_ += authorization.LoginSucceeded.Connect(this, &PurchaseManager::Authorization_LoggedIn);
    links_ += authorization.RegistrationSucceeded.Connect(this, &PurchaseManager::Authorization_LoggedIn);
    Initialize();
}

void PurchaseManager::Initialize() {
    using enum configuration::InAppPurchaseType;
    AnalyticLogger::LogGameInitializationStep("purchase_manager_init_started");
    std::vector<platform::StoreOrder> orders;
    std::string ids;
    for (const configuration::InAppPurchase& each : GameConfigProvider().GetPurchases()) {
        if (each.Type != Consumable && each.Type != NonConsumable)
            LogError(Format("Unrecognized type of in app purchase. Type: {0}", each.Type));
        orders.push_back({.ProductId = each.ProductId,
                          .IsConsumable = each.Type != NonConsumable,
                          .Price = each.PriceUSD,
                          .Title = GetPurchaseName(each.ProductId)});
        ids += each.ProductId + "\n";
    }
    Log("Initializing unified purchase manager with IDs:\n " + ids);
    isAsking_ = true;
    isAskedAgain_ = false;
    Platform::Get().Store->Initialize(orders);
}

/// Asks the store again if it has failed, for example because the game was started without a network.
void PurchaseManager::Authorization_LoggedIn() {
    if (isAsking_) isAskedAgain_ = true;
    else if (!ArePurchasesSupported()) Initialize();
}

void PurchaseManager::Store_Initialized() {
    isAsking_ = false;
    products_.clear();
    for (const platform::StoreProduct& product : Platform::Get().Store->Products()) {
        if (!product.IsForSale) continue;
        const auto& [id, title, description, price, currency] = products_.emplace_back(product);
        const std::string text = Format(
            "Id: {0}; Title: {1}; Price: {2}; Currency Symbol: {3}; Description: {4}; PriceCurrecyCode: {5}",
            id, title, price, currency, description, product.Currency);
        const bool isWhole = !id.empty() && !title.empty() && !description.empty() && !currency.empty();
        if (isWhole) Log(text);
        else Warn("BAD PURCHASE " + text);
    }
    areInitialized_ = true;
    Log(Format("Updating products list. Number of products {0}", products_.size()));
    Log("Shop. Purchases are loaded successfully.");
    AnalyticLogger::LogGameInitializationStep("purchase_manager_purchases_load_success");
    Initialized.Raise();
}

void PurchaseManager::Store_NotInitialized(StoreProblem problem) {
    isAsking_ = false;
    if (isAskedAgain_) Initialize();  // the player has logged in since the last attempt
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
    if (IsBuying()) {
        Warn("Don't send purchase request to Apple's server because another purchase is in progress now.");
        return false;
    }
    if (!ArePurchasesSupported()) {
        LogError(Format("BuyProduct with id {0} FAIL. Not initialized.", productId));
        return false;
    }
    boughtProduct_ = productId;
    ++attempt_;
    context_ = std::move(context);
    Log(Format("Purchasing product asychronously: '{0}'", productId));
    Platform::Get().Store->Buy(productId);
    return true;
}

void PurchaseManager::Store_Refused(const std::string& productId, PurchaseProblem problem) {
    if (problem == PurchaseProblem::UserCancelled) {
        const std::string text = Format("Purchase has been CANCELED. Product Id {0}.", productId);
        Log(text);
        Warn(Format("Shop. Purchase has been CANCELED. Message: {0};", text));
    } else {
        Log(Format("Purchase has been FAILED. Product Id {0}. Reason: {1}", productId, problem));
        Warn(Format("Shop. Purchase has FAILED. Message: {0};", problem));
    }
    StopWaitingFor(productId);
    if (problem == PurchaseProblem::UserCancelled) return;
    if (auto* const game = GameContext::Find<model::IGame>()) game->RefreshState();
    switch (problem) {  // some problems mean that the player has already paid: he must not pay twice
        case PurchaseProblem::ExistingPurchasePending: return ExplainDelay();
        case PurchaseProblem::DuplicateTransaction:
        case PurchaseProblem::SignatureInvalid: return ExplainDoubt();
        default: ShowPaymentMessage("PaymentRefused", "PaymentRefusedSign");
    }
}

void PurchaseManager::Store_Deferred(const std::string& productId) {
    Log(Format("Shop. The payment waits for somebody else. Product Id {0}.", productId));
    StopWaitingFor(productId);
    ExplainDelay();
}

void PurchaseManager::Store_Charged(const StoreTransaction& transaction) {
    // The store reports transactions from earlier runs before the player can buy anything. So the first new transaction
    // of the product that he is buying belongs to this purchase.
    const bool isAwaited = transaction.ProductId == boughtProduct_ && !isCharged_;
    if (delivery_.HandleIfKnown(transaction, isAwaited || onRestored_)) {
        // If the player buys a product again, some stores only report the old transaction. A new transaction may still
        // follow, since payments take time. If none has come after a minute, the purchase ends.
        constexpr double patience = 60;  // seconds
        later_.Call(patience, [this, productId = transaction.ProductId, attempt = attempt_] {
            if (attempt == attempt_ && StopWaitingFor(productId)) ExplainDoubt();
        });
        return;
    }
    Log(Format("ProcessPurchase. Product ID: {0}; Transaction ID: {1}", transaction.ProductId,
               transaction.Id));
    isCharged_ |= isAwaited;
    const TransactionType type = isAwaited     ? TransactionType::NewAcquire
                                 : onRestored_ ? TransactionType::Restore
                                               : TransactionType::Confirm;
    const auto log = [type](const char* who) {
        Log(Format("{0} Transactions queue has been increased. TransactionType: {1}", who, type));
    };
    log("Shop.Confirm pending transaction.");
    if (IsBuying()) log("Shop. New acquire.");
    if (onRestored_) log("Shop. Restore.");
    delivery_.Add({transaction, type, isAwaited ? context_ : nullptr});
}

void PurchaseManager::Delivery_Ended(const ChargedPurchase& purchase, DeliveryResult result) {
    if (purchase.Type != TransactionType::NewAcquire) return;
    FinishBuying(result == DeliveryResult::Delivered);
    if (result == DeliveryResult::Untold || result == DeliveryResult::Told)
        ShowPaymentMessage("PaymentKnown", "PurchasesSign");
    if (result == DeliveryResult::Doubted) ExplainDoubt();
}

/// Ends the purchase of this product, unless the store has charged it. False if there was nothing to end.
bool PurchaseManager::StopWaitingFor(const std::string& productId) {
    if (productId != boughtProduct_ || isCharged_) return false;
    FinishBuying(false);
    return true;
}

void PurchaseManager::FinishBuying(bool isDelivered) {
    const std::string productId = std::exchange(boughtProduct_, {});
    isCharged_ = false;
    context_ = nullptr;
    if (isDelivered) Log("Shop. Last purchase has SUCCEEDED.");
    PurchaseFinished.Raise(productId, isDelivered);
}

void PurchaseManager::Restore(std::function<void(bool)> onEnded) {
    if (!ArePurchasesSupported()) LogError("RestorePurchases FAIL. Not initialized.");
    if (!ArePurchasesSupported() || onRestored_) return onEnded(false);
    Log("RestorePurchases started ...");
    onRestored_ = std::move(onEnded);
    Platform::Get().Store->Restore();
}

void PurchaseManager::Store_Restored(bool isRestored) {
    if (const auto onRestored = std::exchange(onRestored_, {})) onRestored(isRestored);
    Log(Format("RestorePurchases result: {0}.", isRestored));
}

}  // namespace kestrova::shop
