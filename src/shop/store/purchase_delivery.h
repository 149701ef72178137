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

/// Why the store brings a purchase: it was left behind or has taken its time, was asked for once more, or is awaited.
ENUM(TransactionType, Confirm, Restore, NewAcquire)
/// Whether the player has it now, had it before and hears of it only now, has heard of it, too, or gets it when the store
/// brings it again: at the next start, or when he has his purchases restored.
ENUM(DeliveryResult, Delivered, Untold, Told, Doubted)

/// What the store has charged.
struct ChargedPurchase {
    platform::StoreTransaction Transaction;
    TransactionType Type;
    Ref<IInAppPurchaseContext> Context{};
};

/// Has the game server deliver what was charged, one purchase after the other. Only then it is over for the store, which
/// brings again at the next start what was interrupted.
class PurchaseDelivery {
public:
    PurchaseDelivery(model::Player& player, networking::ShopComponent& component);

    Event<const ChargedPurchase&, DeliveryResult> Ended;

    /// Whether the store has told of it before. If it is over, the store hears so once more. `isAskedFor`: the player buys
    /// this product or has the store bring everything again, and what was doubted gets another chance.
    bool Recognizes(const platform::StoreTransaction& transaction, bool isAskedFor) const;
    void Add(ChargedPurchase purchase);
    bool IsUnderWay() const { return isConfirming_; }
    /// Who has joined the army with the last one. None: nobody.
    std::shared_ptr<model::Soldier> Newcomer() const;

private:
    bool IsTold(const ChargedPurchase& purchase) const;
    void Begin();
    void SendConfirmation();
    void Authorization_LoginSucceeded();
    void Apply(const model::PurchaseConfirmedEventArgs& purchase);
    void Finish(DeliveryResult result, bool isShown = true);

    model::Player& player_;
    networking::ShopComponent& component_;
    bool hasGameBegun_ = false;  // for a player who is known
    std::deque<ChargedPurchase> charged_;
    std::map<std::string, DeliveryResult> ended_;  // in this game
    bool isConfirming_ = false;                    // the first of them
    model::Pending confirmation_;                  // what has been asked for it
    int loginsMeanwhile_ = 0;
    std::set<int> veterans_;  // who was in the army before it was delivered
    Connection login_, answers_;
};

/// What the game server is sent: the store's text, and the product in it.
std::string GetReceiptData(const platform::StoreTransaction& transaction);

}  // namespace kestrova::shop
