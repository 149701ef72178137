#pragma once

#include "foundation/game/player_records.h"
#include "model/pending.h"
#include "records/shop_data.h"
#include "platform/store.h"

#include <deque>
#include <set>

namespace kestrova::model {
class Player;
class Soldier;
}  // namespace kestrova::model
namespace kestrova::networking {
class ShopComponent;
}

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

/// Buys for real money. The store charges, the game server delivers, and only then the purchase is over for the store.
/// What was interrupted comes again at the next start. One purchase after the other is confirmed, in the order in which
/// they were charged.
class PurchaseManager {
public:
    PurchaseManager(model::Player& player, networking::ShopComponent& component);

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
    /// Those that an earlier run has left, once the player is known.
    void ConfirmPendingPurchases();
    /// Has the store bring what the player bought with his account on another device. `onEnded` hears whether it has
    /// answered.
    void Restore(std::function<void(bool)> onEnded);

    /// Who has joined the army with the last delivery. None: nobody.
    std::shared_ptr<model::Soldier> Newcomer() const;
    /// Tells of all that has come since without being awaited: what was paid before the game ended, or took its time. False:
    /// nothing has.
    bool TellArrivals();

private:
    void Initialize();
    void Store_Initialized();
    void Store_NotInitialized(platform::StoreProblem problem);
    void Store_Charged(const platform::StoreTransaction& transaction);
    void Store_Refused(const std::string& productId, platform::PurchaseProblem problem);
    void Store_Deferred(const std::string& productId);
    void SendConfirmation();
    void Apply(const model::PurchaseConfirmedEventArgs& purchase);
    void NoteArrival();
    void FinishFirst(bool isDelivered);
    bool IsFirstAwaited() const { return charged_.front().Id == boughtTransaction_; }  // by the player, now
    void FinishBuying(bool isDelivered);

    model::Player& player_;
    networking::ShopComponent& component_;
    bool areInitialized_ = false;
    std::vector<PurchaseRepresentationData> products_;
    std::deque<platform::StoreTransaction> charged_;
    bool isConfirming_ = false;    // the first of them
    model::Pending confirmation_;  // what has been asked for it
    int loginsMeanwhile_ = 0;
    std::set<int> veterans_;  // who was in the army before it was delivered
    struct Arrival {
        std::string ProductId;
        std::optional<int> SoldierId;
    };
    std::vector<Arrival> arrivals_;
    std::string boughtProduct_;
    /// Once the store has charged it. Other transactions of the product are what was left before.
    std::string boughtTransaction_;
    Ref<IInAppPurchaseContext> context_;  // of that one
    std::function<void(bool)> onRestored_;
    Connection store_, login_, answers_;
};

/// What the game server is sent: the store's text, and the product in it.
std::string GetReceiptData(const platform::StoreTransaction& transaction);

}  // namespace kestrova::shop
