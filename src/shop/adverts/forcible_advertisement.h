#pragma once

#include "shop/screens/product_card.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::shop {

/// The player chooses one of three rewards after a video that the game has shown by itself after a battle.
class ForcibleAdvertisementRewardScreen : public ui::MenuScreen {
    COMPONENT(ForcibleAdvertisementRewardScreen, MenuScreen)
    FIELD(std::vector<Handle<ProductCard>>, Cards)

    void Created() override;
    void Setup(std::function<void()> onOver) { onOver_ = std::move(onOver); }
    void Show() override;
    void Back() override { GoOn(); }  // continues without a reward

private:
    void Choose(const ShopProduct& product);
    void GoOn();

    std::function<void()> onOver_;  // continues after this screen; called once, then empty
};

}  // namespace kestrova::shop
