#pragma once

#include "shop/screens/product_card.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::shop {

/// Whoever has watched a video that he did not ask for chooses what he gets for it.
class ForcibleAdvertisementRewardScreen : public ui::MenuScreen {
    COMPONENT(ForcibleAdvertisementRewardScreen, MenuScreen)
    FIELD(std::vector<Handle<ProductCard>>, Cards)

    void Created() override;
    void Setup(std::function<void()> onOver) { onOver_ = std::move(onOver); }
    void Show() override;
    void Back() override { GoOn(); }  // without any reward

private:
    void Choose(const ShopProduct& product);
    void GoOn();

    std::function<void()> onOver_;  // until it was called
};

}  // namespace kestrova::shop
