#include "shop/products/product_pictures.h"

#include "configuration/document/shop_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "foundation/format.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/logger.h"
#include "ui/rewards/chest.h"
#include "ui/show/rewards.h"
#include "ui/text/loc.h"

#include <algorithm>

namespace kestrova::shop {

namespace {

struct Row {
    std::string_view Id;
    std::string_view Picture;
};

constexpr Row gold[] = {{"somecoins", "SomeCoins"},       {"bunchofcoins", "BunchOfCoins"},
                        {"boxofcoins", "BoxOfCoins"},     {"pileofcoins", "PileOfCoins"},
                        {"chestofcoins", "ChestOfCoins"}, {"tonsofcoins", "TonsOfCoins"}};
constexpr Row cash[] = {{"Allowance", "Allowance"},
                        {"Salary", "Salary"},
                        {"SafeDeposit", "SafeDeposit"},
                        {"BankLoan", "BankLoan"}};
constexpr Row stars[] = {{"StarsPacket", "StarsPacket"},
                         {"StarsBag", "StarsBag"},
                         {"StarsBox", "StarsBox"},
                         {"StarsChest", "StarsChest"},
                         {"TonsOfStars", "TonsOfStars"}};
constexpr Row experience[] = {{"SoldierExpPacket", "SoldierExperienceSmall"},
                              {"SoldierExpBag", "SoldierExperienceMedium"},
                              {"SoldierExpChest", "SoldierExperienceBig"},
                              {"TonsOfSoldierExp", "SoldierExperienceGiant"}};
constexpr Row multipliers[] = {
    {"goldcoin2", "GoldMultiplier2"}, {"goldcoin1", "GoldMultiplier1"}, {"goldcoin3", "GoldMultiplier2"}};

std::string_view LastPartOf(std::string_view productId) {
    return productId.substr(productId.rfind('.') + 1);  // if the id contains no point, returns the whole id
}

/// The picture in the row with this id. If there is none, the first row's picture, and a warning with `productId`.
template <std::size_t Count>
std::string FindPicture(const Row (&rows)[Count], std::string_view id, std::string_view productId) {
    const Row* const found = std::ranges::find(rows, id, &Row::Id);
    if (found != std::end(rows)) return std::string(found->Picture);
    Logger::LogWarning(
        Format("Sprite name {0} corresponds to the product id {1}", rows[0].Picture, productId),
        DebugGroup::UI);
    return std::string(rows[0].Picture);
}

}  // namespace

/// Removes the first three parts of the id, which name the game.
std::string GetPurchaseName(std::string_view productId) {
    for (int i = 0; i < 3; ++i) {
        const std::size_t point = productId.find('.');
        productId = point == std::string_view::npos ? "" : productId.substr(point + 1);
    }
    return ui::Loc::GetTranslation("ProductInfo", productId);
}

std::string GetResourceIconName(std::string_view productId, ResourceType resource) {
    switch (resource) {
        case ResourceType::Gold: return FindPicture(gold, LastPartOf(productId), productId);
        case ResourceType::Cash: return FindPicture(cash, productId, productId);
        case ResourceType::SkillPoints: return FindPicture(stars, productId, productId);
        case ResourceType::SoldierXP: return FindPicture(experience, productId, productId);
    }
    throw ArgumentError(Format("There is no player resource of type {0}", resource));
}

std::string GetBiggestResourceAmountIconName(ResourceType resource) {
    switch (resource) {
        case ResourceType::Gold: return "TonsOfCoins";
        case ResourceType::Cash: return "BankLoan";
        case ResourceType::SkillPoints: return "TonsOfStars";
        case ResourceType::SoldierXP: return "SoldierExperienceGiant";
    }
    throw ArgumentError(Format("There is no player resource of type {0}", resource));
}

std::string GetFlooredProductPicture(ResourceType resource, int amount, int dayIncomeCash) {
    std::vector<std::pair<int, std::string>> products;  // amount and product id
    const GameConfigProvider rules;
    if (resource == ResourceType::Gold) {
        for (const configuration::InAppPurchase& each : rules.GetPurchases())
            if (each.ContentType == configuration::InAppPurchaseContentType::Gold)
                products.emplace_back(each.GoldContent, each.ProductId);
    } else {
        for (const configuration::ResourceProduct& each : rules.GetShopResourceProducts())
            if (each.ResourceType == resource)
                products.emplace_back(rules.GetProductResourceAmount(each, dayIncomeCash), each.Id);
    }
    std::ranges::sort(products);
    const auto beyond =
        std::ranges::upper_bound(products, amount, {}, [](const auto& each) { return each.first; });
    if (beyond == products.end()) return GetBiggestResourceAmountIconName(resource);
    return GetResourceIconName((beyond == products.begin() ? beyond : beyond - 1)->second, resource);
}

std::string GetMultiplierIconName(std::string_view productId) {
    return FindPicture(multipliers, LastPartOf(productId), productId);
}

std::string GetChestIconName(ChestQuality quality) {
    const ui::Chest& chest = ui::Chest::Of(quality);
    return chest.IsSold ? chest.Picture : "";
}

std::string GetSoldierIcon(SoldierClass soldierClass) {
    using enum SoldierClass;
    switch (soldierClass) {
        case Brumhal: return "QuelvinCharacter";
        case Kettow: return "TesmorCharacter";
        case Dovran: return "JulyCharacter";
        case Lurcet: return "DalgroveCharacter";
        case Fenwild: return "HarrowindCharacter";
        case Tormagen: return "CorvashCharacter";
        case Quarrin: return "NimbelleCharacter";
        case Wendro: return "DustmarrowCharacter";
        case Skarn: return "UnknownCharacter";
        case Vaylo: return "ChosenCharacter";
        case Orrick: return "KrundleCharacter";
        case Pellock: return "FlintCharacter";
        default: return EnumName(soldierClass) + "Character";
    }
}

std::string GetSkillIcon(SkillName skill) { return EnumName(skill) + "Skill"; }

}  // namespace kestrova::shop

namespace kestrova::ui {

std::string GetMultiplierPicture(double multiplier) {
    const auto products = GameConfigProvider().GetPurchases(
        [=](const configuration::InAppPurchase& each) { return each.GoldMultiplierContent == multiplier; });
    return products.empty() ? "" : shop::GetMultiplierIconName(products.front().ProductId);
}

}  // namespace kestrova::ui
