#pragma once

#include "engine/ui/scroll_view.h"
#include "shop/screens/product_shelf.h"
#include "shop/screens/shop_tab.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// The shop: a tab for each section, and the product cards of the open section.
class PopupShop : public ui::Popup {
    COMPONENT(PopupShop, Popup)
    FIELD(std::vector<Handle<ShopTab>>, Tabs)
    FIELD(Handle<ScrollView>, Strip)
    FIELD(Handle<ProductShelf>, Cards)
    FIELD(Handle<SceneObject>, Light)  // shown if the section has fewer than three cards
    FIELD(Handle<SceneObject>, VipStatus)
    FIELD(Handle<Label>, VipTimer)
    FIELD(Handle<Button>, ChestsButton)
    FIELD(Handle<Label>, ChestsCount)

    void Created() override;
    void Show() override;  // opens the section of GetInitialProductsType
    void Show(ShopProductType section);
    void Show(ResourceType resource);
    void Show(const ShopProduct& product);
    void Hide() override;
    ShopProductType Section() const { return section_; }  // the open section
    /// Call it when `count` bought chests start to fly to ChestsButton. The number on the button doesn't include them
    /// until ChestArrived was called for each of them.
    void AwaitChests(int count);
    void ChestArrived() { AwaitChests(-1); }

private:
    void Tab_Clicked(const ShopTab& tab);
    void Enter(ShopProductType section);
    void SwitchSection(ShopProductType section);
    void ShowCards();
    void MarkNextStep() const;
    void ShowTabs() const;
    void ShowFooter() const;
    void Refresh();
    void Products_Updated();
    void DealCards(int first) const;
    void ScrollTo(const std::function<bool(const ShopProduct&)>& isWanted);
    void ScrollTo(const ShopProduct& product);
    Routine MarkNewArrivalsSeen(ShopProductType section);
    Routine WaitForStore();

    ShopProductType section_ = ShopProductType::Resource;
    /// The product to whose card the shop has scrolled; null: the first card.
    std::shared_ptr<ShopProduct> aim_;
    int chestsOnTheWay_ = 0;
    bool hasAwaitedStore_ = false;
    double hiddenAt_ = -1'000;  // when the shop was last closed, in seconds
};

void ShowShop(const ShopProduct& product);  // scrolled to the product's card

}  // namespace kestrova::shop
