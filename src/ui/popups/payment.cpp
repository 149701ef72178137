#include "ui/show/payment.h"

#include "model/player/player.h"
#include "ui/show/shop.h"

namespace kestrova::ui {

bool CanPay(const Price& price) { return model::ThePlayer().Resources.CanCoverPrice(price); }

void WhenAffordable(const Price& price, std::function<void()> action) {
    if (CanPay(price)) return action();
    ShowCannotCoverPriceDialog(price, std::move(action));
}

}  // namespace kestrova::ui
