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

/// What the game wants to sell.
struct StoreOrder {
    std::string ProductId;
    bool IsConsumable = true;
    Decimal Price;      // where the store has no list of its own
    std::string Title;  // likewise
};

/// How the store offers it.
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

/// The device's shop for real money. Whatever is bought ends with Charged, Refused or Deferred: the player waits for it. A
/// purchase that it has charged comes back after each Initialize until it hears Confirm.
class IStore {
public:
    virtual ~IStore() = default;
    /// Ends with Initialized or NotInitialized. It comes again whenever the game begins anew, also within a run.
    virtual void Initialize(const std::vector<StoreOrder>& orders) = 0;
    virtual const std::vector<StoreProduct>& Products() const = 0;
    virtual void Buy(const std::string& productId) = 0;
    /// It is over. Should this get lost, the store may say Charged again at any time, and is told so again.
    virtual void Confirm(const StoreTransaction& transaction) = 0;
    virtual void Restore() = 0;  // earlier purchases arrive again, then Restored

    Event<> Initialized;
    Event<StoreProblem> NotInitialized;
    Event<const StoreTransaction&> Charged;
    Event<const std::string&, PurchaseProblem> Refused;  // the product
    /// The payment waits for somebody else: a parent who agrees, or cash. Charged follows once it is through, perhaps days
    /// later. Until then the same product is refused with ExistingPurchasePending.
    Event<const std::string&> Deferred;
    Event<bool> Restored;
};

}  // namespace kestrova::platform
