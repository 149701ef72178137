#include "tests/startup/startup_fixture.h"

#include "model/player/player.h"
#include "platform/emulated.h"
#include "shop/screens/popup_shop.h"
#include "shop/screens/product_card.h"
#include "shop/shop.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/shop.h"

namespace kestrova::startup {
namespace {

class OpenShopEndToEnd : public StartupTest {
protected:
    OpenShopEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
    }
    void OpenAt(ui::ShopProductType section) {
        Open();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        ASSERT_TRUE(Runs([] { return GameContext::Get<shop::Shop>().Purchases.ArePurchasesSupported(); }));
        ui::ShowShop(section);
    }
    /// As the player sees them; `Products` are those.
    std::vector<std::string> Names() {
        std::vector<std::string> found;
        Products.clear();
        for (SceneObject* each : ui::PopupManager::GetPopup<shop::PopupShop>()->Cards->Children()) {
            if (!each->IsActiveSelf()) continue;
            Products.push_back(each->Get<shop::ProductCard>()->Product());
            found.push_back(Products.back()->Name());
        }
        return found;
    }
    bool Buys(shop::ShopProduct& product) {
        std::optional<bool> isAcquired;
        product.Acquire([&](bool hasIt) { isAcquired = hasIt; });
        const bool isOver = Runs([&] { return isAcquired.has_value(); });
        Step();
        return isOver && *isAcquired;
    }

    std::vector<std::shared_ptr<shop::ShopProduct>> Products;
};

TEST_F(OpenShopEndToEnd, WhatStandsUnderTheFingerStaysThereAfterAPurchase) {
    OpenAt(ui::ShopProductType::Upgrade);
    // Whatever is improved costs more from then on, and would stand further back.
    for (int purchases = 0; purchases < 3; ++purchases) {
        const std::vector<std::string> before = Names();
        const auto found = std::ranges::find_if(Products, &shop::ShopProduct::CanAcquire);
        ASSERT_NE(found, Products.end());
        EXPECT_TRUE(Buys(**found));
        EXPECT_EQ(Names(), before);
    }
}

/// Payers are shown the dearest gold first, and no tiny packages: a second tap would cost a hundred times as much.
TEST_F(OpenShopEndToEnd, DearGoldDoesNotTakeThePlaceOfWhatWasBought) {
    OpenAt(ui::ShopProductType::Resource);
    std::vector<std::string> names = Names();
    const auto cheapest =
        std::ranges::find_if(Products, [](const auto& each) { return each->Id.ends_with(".somecoins"); });
    ASSERT_NE(cheapest, Products.end());
    names.erase(names.begin() + (cheapest - Products.begin()));
    EXPECT_TRUE(Buys(**cheapest));
    EXPECT_EQ(Names(), names);
}

}  // namespace
}  // namespace kestrova::startup
