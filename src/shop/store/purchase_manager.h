#pragma once

#include "platform/later.h"
#include "shop/store/purchase_delivery.h"

namespace kestrova::shop {

/// How the device's store offers a product.
struct PurchaseRepresentationData {
    explicit PurchaseRepresentationData(const platform::StoreProduct& product);

    std::string Id;
    std::string Title;  // without what some stores add in brackets
    std::string Description;
    std::string FormatedPrice;  // "4.99 USD"
    std::string CurrencySymbol;
};

/// What the device's store sells, and how the player buys it there. What he has paid for is then delivered.
class PurchaseManager {
public:
    explicit PurchaseManager(PurchaseDelivery& delivery);

    Event<> Initialized;  // the store has said what it sells, or that it cannot
    /// What the player has just bought, and whether he has it.
    Event<const std::string&, bool> PurchaseFinished;

    bool ArePurchasesInitialized() const { return areInitialized_; }
    bool ArePurchasesSupported() const { return !products_.empty(); }
    const std::vector<PurchaseRepresentationData>& Products() const { return products_; }
    /// While the store's own window may be open.
    bool IsBuying() const { return !boughtProduct_.empty(); }

    /// One at a time. False: nothing has been asked for, and nothing follows.
    [[nodiscard]] bool Buy(const std::string& productId, Ref<IInAppPurchaseContext> context);
    /// Has the store bring what the player bought with his account on another device. `onEnded` hears whether it has
    /// answered.
    void Restore(std::function<void(bool)> onEnded);

private:
    void Initialize();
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
    std::vector<PurchaseRepresentationData> products_;
    int attempt_ = 0;  // to buy something
    std::string boughtProduct_;
    bool isCharged_ = false;              // it; other transactions of the product are what was left before
    Ref<IInAppPurchaseContext> context_;  // of it
    std::function<void(bool)> onRestored_;
    platform::Later later_;
    Connection links_;
};

}  // namespace kestrova::shop
