#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "shop/information/shop_product_info.h"
#include "ui/skills/skill_icon.h"

namespace kestrova::shop {

/// A row of what a product holds.
class ShopProductBenefitView : public Component {
    COMPONENT(ShopProductBenefitView, Component)
    FIELD(Handle<Sprite>, Ground)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<ui::SkillIcon>, Card)
    FIELD(Handle<Label>, Name)
    FIELD(Handle<Label>, Description)
    FIELD(Handle<SceneObject>, Compensation)
    FIELD(Handle<Label>, Amount)

    void Show(const ShopProductBenefit& benefit, Color ground);
};

/// Shows as many as there are rows; their colours tell what kind of product it is.
void ShowBenefits(const std::vector<Handle<ShopProductBenefitView>>& rows, const ShopProductInfo& info);

}  // namespace kestrova::shop
