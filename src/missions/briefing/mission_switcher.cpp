#include "missions/briefing/mission_switcher.h"

#include "engine/templates/register_component.h"
#include "missions/briefing/mission_briefing_screen.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::missions {

REGISTER_COMPONENT(MissionSwitcher)
REGISTER_COMPONENT(BriefingArrows)

void BriefingArrows::Created() {
    Listen(Object().Get<MissionSwitcher>()->Moved, [](const model::MissionKey& mission) {
        ui::MenuScreensController::GetScreen<MissionBriefingScreen>().SetMission(mission);
    });
}

void BriefingArrows::Show(const Briefing& briefing) {
    Object().SetActive(briefing.AllMissions.size() > 1);
    const Handle<MissionSwitcher> switcher = Object().Get<MissionSwitcher>();
    switcher->Initialize(briefing.AllMissions);
    switcher->SetCurrentObject(briefing.Mission);
}

}  // namespace kestrova::missions
