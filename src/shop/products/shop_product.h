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

/// One of several things that come together.
struct ProductGood {
    std::string Icon;  // a sprite
    std::string Text;
    std::function<void()> ShowInfo{};  // empty: there is no more to say
};

/// How a card shows a product.
struct ProductLook {
    std::string Picture;                         // a sprite
    Color Ground = Color::Named("steel-light");  // behind it
    std::string Value;                           // what one gets of it, in large figures
    std::string ValueIcon;                       // empty: none
    std::string Description;
    double Discount = 0;  // a share of the old price
    std::vector<configuration::ShopLabels> Labels{};
    std::shared_ptr<const ITimer> Timer{};  // none: it is no matter of time
    std::string Obstacle{};                 // stands in the place of the price
    std::string Amount{};                   // in words, in the place of value and description
    std::vector<ProductGood> Goods{};       // the same
    std::string Badge{};                    // a sprite on the picture's corner. Empty: none
    std::string Back{};                     // what its other side tells. Empty: it has none
};

/// One thing that the shop sells. The player's next state brings others in its place; one that is being bought lives
/// until that has ended.
class ShopProduct : public std::enable_shared_from_this<ShopProduct> {
public:
    ShopProduct(std::string id, ShopProductType type) : Id(std::move(id)), Type(type) {}
    ShopProduct(const ShopProduct&) = delete;
    ShopProduct& operator=(const ShopProduct&) = delete;
    virtual ~ShopProduct() = default;

    Event<ShopProduct&> AcquiringStarted, AcquireSucceeded, AcquireFailed;

    const std::string Id;  // empty where the server needs none
    const ShopProductType Type;

    virtual kestrova::Price Price() const = 0;
    virtual std::string Name() const = 0;
    virtual ProductLook Look() const = 0;
    virtual bool IsVisible() const { return true; }
    /// It comes as chests of this kind, which are opened at the workbench. None: it does not.
    virtual std::optional<ChestQuality> Chest() const { return {}; }
    virtual int ChestsCount() const { return Chest() ? 1 : 0; }
    /// What flies to the player's counters when he has it.
    virtual PlayerReward Gain() const { return {}; }
    virtual bool CanAcquire() const;
    /// Its place among its neighbours: the first number that differs decides, then the price.
    virtual std::vector<int> Place() const { return {}; }

    virtual bool IsNewArrival() const { return false; }  // the player has not seen it in the shop yet
    virtual void SetViewed() {}

    /// What is asked before it is bought. Without a title nothing is asked.
    virtual ui::Question Question() const { return {}; }
    /// Why it cannot be bought now. Empty: the player lacks the money.
    virtual std::string Hint() const { return {}; }
    /// The same where a hint would be too short: a message with a button. Without a title there is none.
    virtual ui::Question Refusal() const { return {}; }

    /// Asks for nothing: whoever calls it has looked whether the player can and will. `onFinished` hears last whether he
    /// has it. While it is on its way nothing happens.
    void Acquire(std::function<void(bool isAcquired)> onFinished = {});
    bool IsAcquired() const { return isAcquired_; }  // since it stands here

protected:
    /// Ends with Finish.
    virtual void StartAcquiring() = 0;
    /// Most requests may be lost when the game logs in again; what a store has charged is not.
    virtual bool CanBeLost() const { return true; }
    /// The player has it, and everybody has heard of that.
    virtual void Acquired() {}
    void Finish(bool isAcquired);

    static model::Player& Player();
    Connection answers_;  // for StartAcquiring: ends with Finish

private:
    bool isAcquired_ = false;
    std::function<void(bool)> onFinished_;
    Connection onItsWay_;  // it also keeps the product alive
};

using ShopProducts = std::vector<std::shared_ptr<ShopProduct>>;

/// What it cost before the discount, written as the store writes prices: "9.98 USD". Empty: there was none.
std::string GetPriceWithoutDiscount(const Price& price, double discount);
/// Whether the first one stands before the other.
bool IsBefore(const ShopProduct& a, const ShopProduct& b);
/// Buys it while the player sees that the game is busy.
void AcquireThen(ShopProduct& product, std::function<void()> onAcquired);

}  // namespace kestrova::shop
