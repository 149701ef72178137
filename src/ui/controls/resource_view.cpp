#include "ui/controls/resource_view.h"

#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/errors.h"
#include "foundation/format.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ResourceView)

static std::string SpriteOf(ResourceType type) {
    using namespace Constants::Sprites;
    switch (type) {
        case ResourceType::Gold: return GOLD_ICON;
        case ResourceType::Cash: return CASH_ICON;
        case ResourceType::SkillPoints: return STAR_ICON;
        case ResourceType::SoldierXP: return SOLDIER_EXPERIENCE_ICON;
    }
    throw ArgumentError(Format("There is no resource of type {0}.", type));
}

void ResourceView::ShowResource(ResourceType type, int amount) {
    Amount->Text = std::to_string(amount);
    if (!Icon) return;
    Icon->Image = SpriteOf(type);
    Icon->HasNaturalSize = true;
    Icon->Object().SetLocalScale(glm::vec3(PriceIconSizeFactor));
}

}  // namespace kestrova::ui
