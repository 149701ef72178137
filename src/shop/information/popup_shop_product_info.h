#pragma once

#include "shop/information/benefit_view.h"
#include "shop/screens/product_card.h"
#include "ui/popups/popup.h"

namespace kestrova::shop {

/// What a product holds, beside its card. Also an invitation to the shop.
class PopupShopProductInfo : public ui::Popup {
    COMPONENT(PopupShopProductInfo, Popup)
    FIELD(Handle<Label>, Summary)
    FIELD(Handle<ProductCard>, Card)
    FIELD(Handle<SceneObject>, Lights)  // behind the card
    FIELD(std::vector<Handle<ShopProductBenefitView>>, Rows)
    FIELD(Handle<Button>, RejectButton)
    FIELD(Handle<Button>, AcceptButton)
    FIELD(Handle<Label>, AcceptText)

    enum class ShowMode {
        Info = 1,       // the player has asked for it
        ImportantInfo,  // he must say that he has seen it
        Advertisement
    };

    void Created() override;
    void Setup(const ShopProductInfo& info, ShowMode mode, std::function<void()> onAccept = {});
    void Show() override;
    void Hide() override;
    void ShowExample() override;
    bool IsMandatory() const override { return mode_ == ShowMode::ImportantInfo; }

private:
    ShowMode mode_ = ShowMode::Info;
    std::shared_ptr<ShopProduct> product_;
    std::function<void()> onAccept_;
    bool isAccepted_ = false;
};

}  // namespace kestrova::shop
