#include "foundation/game/soldier_classes.h"
#include "tests/startup/startup_fixture.h"

#include "configuration/game_config_provider.h"
#include "foundation/game/gold_multiplier.h"
#include "foundation/text_utils.h"
#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/products/advertisement_product.h"
#include "shop/products/in_app_purchase_product.h"
#include "shop/products/offer_product.h"
#include "shop/products/resource_products.h"
#include "shop/shop.h"
#include "ui/rewards/chest.h"

#include <gmock/gmock.h>

namespace kestrova::shop {
namespace {

using local_server::StartPreset;
using Content = configuration::InAppPurchaseContentType;

struct Buyer {
    const char* Name;
    StartPreset Start;
    double GoldMultiplier;
};

/// Amounts of gold, cash, stars and experience.
using Purse = std::map<PriceType, int>;

Purse CountOf(const PlayerReward& reward, double goldMultiplier) {
    return {{PriceType::Gold, MultiplyGold(reward.Money.Real, goldMultiplier)},
            {PriceType::Cash, reward.Money.Virtual},
            {PriceType::Stars, reward.SkillPoints},
            {PriceType::SoldierExperience, reward.SoldierXP}};
}

/// The amounts that the product's card or its information popup shows.
PlayerReward PromiseOf(const ShopProduct& product) {
    const GameConfigProvider rules;
    const auto cash = [&](int inGold) { return rules.GetGoldInCash(inGold, DayIncomeCash()); };
    if (const auto* video = dynamic_cast<const ResourceAdvertisementProduct*>(&product)) {
        const int amount = video->ResourceAmount();
        return rules.GetResourceReward(video->Resource, amount, DayIncomeCash());
    }
    const auto* const purchase = dynamic_cast<const InAppPurchaseProduct*>(&product);
    if (!purchase || !purchase->Chest()) return product.Gain();
    if (purchase->Purchase.ContentType == Content::SupplyPack) {
        const auto& pack = rules.GetSupplyPackPresentationConfig(product.Id);
        return {.Money = {0, cash(pack.CashInGoldAmount)}, .SkillPoints = pack.SkillPointsAmount};
    }
    const auto& pack = rules.GetStarterPackPresentationConfig(product.Id);
    return {.Money = {pack.GoldAmount, cash(pack.CashInGoldAmount)}, .SkillPoints = pack.SkillPointsAmount};
}

/// The legendary soldier that the product contains, as its card and the recruiting field show him.
std::vector<model::AbstractSoldierData> PortraitsOf(const PlayerReward& goods) {
    const auto soldier = SoldierIn(goods);
    if (!soldier || !IsLegendarySoldier(soldier->Class)) return {};
    std::vector<model::AbstractSoldierData> portraits{*soldier};
    for (const auto& each : model::ThePlayer().RecruitmentField.GetSoldiersCreationData())
        if (each.IsOffer && each.Rookie.Class == soldier->Class) portraits.push_back(each.Rookie);
    return portraits;
}

/// A rich player. Before each purchase his profile is set back to the start.
class EverythingSoldEndToEnd : public startup::StartupTest, public testing::WithParamInterface<Buyer> {
protected:
    EverythingSoldEndToEnd() : StartupTest(GetParam().Start) {
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
        ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
        EXPECT_TRUE(RunsUntil([] { return TheShop().Purchases.ArePurchasesSupported(); }));
        EditProfile([](networking::PlayerDTO& player) {
            player.Money = New(Money{50'000, 5'000'000});
            player.SkillPoints = player.SoldierXP = 50'000;
            player.GoldMultiplier = GetParam().GoldMultiplier;
            if (player.Army->Soldiers.empty()) return;
            const char* legend = "OfferPackQuelvin";
            player.OfferProgress->Offers.push_back(
                New(networking::OfferDTO{.Id = legend,
                                         .PackId = legend,
                                         .Type = OfferType::Content,
                                         .RemainingTime = TimeSpan::Days(1),
                                         .Reward = {.SoldierClass = SoldierClass::Brumhal}}));
        });
        start_ = Ask("GET", "/local/profile");
        BeginAnew();
    }
    std::string Ask(const char* verb, const std::string& path, const std::string& body = {}) {
        return Server.Handle({.Verb = verb, .Path = path, .Token = Services->Server.AuthToken, .Body = body})
            .Body;
    }
    void BeginAnew() {
        Ask("PUT", "/local/profile", start_);
        ASSERT_TRUE(LogsInAgain());
    }
    Purse Has() {
        const auto player = FromJson<local_server::ServerProfile>(Ask("GET", "/local/profile")).Player;
        return CountOf(
            {.Money = *player->Money, .SkillPoints = player->SkillPoints, .SoldierXP = player->SoldierXP}, 1);
    }
    /// The names of all products on sale.
    static std::string Assortment() {
        std::string names;
        for (const auto section : EnumValues<ui::ShopProductType>())
            for (const auto& each : TheShop().GetShopProducts(section))
                names += each->Id + " " + each->Name() + "\n";
        return names;
    }
    bool Buys(ShopProduct& product) {
        std::optional<bool> isAcquired;
        product.Acquire([&](bool hasIt) { isAcquired = hasIt; });
        return RunsUntil([&] { return isAcquired.has_value(); }) && *isAcquired;
    }

private:
    std::string start_;
};

TEST_P(EverythingSoldEndToEnd, EachProductCostsAndGivesWhatItsCardSays) {
    for (const auto section : EnumValues<ui::ShopProductType>())
        for (std::size_t number = 0; number < TheShop().GetShopProducts(section).size(); ++number) {
            BeginAnew();
            const auto product = TheShop().GetShopProducts(section).at(number);
            SCOPED_TRACE(product->Name());
            if (!product->CanAcquire()) continue;  // another product is required first
            Purse expected = Has();
            expected[product->Price().Type] -= product->Price().Amount.ToInt32();
            for (const auto& [kind, amount] : CountOf(PromiseOf(*product), GetParam().GoldMultiplier))
                expected[kind] += amount;
            const auto portraits = PortraitsOf(product->Gain());
            if (const auto* resource = dynamic_cast<const PlayerResourceProduct*>(product.get()))
                EXPECT_THAT(resource->Look().Amount,
                            testing::HasSubstr(InGroupsOfThree(resource->ResourceAmount())));
            EXPECT_TRUE(Buys(*product));
            for (const model::AbstractSoldierData& shown : portraits) {
                const model::SoldierData& bought = model::ThePlayer().Army.Soldiers().back()->Data();
                EXPECT_EQ(bought.Level, shown.Level);
                EXPECT_EQ(bought.HealthPoints, shown.HealthPoints);
            }
            if (const auto chest = product->Chest(); chest && ui::Chest::Of(*chest).Pack)
                Ask("POST", Format("/api/chests/open/{0}", int(*chest)));
            for (const auto& [kind, amount] : Has()) EXPECT_EQ(amount, expected[kind]) << EnumName(kind);
            const std::string offered = Assortment();
            ASSERT_TRUE(LogsInAgain());
            EXPECT_EQ(offered, Assortment()) << "the purchase must change the shop at once";
        }
}

INSTANTIATE_TEST_SUITE_P(Players, EverythingSoldEndToEnd,
                         testing::Values(Buyer{"New", StartPreset::Fresh, 1},
                                         Buyer{"Late", StartPreset::Late, 1.5}),
                         [](const auto& each) { return each.param.Name; });

}  // namespace
}  // namespace kestrova::shop
