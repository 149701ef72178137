#include "ui/controls/resource_view.h"

#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "ui/controls/price_view.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ResourceView)

void ResourceView::ShowResource(ResourceType type, int amount) {
    Amount->Text = InGroupsOfThree(amount);
    if (!Icon) return;
    Icon->Image = GetSpriteName(type);
    Icon->HasNaturalSize = true;
    Icon->Object().SetLocalScale(glm::vec3(PriceIconSizeFactor));
}

}  // namespace kestrova::ui
