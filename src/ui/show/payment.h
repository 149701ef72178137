#pragma once

#include "foundation/game/price.h"

#include <functional>
#include <string>

/// Nobody pays what he has not read: whatever is tapped without a price in sight asks with ShowPriceConfirmationDialog.
namespace kestrova::ui {

bool CanPay(const Price& price);
/// Does what costs this much. A player who lacks something is offered it first, and may leave it at that.
void WhenAffordable(const Price& price, std::function<void()> action);
/// "Healing: pay 120 gold?", in the currency that is taken.
std::string AskToPay(const std::string& what, const Price& price);

}  // namespace kestrova::ui
