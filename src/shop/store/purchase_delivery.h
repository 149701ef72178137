#pragma once

#include "foundation/game/player_records.h"
#include "model/pending.h"
#include "platform/store.h"

#include <deque>
#include <map>
#include <set>

namespace kestrova::model {
class Player;
class Soldier;
struct PurchaseConfirmedEventArgs;
}  // namespace kestrova::model
namespace kestrova::networking {
class ShopComponent;
}

namespace kestrova::shop {

/// Why the store reports a charged purchase. Confirm: it's left from an earlier run or was delayed. Restore: the player
/// restores his purchases. NewAcquire: the player is buying it now.
ENUM(TransactionType, Confirm, Restore, NewAcquire)
/// Delivered: the player has just received the product. Untold: he had received it before, but wasn't told. Told: he
/// had received it and was told. Doubted: the game server hasn't accepted the purchase. It's tried again when the store
/// reports it again, at the next start or when the player restores his purchases.
ENUM(DeliveryResult, Delivered, Untold, Told, Doubted)

/// A purchase that the store has charged.
struct ChargedPurchase {
    platform::StoreTransaction Transaction;
    TransactionType Type;
    Ref<IInAppPurchaseContext> Context{};
};

/// Requests the delivery of charged purchases from the game server, one after the other. A purchase is confirmed to the
/// store only after its delivery. So if the game ends earlier, the store reports the purchase again at the next start.
class PurchaseDelivery {
public:
    PurchaseDelivery(model::Player& player, networking::ShopComponent& component);

    Event<const ChargedPurchase&, DeliveryResult> Ended;

    /// Whether the store has reported this transaction before in this run. If it was delivered, it's confirmed to the
    /// store once more. `isAskedFor`: the player is buying this product or restoring his purchases. Then the result is
    /// false for a doubted transaction, so that it's tried again.
    bool HandleIfKnown(const platform::StoreTransaction& transaction, bool isAskedFor) const;
    void Add(ChargedPurchase purchase);
    bool IsUnderWay() const { return isConfirming_; }
    /// The soldier who has joined the army with the last delivered purchase. Null if there is none.
    std::shared_ptr<model::Soldier> Newcomer() const;

private:
    bool IsPlayerInformed(const ChargedPurchase& purchase) const;
    void ConfirmNext();
    void SendConfirmation();
    void Authorization_LoginSucceeded();
    void Apply(const model::PurchaseConfirmedEventArgs& purchase);
    void Finish(DeliveryResult result, bool isShown = true);

    model::Player& player_;
    networking::ShopComponent& component_;
    bool hasGameBegun_ = false;  // whether a player has logged in since the start of the game
    std::deque<ChargedPurchase> charged_;
    std::map<std::string, DeliveryResult> ended_;  // result for each transaction id, in this run
    bool isConfirming_ = false;    // whether the first purchase in charged_ is being confirmed
    model::Pending confirmation_;  // the confirmation request, until it's answered or dropped
    int loginsMeanwhile_ = 0;
    std::set<int> veterans_;  // ids of the soldiers before the delivery
    Connection login_, answers_;
};

/// The receipt for the game server: the store's JSON with the product's id added.
std::string GetReceiptData(const platform::StoreTransaction& transaction);

}  // namespace kestrova::shop
