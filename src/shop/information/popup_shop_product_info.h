#pragma once

#include "shop/information/popup_product_info.h"

namespace kestrova::shop {

/// What a product of the shop holds. Also an invitation to go there.
class PopupShopProductInfo : public PopupProductInfo {
    COMPONENT(PopupShopProductInfo, PopupProductInfo)
    FIELD(Handle<Label>, Summary)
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
    void Hide() override;
    void ShowExample() override;
    bool IsMandatory() const override { return mode_ == ShowMode::ImportantInfo; }

private:
    ShowMode mode_ = ShowMode::Info;
    std::function<void()> onAccept_;
    bool isAccepted_ = false;
};

}  // namespace kestrova::shop
