#include "ui/show/payment.h"

#include "model/player/player.h"
#include "ui/show/shop.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

bool CanPay(const Price& price) { return model::ThePlayer().Resources.CanCoverPrice(price); }

void RunIfAffordable(const Price& price, std::function<void()> action) {
    if (CanPay(price)) return action();
    ShowCannotCoverPriceDialog(price, std::move(action));
}

std::string GetPaymentQuestion(const std::string& what, const Price& price) {
    const char* const question = price.Type == PriceType::Cash    ? "DefaultBuyMessageCash"
                                 : price.Type == PriceType::Stars ? "DefaultBuyMessageStars"
                                                                  : "DefaultBuyMessage";
    return Loc::GetFormattedTranslation("PopupConfirm", question, what, price.Formatted);
}

}  // namespace kestrova::ui
