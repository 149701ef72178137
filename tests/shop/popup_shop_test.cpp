#include "tests/startup/startup_fixture.h"

#include "model/player/player.h"
#include "shop/screens/popup_shop.h"
#include "shop/screens/product_card.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/shop.h"

namespace kestrova::startup {
namespace {

class OpenShopEndToEnd : public StartupTest {
protected:
    OpenShopEndToEnd() : StartupTest(local_server::StartPreset::Late) {}
};

TEST_F(OpenShopEndToEnd, WhatStandsUnderTheFingerStaysThereAfterAPurchase) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ui::ShowShop(ui::ShopProductType::Upgrade);
    const auto popup = ui::PopupManager::GetPopup<shop::PopupShop>();
    std::vector<std::shared_ptr<shop::ShopProduct>> products;
    const auto names = [&] {
        std::vector<std::string> found;
        products.clear();
        for (SceneObject* each : popup->Cards->Children()) {
            if (!each->IsActiveSelf()) continue;
            products.push_back(each->Get<shop::ProductCard>()->Product());
            found.push_back(products.back()->Name());
        }
        return found;
    };
    // Whatever is improved costs more from then on, and would stand further back.
    for (int purchases = 0; purchases < 3; ++purchases) {
        const std::vector<std::string> before = names();
        const auto found = std::ranges::find_if(products, &shop::ShopProduct::CanAcquire);
        ASSERT_NE(found, products.end());
        std::optional<bool> isAcquired;
        (*found)->Acquire([&](bool hasIt) { isAcquired = hasIt; });
        ASSERT_TRUE(Runs([&] { return isAcquired.has_value(); }));
        EXPECT_TRUE(*isAcquired);
        Step();
        EXPECT_EQ(names(), before);
    }
}

}  // namespace
}  // namespace kestrova::startup
