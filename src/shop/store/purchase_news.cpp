#include "shop/store/purchase_news.h"

#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "shop/products/product_pictures.h"
#include "shop/store/purchase_delivery.h"
#include "ui/show/dialogs.h"
#include "ui/text/loc.h"

namespace kestrova::shop {

PurchaseNews::PurchaseNews(PurchaseDelivery& delivery)
    : delivery_(
          delivery.Ended.Connect([this, &delivery](const ChargedPurchase& purchase, DeliveryResult result) {
              const bool isNew = result == DeliveryResult::Delivered || result == DeliveryResult::Untold;
              if (!isNew || purchase.Type == TransactionType::NewAcquire) return;
              arrivals_.push_back({purchase.Transaction.ProductId});
              if (const auto soldier = delivery.Newcomer()) arrivals_.back().SoldierId = soldier->Id();
          })) {}

bool PurchaseNews::ShowNews() {
    if (!HasAny()) return false;
    std::vector<std::string> names;
    std::optional<int> newcomer;
    for (const Arrival& each : std::exchange(arrivals_, {})) {
        names.push_back(GetPurchaseName(each.ProductId));
        if (each.SoldierId) newcomer = each.SoldierId;
    }
    ui::ShowMessage(ui::Loc::GetTranslation("PopupConfirm", "PaymentArrivedTitle"),
                    ui::Loc::GetFormattedTranslation("PopupConfirm", "PaymentArrivedText", Join(names, ", ")),
                    "PurchasesSign", [newcomer] {
                        model::Army& army = model::ThePlayer().Army;
                        if (const auto soldier = newcomer ? army.GetSoldier(*newcomer) : nullptr)
                            army.GreetNewSoldier(*soldier);
                    });
    return true;
}

}  // namespace kestrova::shop
