#pragma once

#include "configuration/document/shop_config.h"
#include "engine/templates/fields.h"
#include "foundation/event.h"
#include "foundation/game/player_reward.h"
#include "ui/show/dialogs.h"
#include "ui/show/shop.h"
#include "ui/text/gold.h"

#include <memory>

namespace kestrova {
class ITimer;
}
namespace kestrova::model {
class Player;
}

namespace kestrova::shop {

using ui::ShopProductType, ui::WithGoldMultiplier;

struct ShopNewArrivalIdentity;

/// One of the goods in a product that contains several.
struct ProductGood {
    std::string Icon;  // a sprite
    std::string Text;
    std::function<void()> ShowInfo{};  // opens a description; empty: there is none
};

/// What a product's card shows.
struct ProductLook {
    std::string Picture;                         // a sprite
    Color Ground = Color::Named("steel-light");  // colour behind the picture
    std::string Value;                           // the amount that the player gets, in large figures
    std::string ValueIcon;                       // a sprite beside Value; empty: none
    std::string Description;
    double Discount = 0;  // share of the old price: 0.2 is 20%
    std::vector<configuration::ShopLabels> Labels{};
    std::shared_ptr<const ITimer> Timer{};  // time until the sale ends; null: no limit
    std::string Obstacle{};            // why the player can't buy the product now, shown instead of the price
    std::string Amount{};              // the amount in words, shown instead of Value and Description
    std::vector<ProductGood> Goods{};  // several goods, shown instead of Value
    std::string Badge{};               // a sprite on the picture's corner; empty: none
    std::string Back{};                // text on the card's back; empty: it has none
};

/// A product of the shop. The shop recreates its products when the player's state changes, but a product that is being
/// bought lives until the purchase ends.
class ShopProduct : public std::enable_shared_from_this<ShopProduct> {
public:
    ShopProduct(std::string id, ShopProductType type) : Id(std::move(id)), Type(type) {}
    ShopProduct(const ShopProduct&) = delete;
    ShopProduct& operator=(const ShopProduct&) = delete;
    virtual ~ShopProduct() = default;

    Event<ShopProduct&> AcquiringStarted, AcquireSucceeded, AcquireFailed;

    const std::string Id;  // empty if the server needs no id
    const ShopProductType Type;

    virtual kestrova::Price Price() const = 0;
    virtual std::string Name() const = 0;
    virtual ProductLook Look() const = 0;
    virtual bool IsVisible() const { return true; }
    /// The kind of the chests as which the product is delivered. Empty if it isn't delivered as chests.
    virtual std::optional<ChestQuality> Chest() const { return {}; }
    virtual int ChestsCount() const { return Chest() ? 1 : 0; }
    /// The rewards that fly to the player's counters after the purchase.
    virtual PlayerReward Gain() const { return {}; }
    virtual bool CanAcquire() const;
    /// The sort key within a section: the first number that differs decides. Products with equal keys are sorted by
    /// price.
    virtual std::vector<int> SortKey() const { return {}; }

    /// Identifies the product as a new arrival, whether or not the player has seen it. Null if it isn't new.
    virtual Ref<ShopNewArrivalIdentity> NewArrivalIdentity() const;
    bool IsNewArrival() const;  // whether it's new and the player hasn't seen it yet
    void SetViewed() const;

    /// The confirmation dialog before the purchase. If it has no title, the player isn't asked.
    virtual ui::Question Question() const { return {}; }
    /// A hint why the product can't be bought now. Empty if the player only lacks the money.
    virtual std::string Hint() const { return {}; }
    /// A message why the product can't be bought now, if a hint would be too short. If it has no title, Hint is shown
    /// instead.
    virtual ui::Question Refusal() const { return {}; }

    /// Starts the purchase. The caller has checked that the player can pay and wants to. `onFinished` is called last,
    /// with the result. Does nothing while this product is already being bought.
    void Acquire(std::function<void(bool isAcquired)> onFinished = {});
    bool IsAcquired() const { return isAcquired_; }  // whether it was bought since this object was created

protected:
    /// Sends the purchase to the server or the store. Finish must be called at its end.
    virtual void StartAcquiring() = 0;
    /// Whether a login ends the purchase as failed, since it drops unanswered requests. False for purchases that
    /// survive a login, e.g. those of a store.
    virtual bool IsLostAtLogin() const { return true; }
    /// Called after a successful purchase, when all handlers of AcquireSucceeded have run.
    virtual void Acquired() {}
    void Finish(bool isAcquired);

    static model::Player& Player();
    Connection answers_;  // event handlers that StartAcquiring connects and Finish disconnects

private:
    bool isAcquired_ = false;
    std::function<void(bool)> onFinished_;
    /// Set while the purchase is running. Its handler keeps the product alive.
    Connection onItsWay_;
};

using ShopProducts = std::vector<std::shared_ptr<ShopProduct>>;

/// The price before the discount, in the store's format: "9.98 USD". Empty if there was no discount.
std::string GetPriceWithoutDiscount(const Price& price, double discount);
/// Whether `a` stands before `b` in the shop.
bool IsBefore(const ShopProduct& a, const ShopProduct& b);
/// Buys the product and blocks input meanwhile. `onAcquired` is called only if the purchase succeeds.
void AcquireThen(ShopProduct& product, std::function<void()> onAcquired);

}  // namespace kestrova::shop
