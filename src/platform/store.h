#pragma once

#include "foundation/decimal.h"
#include "foundation/enum.h"
#include "foundation/event.h"

#include <memory>
#include <string>
#include <vector>

namespace kestrova::platform {

ENUM(StoreProblem, UnknownApplication, NoProducts, Unavailable)
ENUM(PurchaseProblem, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid,
     UserCancelled, PaymentDeclined, DuplicateTransaction, Unknown)

/// A product that the game wants to sell.
struct StoreOrder {
    std::string ProductId;
    bool IsConsumable = true;
    Decimal Price;      // for stores without a price list
    std::string Title;  // for stores without a price list
};

/// A product as the store offers it.
struct StoreProduct {
    std::string Id;
    std::string StoreId;
    std::string Title;
    std::string Description;
    Decimal Price;
    std::string Currency;  // "EUR"
    bool IsForSale = true;
};

struct StoreTransaction {
    std::string ProductId;
    std::string Id;
    std::string Receipt;  // JSON: Store, TransactionID, Payload
};

/// The device's store for real money. Each Buy ends with Charged, Refused or Deferred. Charged is raised again after
/// each Initialize until the game calls Confirm.
class IStore {
public:
    virtual ~IStore() = default;
    /// Raises Initialized or NotInitialized at the end. The game calls it again at the next login after a failure, and
    /// when it restarts within a run.
    virtual void Initialize(const std::vector<StoreOrder>& orders) = 0;
    virtual const std::vector<StoreProduct>& Products() const = 0;
    virtual void Buy(const std::string& productId) = 0;
    /// Ends a purchase after its product was delivered. If the confirmation is lost, the store raises Charged again,
    /// and the game confirms again.
    virtual void Confirm(const StoreTransaction& transaction) = 0;
    virtual void Restore() = 0;  // raises Charged for earlier purchases, then Restored

    Event<> Initialized;
    Event<StoreProblem> NotInitialized;
    Event<const StoreTransaction&> Charged;
    Event<const std::string&, PurchaseProblem> Refused;  // with the product's id
    /// The payment is pending: a parent must agree, or the player pays in cash. Charged follows, perhaps days later.
    /// Until then another purchase of the product is refused with ExistingPurchasePending.
    Event<const std::string&> Deferred;
    Event<bool> Restored;
};

}  // namespace kestrova::platform
