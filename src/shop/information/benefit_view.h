#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "shop/information/shop_product_info.h"
#include "ui/skills/skill_icon.h"

namespace kestrova::shop {

/// A row that describes one benefit of a product.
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

/// Fills the rows with the product's benefits and hides the rest. If there are too few rows, the last benefits are left
/// out. The colours depend on the kind of product.
void ShowBenefits(const std::vector<Handle<ShopProductBenefitView>>& rows, const ShopProductInfo& info);

}  // namespace kestrova::shop
