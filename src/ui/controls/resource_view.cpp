#include "ui/controls/resource_view.h"

#include "engine/templates/register_component.h"
#include "ui/controls/price_view.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ResourceView)

void ResourceView::ShowResource(ResourceType type, int amount) {
    Amount->Text = std::to_string(amount);
    if (!Icon) return;
    Icon->Image = SpriteOf(type);
    Icon->HasNaturalSize = true;
    Icon->Object().SetLocalScale(glm::vec3(PriceIconSizeFactor));
}

}  // namespace kestrova::ui
