#pragma once

#include "foundation/game/price.h"

#include <functional>
#include <string>

/// The player must see a price before he pays it: buttons that don't show it must call ShowPriceConfirmationDialog.
namespace kestrova::ui {

bool CanPay(const Price& price);
/// Runs `action` if the player can pay the price. Otherwise offers him what he lacks, see ShowCannotCoverPriceDialog.
void RunIfAffordable(const Price& price, std::function<void()> action);
/// Returns the text of a question, with the price's currency: "Healing: pay 120 gold?"
std::string GetPaymentQuestion(const std::string& what, const Price& price);

}  // namespace kestrova::ui
