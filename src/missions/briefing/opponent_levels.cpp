#include "missions/briefing/opponent_levels.h"

#include "engine/templates/register_component.h"
#include "engine/ui/widgets.h"
#include "engine/ui/world_mark.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"

namespace kestrova::missions {

REGISTER_COMPONENT(OpponentLevels)

void OpponentLevels::Show(const Briefing& briefing) {
    const bool isArmy = !briefing.Level;
    Object().SetActive(isArmy);
    if (isArmy) Refresh();
}

void OpponentLevels::Refresh() {
    const auto fill = [this](WorldMark& mark, const Handle<scene::SoldierSlot>& slot) {
        mark.Place = slot->Object().World().Position + Offset;
        mark.Object().GetBelow<Label>()->Text = std::to_string(slot->Soldier()->Level);
    };
    FillRows<WorldMark>(Object(), Mark, AnotherArmySoldierSlotsController::Instance()->Slots(), fill);
}

}  // namespace kestrova::missions
