#include "missions/briefing/enemy_counts.h"

#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "foundation/format.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"

namespace kestrova::missions {

REGISTER_COMPONENT(EnemyCount)
REGISTER_COMPONENT(EnemyCounts)

void EnemyCounts::Show(const Briefing& briefing) {
    const auto places = AnotherArmySoldierSlotsController::Instance()->Slots();
    std::size_t place = 0;
    FillRows<EnemyCount>(
        Object(), Row, briefing.Enemies, [&](EnemyCount& row, const model::MissionEnemySummary& enemy) {
            row.Object().SetActive(enemy.Count > 1 && place < places.size());
            row.Count->Text = Format("x{0}", enemy.Count);
            if (place < places.size())
                row.Object().Get<WorldMark>()->Place = places[place]->Object().World().Position + Offset;
            ++place;
        });
}

}  // namespace kestrova::missions
