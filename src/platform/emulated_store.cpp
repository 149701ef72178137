#include "foundation/device_clock.h"
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"
#include "foundation/logger.h"
#include "platform/emulated.h"
#include "platform/delayed_calls.h"

#include <set>

namespace kestrova::platform {

/// A purchase, as in its receipt and in the file of unconfirmed purchases.
struct EmulatedPurchase {
    RECORD(EmulatedPurchase)
    FIELD(std::string, Store, "Emulated")
    FIELD(std::string, TransactionID)
    FIELD(std::string, Payload)  // the product's id
};
REGISTER_RECORD_IN(RecordSpaceName("Kestrova.Platform", "Kestrova"), EmulatedPurchase)

namespace {

constexpr const char* fileName = "EmulatedStore.json";
constexpr double listSeconds = 2, answerSeconds = 0.5;

void Log(const char* line) { Logger::Log(line, DebugGroup::PURCHASE); }

class EmulatedStore : public IStore {
public:
    EmulatedStore(const Files& files, double paymentSeconds)
        : files_(files), paymentSeconds_(paymentSeconds) {
        RunGuarded(
            [this] {
                if (const auto text = files_.Read(fileName))
                    unconfirmed_ = FromJson<std::vector<EmulatedPurchase>>(*text);
            },
            [] { return "Emulated store"; });
    }

    void Initialize(const std::vector<StoreOrder>& orders) override {
        Log("Emulating loading purchase list.");
        products_.clear();
        for (const StoreOrder& order : orders)
            products_.push_back({.Id = order.ProductId,
                                 .StoreId = order.ProductId,
                                 .Title = order.Title,
                                 .Description = order.Title,
                                 .Price = order.Price,
                                 .Currency = "USD"});
        later_.Call(listSeconds, [this] {
            if (products_.empty()) return NotInitialized.Raise(StoreProblem::NoProducts);
            Log("Emulating OnPurchasesListIsLoaded.");
            Initialized.Raise();
            DeliverUnconfirmed();
        });
    }

    const std::vector<StoreProduct>& Products() const override {
        Log("Emulating getting purchase data.");
        return products_;
    }

    void Buy(const std::string& productId) override {
        Log("Emulating making purchase.");
        later_.Call(answerSeconds, [this, productId] {
            if (underWay_.contains(productId))
                return Refused.Raise(productId, PurchaseProblem::ExistingPurchasePending);
            const EmulatedPurchase purchase{.TransactionID = "emulated-" + std::to_string(UtcNow().Ticks),
                                            .Payload = productId};
            unconfirmed_.push_back(purchase);
            Save();
            Log("Emulating OnTransactionStarted.");
            if (paymentSeconds_ <= 0) return Charged.Raise(TransactionOf(purchase));
            underWay_.insert(productId);
            later_.Call(paymentSeconds_, [this, purchase] {
                underWay_.erase(purchase.Payload);
                Charged.Raise(TransactionOf(purchase));
            });
            Deferred.Raise(productId);
        });
    }

    void Confirm(const StoreTransaction& transaction) override {
        Log("Emulating finishing current transaction.");
        std::erase_if(unconfirmed_,
                      [&](const EmulatedPurchase& each) { return each.TransactionID == transaction.Id; });
        Save();
        Log("Emulating OnPurchaseSucceded.");
    }

    void Restore() override {
        later_.Call(answerSeconds, [this] {
            DeliverUnconfirmed();
            Restored.Raise(true);
        });
    }

private:
    static StoreTransaction TransactionOf(const EmulatedPurchase& purchase) {
        return {.ProductId = purchase.Payload, .Id = purchase.TransactionID, .Receipt = ToJson(purchase)};
    }
    void DeliverUnconfirmed() {
        const auto waiting = unconfirmed_;  // a copy: the game may call Confirm in its handler
        for (const EmulatedPurchase& each : waiting)
            if (!underWay_.contains(each.Payload)) Charged.Raise(TransactionOf(each));
    }
    void Save() const {
        RunGuarded([this] { files_.Write(fileName, ToJson(unconfirmed_)); }, [] { return "Emulated store"; });
    }

    const Files& files_;
    const double paymentSeconds_;
    std::set<std::string> underWay_;  // ids of products with a pending payment
    std::vector<StoreProduct> products_;
    std::vector<EmulatedPurchase> unconfirmed_;
    DelayedCalls later_;
};

}  // namespace

std::unique_ptr<IStore> MakeEmulatedStore(const Files& files, double paymentSeconds) {
    return std::make_unique<EmulatedStore>(files, paymentSeconds);
}

}  // namespace kestrova::platform
