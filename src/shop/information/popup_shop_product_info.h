#pragma once

#include "shop/information/popup_product_info.h"

namespace kestrova::shop {

/// Describes a product of the shop. As an advertisement it also leads to the shop.
class PopupShopProductInfo : public PopupProductInfo {
    COMPONENT(PopupShopProductInfo, PopupProductInfo)
    FIELD(Handle<Label>, Summary)
    FIELD(Handle<Button>, RejectButton)
    FIELD(Handle<Button>, AcceptButton)
    FIELD(Handle<Label>, AcceptText)

    enum class ShowMode {
        Info = 1,       // opened by the player
        ImportantInfo,  // opened by the game; the player must confirm it
        Advertisement
    };

    void Created() override;
    void Setup(const ShopProductInfo& info, ShowMode mode, std::function<void()> onAccept = {});
    void Hide() override;
    void ShowExample() override;
    bool IsMandatory() const override { return mode_ == ShowMode::ImportantInfo; }

private:
    ShowMode mode_ = ShowMode::Info;
    std::function<void()> onAccept_;
    bool isAccepted_ = false;
};

}  // namespace kestrova::shop
