#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "shop/products/shop_product.h"
#include "shop/screens/shop_tab.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

class ProductCard;
class Shop;

/// The shop: a tab for each section, and the cards of the one that is open.
class PopupShop : public ui::Popup {
    COMPONENT(PopupShop, Popup)
    FIELD(Handle<Layout>, Sections)
    FIELD(std::vector<Handle<ShopTab>>, Tabs)
    FIELD(Handle<ScrollView>, Strip)
    FIELD(Handle<SceneObject>, Cards)
    FIELD(Handle<SceneObject>, Light)  // behind a card or two; between many it would only glimmer
    FIELD(Handle<SceneObject>, VipStatus)
    FIELD(Handle<Label>, VipTimer)
    FIELD(Handle<Button>, ChestsButton)
    FIELD(Handle<Label>, ChestsCount)
    FIELD(Template, Card, "product_card")

    void Created() override;
    void Show() override;  // where something is new
    void Show(ShopProductType section);
    void Show(ResourceType resource);
    void Show(const ShopProduct& product);
    void Hide() override;
    ShopProductType Section() const { return section_; }  // the one that is open

private:
    void Tab_Clicked(const ShopTab& tab);
    void Open(ShopProductType section);
    ShopProducts Products();
    void ShowCards();
    void TurnOthersBack(ProductCard& turned);
    void ShowTabs() const;
    void ShowFooter() const;
    void Refresh();
    void Products_Updated();
    void ScrollTo(const std::function<bool(const ShopProduct&)>& isWanted);
    Routine ForgetNewArrivals(ShopProductType section);

    ShopProductType section_ = ShopProductType::Resource;
    std::vector<std::string> order_;  // in which its products stand
    Connection shown_;
};

void ShowShop(const ShopProduct& product);  // with its card in sight

}  // namespace kestrova::shop
