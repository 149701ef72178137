#include "battle/field/custom_multiwave_arrangement.h"

#include "battle/field/battle_visualizer.h"
#include "engine/templates/register_component.h"

namespace kestrova::battle {

REGISTER_COMPONENT(CustomMultiwaveArrangement)

Handle<CustomMultiwaveArrangement> CustomMultiwaveArrangement::OfThisWave() {
    const Handle<CustomMultiwaveArrangement> special = Instance();
    if (!special || !BattleVisualizer::Instance()) return {};
    const Battle& battle = *BattleVisualizer::Instance()->CurrentBattle();
    const bool isMeant =
        battle.Settings().MissionId == special->MissionId && battle.CurrentWave() == special->WaveNumber;
    return isMeant ? special : Handle<CustomMultiwaveArrangement>();
}

}  // namespace kestrova::battle
