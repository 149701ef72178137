#include "ui/layouts/ui_centering.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UICenterTable)
REGISTER_COMPONENT(UICenterWidgets)

void UICenterTable::Place() {
    Table->RepositionNow();
    SceneObject& table = Table->Object();
    const Box contents = BoundsOf(table, table);
    if (const Handle<Widget> widget = Object().Get<Widget>()) widget->Resize(glm::trunc(contents.Size()));
    const glm::vec3 place = table.Local().Position;
    table.SetLocalPosition(
        {CenterByX ? -contents.Center().x : 0, CenterByY ? -contents.Center().y : place.y, place.z});
}

void UICenterWidgets::Place() {
    const std::vector<SceneObject*> children = Object().Children();
    std::optional<Box> around;
    for (const SceneObject* each : children) {
        if (!each->IsActiveSelf()) continue;
        const Box box = BoundsOf(*each, Object());
        around = around ? Box{glm::min(around->Min, box.Min), glm::max(around->Max, box.Max)} : box;
    }
    if (!around) return;
    const glm::vec3 way{CenterByX ? -around->Center().x : 0, CenterByY ? -around->Center().y : 0, 0};
    for (SceneObject* each : children) each->SetLocalPosition(each->Local().Position + way);
}

}  // namespace kestrova::ui
