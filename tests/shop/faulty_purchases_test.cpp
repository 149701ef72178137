#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/buying.h"
#include "shop/products/advertisement_product.h"
#include "shop/shop.h"
#include "tests/startup/startup_fixture.h"
#include "ui/show/videos.h"

namespace kestrova::shop {
namespace {

using local_server::FaultKind;

struct Mishap {
    const char* Name;
    std::optional<local_server::Fault> Fault;
    int TimesPaid;
};

class FaultyPurchasesEndToEnd : public startup::StartupTest, public testing::WithParamInterface<Mishap> {
protected:
    FaultyPurchasesEndToEnd() : StartupTest(local_server::StartPreset::Late) {}

    static int Owned(PriceType type) {
        const model::PlayerResources& resources = model::ThePlayer().Resources;
        if (type == PriceType::Stars) return resources.SkillPoints();
        return type == PriceType::Gold ? resources.Money().Real : resources.Money().Virtual;
    }
    static std::shared_ptr<ShopProduct> FindAffordable(ShopProductType type) {
        for (const auto& each : TheShop().GetShopProducts(type))
            if (each->CanAcquire() && !each->Price().IsZero() &&
                each->Price().Type != PriceType::RealCurrency)
                return each;
        return nullptr;
    }
};

TEST_P(FaultyPurchasesEndToEnd, ADoubleTapPaysOnceWhateverHappensToTheRequest) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    for (const ShopProductType type : {ShopProductType::Resource, ShopProductType::Upgrade,
                                       ShopProductType::PowerUp, ShopProductType::Chest}) {
        const auto product = FindAffordable(type);
        ASSERT_TRUE(product) << EnumName(type);
        const Price price = product->Price();
        const int before = Owned(price.Type);
        if (GetParam().Fault) Server.AddFault(*GetParam().Fault);
        int ends = 0;
        for (int taps = 0; taps < 2; ++taps) product->Acquire([&](bool) { ++ends; });
        ASSERT_TRUE(ConfirmsMessagesUntil([&] { return ends > 0; })) << product->Name();
        Step(1);
        EXPECT_EQ(ends, 1) << product->Name();
        const int expected = before - GetParam().TimesPaid * price.Amount.ToInt32();
        EXPECT_EQ(Owned(price.Type), expected) << product->Name();
        ASSERT_TRUE(LogsInAgain());
        EXPECT_EQ(Owned(price.Type), expected) << product->Name();
    }
}

INSTANTIATE_TEST_SUITE_P(
    Mishaps, FaultyPurchasesEndToEnd,
    testing::Values(Mishap{"None", {}, 1},
                    Mishap{"ExpiredSession", local_server::Fault{.Kind = FaultKind::Status, .Value = 401}, 1},
                    Mishap{"ServerError", local_server::Fault{.Kind = FaultKind::Status, .Value = 500}, 0},
                    Mishap{"LostAnswer", local_server::Fault{.Kind = FaultKind::Drop}, 1}),
    [](const auto& each) { return each.param.Name; });

struct VipVideoEndToEnd : startup::StartupTest {
    VipVideoEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
    }
};

TEST_F(VipVideoEndToEnd, AVipVideoWithoutASubscriptionShowsAMessage) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::VIPInShop); }));
    model::ThePlayer().UpdateVipSubscription({});
    const auto video = std::make_shared<VipSubscriptionAdvertisementProduct>();
    EXPECT_FALSE(video->CanAcquire());
    Buy(video);
    EXPECT_TRUE(Shows(*Popups().Notification));
}

}  // namespace
}  // namespace kestrova::shop
