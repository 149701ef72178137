#include "tests/shop/shop_fixture.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"
#include "engine/ui/ui.h"
#include "foundation/assets.h"
#include "foundation/rounding.h"
#include "foundation/text_utils.h"
#include "shop/information/shop_product_info.h"
#include "shop/products/in_app_purchase_product.h"
#include "shop/promotions/gold_multiplier_advertisement.h"
#include "ui/rewards/chest.h"
#include "ui/text/loc.h"

#include <regex>
#include <set>

namespace kestrova::shop {
namespace {

struct InformationTest : ShopTest {
    InformationTest() {
        Screen.emplace();
        ui::Loc::SetLanguage("en");
        const auto profile = networking::WirePlayer();
        profile->GoldMultiplier = 1.5;
        LogIn(profile);
    }
    std::optional<Ui> Screen;  // creates the translations
    /// Also finds products that are not offered to the player now.
    std::shared_ptr<InAppPurchaseProduct> Sold(const std::string& id) {
        for (const auto& each : configuration::ClientConfig::Current()->Purchases)
            if (each.ProductId.ends_with(id))
                return std::make_shared<InAppPurchaseProduct>(TheShop->Purchases, each, "4.99 USD");
        return nullptr;
    }
};

TEST_F(InformationTest, PacksListTheirContents) {
    const auto& packs = configuration::ClientConfig::Current()->ShopProductsPresentationConfig;
    for (const auto& pack : packs->StarterPacksPresentationConfig) {
        const auto info = GetProductInfo(Sold(pack.ProductId));
        ASSERT_TRUE(info) << pack.ProductId;
        EXPECT_EQ(info->Benefits.size(), 4u);
        const std::string gold = InGroupsOfThree(pack.GoldAmount) + " [bf5fff]x1.5[ffffff]";
        EXPECT_NE(info->Benefits[0].Description.find(gold), std::string::npos)
            << info->Benefits[0].Description;
        EXPECT_EQ(Sold(pack.ProductId)->Look().Value, gold) << "the card says the same as its window";
        for (const ShopProductBenefit& each : info->Benefits) {
            EXPECT_EQ(each.Description.find("Benefit"), std::string::npos) << "a text is missing";
            EXPECT_NE(each.Icon.empty(), !each.Card.has_value());
        }
    }
    const auto supplies = GetProductInfo(Sold("supplypack.austria"));
    EXPECT_EQ(supplies->Benefits[2].Description,
              "1,400 [bf5fff]x1.5[ffffff] gold in all. Days: 14, each day: 100 [bf5fff]x1.5[ffffff]");
}

TEST_F(InformationTest, EveryChestHasItsPicturesAndTexts) {
    const auto isDrawn = [](const std::string& sprite) {
        return Assets::Exists("ui/sprites/" + sprite + ".svg");
    };
    const std::string workbench = Assets::Read("objects/workbench.json");
    for (const ChestQuality quality : EnumValues<ChestQuality>()) {
        SCOPED_TRACE(EnumName(quality));
        const ui::Chest& chest = ui::Chest::Of(quality);
        for (const std::string& object : {chest.Model, chest.Crowbar})
            EXPECT_NE(workbench.find("\"name\": \"" + object + "\""), workbench.npos)
                << "objects/workbench.json lacks " << object;
        EXPECT_TRUE(isDrawn(chest.Picture)) << chest.Picture;
        EXPECT_EQ(chest.Contents.empty(), chest.Rows.empty());
        for (const ui::ChestContent& each : chest.Contents) {
            EXPECT_TRUE(each.Card || isDrawn(each.Icon)) << each.Icon;
            EXPECT_TRUE(ui::Loc::IsKeyExists("PopupProductInfo", each.Text + "BenefitName"))
                << "texts/en/PopupProductInfo.json lacks " << each.Text << "BenefitName";
        }
    }
}

/// Whether the text contains the number, for example "5%" or "5 %".
static bool Tells(const std::string& text, const std::string& number) {
    const bool isShare = number.ends_with('%');
    const std::string digits = number.substr(0, number.find('%'));
    return std::regex_search(text, std::regex("(^| )" + digits + (isShare ? " ?%" : "\\b")));
}

/// Stores refuse games that sell random contents without their chances. The texts name them, as servers don't have to
/// send them. When the contents of a chest change, this test finds the texts that don't.
TEST_F(InformationTest, ChestsNameTheChancesOfTheirContents) {
    using namespace configuration;
    const ClientConfig& document = *ClientConfig::Current();
    const auto percent = [](double chance) { return std::to_string(RoundToInt(chance * 100)) + "%"; };
    // The numbers that the texts must contain: chances of what may be missing, and counts of sure cards.
    const auto numbersOf = [&](const std::vector<std::string>& packs) {
        std::set<std::string> numbers;
        for (const std::string& id : packs)
            if (const auto* cards =
                    configuration::Find(document.SkillRewardsPacksConfig, &SkillRewardsPackConfig::Id, id)) {
                const auto count = std::ranges::count(packs, id);
                if (cards->DropChance < 1) numbers.insert(percent(cards->DropChance));
                else if (count > 1) numbers.insert(std::to_string(count));
            } else if (const auto* resources = configuration::Find(document.ResourceRewardsPacksConfig,
                                                                   &ResourceRewardsPackConfig::Id, id)) {
                double all = 0;
                for (const auto& each : resources->ResourceRewardsConfig) all += each.DropWeight;
                for (const auto& each : resources->ResourceRewardsConfig)
                    if (const double chance = resources->DropChance * each.DropWeight / all; chance < 1)
                        numbers.insert(percent(chance));
            } else {
                numbers.insert(percent(Require(document.VipSubscriptionRewardsPacksConfig,
                                               &VipSubscriptionRewardsPackConfig::Id, id)
                                           .DropChance));
            }
        return numbers;
    };
    const auto textOf = [&](const ui::Chest& chest) {
        std::string text = ui::Loc::GetTranslation("PopupProductInfo", chest.Text + "AdvertisementSummary");
        for (const ui::ChestContent& each : chest.Contents)
            text += " " + ui::Loc::GetTranslation("PopupProductInfo", each.Text + "BenefitDescription");
        if (chest.Pack == InAppPurchaseContentType::SupplyPack)  // its numbers come from the configuration
            text += " " + GetProductInfo(Sold("supplypack.austria"))->Benefits[0].Description;
        return text;
    };
    for (const std::string language : ui::Loc::Languages) {
        ui::Loc::SetLanguage(language);
        for (const ChestQualityConfig& quality : document.ChestsQualityConfig) {
            const ui::Chest& chest = ui::Chest::Of(quality.ChestQuality);
            if (chest.Contents.empty()) continue;  // it isn't sold
            const std::string text = textOf(chest);
            for (const std::string& id : quality.ChestsConfig)
                for (const std::string& number :
                     numbersOf(Require(document.ChestsConfig, &ChestConfig::Id, id).RewardsPacksConfig))
                    EXPECT_TRUE(Tells(text, number))
                        << "texts/" << language << "/PopupProductInfo.json: the texts of " << chest.Text
                        << " must contain " << number << ", for " << id << ": " << text;
        }
    }
    ui::Loc::SetLanguage("en");
}

TEST_F(InformationTest, TheMultipliersPopupUsesTheGoldThatThePlayerHasJustReceived) {
    const auto twice = Sold("goldcoin2");
    const auto first = [&](GoldSource source) {
        return GetMultiplierInfo(twice, ReceivedGold{source, 7, "4.99 USD"}).Benefits.front().Description;
    };
    EXPECT_EQ(first(GoldSource::MissionReward),
              "You have just earned 11 gold. With the coin it would have been 14.");
    EXPECT_EQ(first(GoldSource::GoldPurchase),
              "You got 11 gold for 4.99 USD. With the coin it would have been 14.");
    EXPECT_EQ(first(GoldSource::AdsGoldReward),
              "This video brought 11 gold. With the coin it would have been 14.");
    EXPECT_EQ(GetMultiplierInfo(twice, {}).Benefits.size(), 4u);
}

TEST_F(InformationTest, AMultiplierIsAdvertisedOnceADay) {
    const auto boughtGold = [] {
        return TryAdvertiseMultiplier({GoldSource::GoldPurchase, 100, "4.99 USD"});
    };
    const auto wonGold = [] { return TryAdvertiseMultiplier({GoldSource::MissionReward, 100}); };
    const auto registered = [this](TimeSpan ago) {
        const auto profile = networking::WirePlayer();
        profile->RegistrationDate = UtcNow() - ago;
        LogIn(profile);
    };
    registered(TimeSpan::Hours(12));
    EXPECT_FALSE(wonGold());
    EXPECT_TRUE(boughtGold());
    EXPECT_FALSE(boughtGold()) << "once a day";
    registered(TimeSpan::Days(2));
    EXPECT_FALSE(TryAdvertiseMultiplier({GoldSource::MissionReward, 0}));
    EXPECT_TRUE(wonGold());
    EXPECT_FALSE(wonGold());
}

TEST_F(InformationTest, GoldFromMissionsIsRememberedForTheNextMultiplierAdvert) {
    GoldIncome income(*Player);
    EXPECT_FALSE(income.TryAdvertise());
    model::BattleLogReceivedEventArgs wave;
    wave.BattleData = std::make_shared<model::BattleData>();
    wave.Profile = std::make_shared<model::PlayerProfileData>();
    Player->Campaign.BattleLogReceived.Raise(wave);
    EXPECT_FALSE(income.TryAdvertise()) << "it brought none";
    PlayerReward stage;
    stage.Money.Real = 5;
    Player->VipCampaignChain.StageRewardCollected.Raise(stage);
    EXPECT_TRUE(income.TryAdvertise());
    EXPECT_FALSE(income.TryAdvertise());
}

/// The discount is the saving against buying the same gold, cash and stars in the smallest packages. Soldiers and cards
/// are not counted, because the shop sells no single cards.
TEST_F(InformationTest, DiscountsOfProductsForRealMoneyAreCorrect) {
    const GameConfigProvider rules;
    const auto& packs = *configuration::ClientConfig::Current()->ShopProductsPresentationConfig;
    const auto goldWorth = [&](const configuration::InAppPurchase& purchase) {
        const auto stars = [&](int amount) {
            return rules.BasicPricesConfig().GetSkillPointsPriceInGold(amount);
        };
        for (const auto& pack : packs.StarterPacksPresentationConfig)
            if (pack.ProductId == purchase.ProductId)
                return pack.GoldAmount + pack.CashInGoldAmount + stars(pack.SkillPointsAmount);
        for (const auto& pack : packs.SupplyPacksPresentationConfig)
            if (pack.ProductId == purchase.ProductId)
                return pack.GoldPerDayAmount * pack.DaysCount + pack.CashInGoldAmount +
                       stars(pack.SkillPointsAmount);
        return purchase.GoldContent;
    };
    const auto little = Sold(".somecoins")->Purchase;
    const double coin = little.PriceUSD.ToDouble() / little.GoldContent;
    for (const auto& each : configuration::ClientConfig::Current()->Purchases) {
        // The server doubles what offers contain.
        if (each.ContentType == configuration::InAppPurchaseContentType::Offer) continue;
        const double alone = coin * goldWorth(each);
        const double real = alone > 0 ? 1 - each.PriceUSD.ToDouble() / alone : 0;
        const double shown = rules.GetInAppPurchaseDiscountValue(each.ProductId) +
                             rules.GetLegendarySoldierDiscount(each.ProductId);
        EXPECT_TRUE(shown <= real + 0.001 && shown > real - 0.01)
            << each.ProductId << " shows " << shown << " instead of " << real << ", rounded down";
    }
}

TEST(PriceWithoutDiscount, HasTheFormatOfTheStoresPrices) {
    const auto before = [](const char* text, double discount) {
        return GetPriceWithoutDiscount(Price(PriceType::RealCurrency, 0, text), discount);
    };
    EXPECT_EQ(before("4.99 USD", 0.3), "7.13 USD");
    EXPECT_EQ(before("5 RUB", 0.5), "10.00 RUB");
    EXPECT_EQ(before("4.99 USD", 0), "");
    EXPECT_EQ(before("4.99 USD", 1), "");
    EXPECT_EQ(before("cheap", 0.5), "");
}

}  // namespace
}  // namespace kestrova::shop
