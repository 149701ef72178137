#include "model/player/player.h"
#include "shop/screens/popup_shop.h"
#include "shop/screens/product_card.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/shop.h"

namespace kestrova::shop {
namespace {

using local_server::Fault, local_server::FaultKind;

struct Mishap {
    const char* Name;
    std::vector<Fault> Faults;
};

/// The player double-taps a price, and then the request fails in some way.
class ShopButtonsEndToEnd : public startup::StartupTest,
                            public testing::WithParamInterface<std::tuple<ShopProductType, Mishap>> {
protected:
    ShopButtonsEndToEnd() : StartupTest(local_server::StartPreset::Late) {}

    static Money Purse() { return model::ThePlayer().Resources.Money(); }
    static Handle<ProductCard> FindCard() {
        for (const auto& card : ui::PopupManager::GetPopup<PopupShop>()->Cards->Cards()) {
            const auto& product = card->Product();
            if (!product->Price().IsZero() && product->Price().Type != PriceType::RealCurrency &&
                product->CanAcquire())
                return card;
        }
        return {};
    }
};

TEST_P(ShopButtonsEndToEnd, ADoubleTapPaysForOneProductOnly) {
    const auto& [section, mishap] = GetParam();
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ui::ShowShop(section);
    Step(1);
    const Handle<ProductCard> card = FindCard();
    ASSERT_TRUE(card);
    const Money price = card->Product()->Price().GetMoneyPrice(), before = Purse();
    for (const Fault& fault : mishap.Faults) Server.AddFault(fault);
    const glm::vec2 button = ToWindowPixels(card->BuyButton->Object().World().Position);
    for (int taps = 0; taps < 2; ++taps) Hand.Tap(button);
    Step(0.5);  // a question about the price ignores taps right after it has opened
    if (const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>(); question->IsActive())
        for (int taps = 0; taps < 2; ++taps)
            Hand.Tap(ToWindowPixels(question->PriceButton->World().Position));
    ASSERT_TRUE(ConfirmsMessagesUntil()) << "input stays blocked";
    ASSERT_TRUE(LogsInAgain());
    const Money paid = before - Purse();
    const bool isRefused = std::string_view(mishap.Name) == "ServerError";
    EXPECT_EQ(price.Real > 0 ? paid.Real : paid.Virtual, isRefused ? 0 : price.Real + price.Virtual);
}

INSTANTIATE_TEST_SUITE_P(
    Mishaps, ShopButtonsEndToEnd,
    testing::Combine(testing::Values(ShopProductType::Upgrade, ShopProductType::Resource,
                                     ShopProductType::PowerUp, ShopProductType::Chest),
                     testing::Values(Mishap{"None", {}},
                                     Mishap{"ServerError", {{.Kind = FaultKind::Status, .Value = 500}}},
                                     Mishap{"LostAnswer", {{.Kind = FaultKind::Drop}}},
                                     Mishap{"ExpiredSession", {{.Kind = FaultKind::Status, .Value = 401}}})),
    [](const auto& each) { return EnumName(std::get<0>(each.param)) + std::get<1>(each.param).Name; });

}  // namespace
}  // namespace kestrova::shop
