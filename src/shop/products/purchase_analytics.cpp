#include "shop/products/purchase_analytics.h"

#include "analytics/analytic_events.h"
#include "configuration/document/shop_config.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "platform/store.h"
#include "shop/store/purchase_manager.h"

namespace kestrova::shop::PurchaseAnalytics {

using namespace AnalyticLogger;

namespace {

struct Change {
    int GoldSpent, Stars, Cash, Experience;
};
Change ChangeBy(const model::PlayerResourcesEventArgs& answer) {
    const model::PlayerResources& had = model::ThePlayer().Resources;
    return {had.Money().Real - answer.Money.Real, answer.SkillPoints - had.SkillPoints(),
            answer.Money.Virtual - had.Money().Virtual, answer.SoldierExperience - had.SoldierExperience()};
}

void LogStars(StarsIncomeType type, const std::string& item, int amount, Screen screen) {
    if (amount <= 0) return;
    LogStarsIncome(type, amount);
    LogStarCurrency(item, amount, CurrencySourceCategory::PurchaseForGold, screen);
}
void LogCash(CashIncomeType type, const std::string& item, int amount, Screen screen) {
    if (amount <= 0) return;
    LogCashIncome(type, amount, model::ThePlayer().StrongBox.GetCashInGold(amount));
    LogSoftCurrency(item, amount, CurrencySourceCategory::PurchaseForGold, screen);
}
void LogExperience(const std::string& item, int amount, Screen screen) {
    if (amount > 0) LogExperienceCurrency(item, amount, CurrencySourceCategory::PurchaseForGold, screen);
}

}  // namespace

void LogPackage(ResourceType resource, const std::string& name,
                const model::PlayerResourcesEventArgs& answer) {
    const Change change = ChangeBy(answer);
    const std::string firstWord = name.substr(0, name.find(' '));
    LogProductPurchase(EnumName(resource), name, 0, 0, change.GoldSpent);
    const auto spend = [&](CurrencySourceCategory category, const std::string& item) {
        LogHardCurrency(item, -change.GoldSpent, category, Screen::ShopResources);
    };
    if (resource == ResourceType::Cash) {
        if (change.GoldSpent > 0) LogCoinsSpent(CoinsSpentReason::Cash, change.GoldSpent);
        spend(CurrencySourceCategory::Cash, name);
    } else if (resource == ResourceType::SkillPoints) {
        if (change.GoldSpent > 0) LogCoinsSpent(CoinsSpentReason::Stars, change.GoldSpent);
        spend(CurrencySourceCategory::Stars, firstWord);
    } else spend(CurrencySourceCategory::SoldierExperience, name);
    LogStars(StarsIncomeType::Purchase, firstWord, change.Stars, Screen::ShopResources);
    LogCash(CashIncomeType::Purchase, name, change.Cash, Screen::ShopResources);
    LogExperience(name, change.Experience, Screen::ShopResources);
}

void LogTopUp(const model::PlayerResourcesEventArgs& answer) {
    const Change change = ChangeBy(answer);
    if (change.Stars > 0) {
        LogCoinsSpent(CoinsSpentReason::ExtraStars, change.GoldSpent);
        LogHardCurrency("ExtraStars", -change.GoldSpent, CurrencySourceCategory::Stars, Screen::ExtraStars);
    } else {
        LogCoinsSpent(CoinsSpentReason::ExtraCash, change.GoldSpent);
        LogHardCurrency("ExtraCash", -change.GoldSpent, CurrencySourceCategory::Cash, Screen::ExtraCash);
    }
    LogStars(StarsIncomeType::ExtraStars, "ExtraStars", change.Stars, Screen::ExtraStars);
    LogCash(CashIncomeType::ExtraCash, "ExtraCash", change.Cash, Screen::ExtraCash);
    LogExperience("ExtraSoldierExperience", change.Experience, Screen::ExtraSoldierExperience);
}

void LogDelivery(const platform::StoreTransaction& transaction) {
    const GameConfigProvider rules;
    const std::string& id = transaction.ProductId;
    if (!rules.IsPurchaseExists(id)) return;  // no longer in the configuration
    const configuration::InAppPurchase& purchase = rules.GetPurchase(id);
    const std::vector<platform::StoreProduct>& all = Platform::Get().Store->Products();
    const auto found = std::ranges::find(all, id, &platform::StoreProduct::Id);
    const platform::StoreProduct product = found == all.end() ? platform::StoreProduct() : *found;
    const std::string title = PurchaseRepresentationData(product).Title,
                      type = EnumName(purchase.ContentType);
    LogInAppPurchase({.ProductName = title,
                      .ProductType = type,
                      .StoreId = id,
                      .TransactionId = transaction.Id,
                      .Receipt = transaction.Receipt,
                      .Currency = product.Currency,
                      .LocalPrice = product.Price.ToDouble(),
                      .PriceUSD = purchase.PriceUSD.ToDouble()});
    LogProductPurchase(type, title, 0, 0, 0);
    if (purchase.ContentType != configuration::InAppPurchaseContentType::Gold) return;
    LogHardCurrency(GetCurrencyItemIdByGoldPurchaseName(id.substr(id.rfind('.') + 1)), purchase.GoldContent,
                    CurrencySourceCategory::InApp, Screen::ShopResources);
    LogCoinsIncome(CoinsIncomeType::InApp, purchase.GoldContent);
}

}  // namespace kestrova::shop::PurchaseAnalytics
