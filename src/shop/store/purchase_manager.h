#pragma once

#include "platform/delayed_calls.h"
#include "shop/store/purchase_delivery.h"

namespace kestrova::shop {

/// A product as the device's store offers it, with texts for the player.
struct PurchaseRepresentationData {
    explicit PurchaseRepresentationData(const platform::StoreProduct& product);

    std::string Id;
    std::string Title;  // the store's title, without the part in brackets that some stores add
    std::string Description;
    std::string FormatedPrice;  // "4.99 USD"
    std::string CurrencySymbol;
};

/// The products of the device's store, and their purchase. PurchaseDelivery delivers what the store has charged.
class PurchaseManager {
public:
    PurchaseManager(PurchaseDelivery& delivery, model::AuthorizationEvents& authorization);

    Event<> Initialized;  // raised when the store has sent its products, or has failed
    /// The id of the product that the player was buying, and whether it was delivered.
    Event<const std::string&, bool> PurchaseFinished;

    bool ArePurchasesInitialized() const { return areInitialized_; }
    bool ArePurchasesSupported() const { return !products_.empty(); }
    const std::vector<PurchaseRepresentationData>& Products() const { return products_; }
    /// True from Buy until PurchaseFinished. The store's own window may be open meanwhile.
    bool IsBuying() const { return !boughtProduct_.empty(); }

    /// Starts a purchase, which ends with PurchaseFinished. False if another purchase is running or the store is not
    /// available; then PurchaseFinished isn't raised.
    [[nodiscard]] bool Buy(const std::string& productId, Ref<IInAppPurchaseContext> context);
    /// Restores purchases that the player has made with his store account on another device. `onEnded` gets false if
    /// that fails.
    void Restore(std::function<void(bool)> onEnded);

private:
    void Initialize();
    void Authorization_LoggedIn();
    void Store_Initialized();
    void Store_NotInitialized(platform::StoreProblem problem);
    void Store_Charged(const platform::StoreTransaction& transaction);
    void Store_Refused(const std::string& productId, platform::PurchaseProblem problem);
    void Store_Deferred(const std::string& productId);
    void Store_Restored(bool isRestored);
    void Delivery_Ended(const ChargedPurchase& purchase, DeliveryResult result);
    bool StopWaitingFor(const std::string& productId);
    void FinishBuying(bool isDelivered);

    PurchaseDelivery& delivery_;
    bool areInitialized_ = false;
    bool isAsking_ = false;      // whether the store has not answered the last Initialize yet
    bool isAskedAgain_ = false;  // whether to repeat Initialize if it fails
    std::vector<PurchaseRepresentationData> products_;
    int attempt_ = 0;  // number of purchases started so far
    std::string boughtProduct_;
    /// Whether the store has charged the current purchase of boughtProduct_. If so, further transactions of this
    /// product belong to earlier purchases.
    bool isCharged_ = false;
    /// Additional data for the server about the purchase of boughtProduct_.
    Ref<IInAppPurchaseContext> context_;
    std::function<void(bool)> onRestored_;
    platform::DelayedCalls later_;
    Connection links_;
};

}  // namespace kestrova::shop
