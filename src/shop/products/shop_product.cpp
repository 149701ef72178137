#include "shop/products/shop_product.h"

#include "foundation/number_separators.h"
#include "model/lost_request.h"
#include "model/player/player.h"
#include "shop/products/viewed_products.h"
#include "ui/show/progress.h"

namespace kestrova::shop {

model::Player& ShopProduct::Player() { return model::ThePlayer(); }

bool ShopProduct::CanAcquire() const { return Player().Resources.CanCoverPrice(Price()); }

Ref<ShopNewArrivalIdentity> ShopProduct::NewArrivalIdentity() const { return {}; }
bool ShopProduct::IsNewArrival() const {
    const auto arrival = NewArrivalIdentity();
    return arrival && !IsViewed(arrival);
}
void ShopProduct::SetViewed() const {
    if (IsNewArrival()) StoreViewed(NewArrivalIdentity());
}

void ShopProduct::Acquire(std::function<void(bool)> onFinished) {
    if (onItsWay_) return;
    onFinished_ = std::move(onFinished);
    onItsWay_ = Player().Authorization.LoginSucceeded.Connect([self = shared_from_this()] {});
    if (IsLostAtLogin()) onItsWay_ += model::WhenRequestLost(Player(), [this] { Finish(false); });
    AcquiringStarted.Raise(*this);
    StartAcquiring();
}

void ShopProduct::Finish(bool isAcquired) {
    const auto self = shared_from_this();
    onItsWay_.Disconnect();
    answers_.Disconnect();
    isAcquired_ = isAcquired_ || isAcquired;
    (isAcquired ? AcquireSucceeded : AcquireFailed).Raise(*this);
    if (isAcquired) Acquired();
    if (const auto onFinished = std::exchange(onFinished_, {})) onFinished(isAcquired);
}

std::string GetPriceWithoutDiscount(const Price& price, double discount) {
    if (discount <= 0 || discount >= 1) return {};
    // Uses the formatted price, since `price.Amount` is in US dollars and the store may use another currency.
    const std::string& text = price.Formatted;
    const std::size_t blank = text.find(' ');
    std::string number = text.substr(0, blank);
    std::ranges::replace(number, ',', '.');  // some languages use a decimal comma
    Decimal now;
    if (blank == std::string::npos || !Parse(number, now)) return {};
    const double before = Decimal::FromDouble(now.ToDouble() / (1 - discount), 2).ToDouble();
    return LocalizeDecimalPoint(Format("{0:F2}", before)) + text.substr(blank);
}

bool IsBefore(const ShopProduct& a, const ShopProduct& b) {
    const auto first = a.SortKey(), second = b.SortKey();
    return first == second ? a.Price() < b.Price() : first < second;
}

void AcquireThen(ShopProduct& product, std::function<void()> onAcquired) {
    product.Acquire(
        [onAcquired = std::move(onAcquired), waiting = ui::BlockInput()](bool isAcquired) mutable {
            waiting.reset();
            if (isAcquired && onAcquired) onAcquired();
        });
}

}  // namespace kestrova::shop
