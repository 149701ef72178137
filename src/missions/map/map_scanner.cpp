#include "missions/map/map_scanner.h"

#include "engine/templates/register_component.h"

namespace kestrova::missions {

REGISTER_COMPONENT(MissionButtonPlaceholder)
REGISTER_COMPONENT(MapScanner)

void MapScanner::SwitchMap(BattleTableMapType mapType) {
    WorldMap->SetActive(mapType == BattleTableMapType::WorldMap);
    MissionsMap->SetActive(mapType == BattleTableMapType::Campaign1Map);
}

void MapScanner::StartScan() {
    CancelScan();
    Scan->Object().SetActive(true);
    Scan->State(Scan->DefaultClip).SetNormalizedSpeed(SCAN_NORM_SPEED);
    scan_ = StartRoutine(FinishScan());
}

void MapScanner::CancelScan() {
    scan_.Stop();
    Scan->Object().SetActive(false);
}

Routine MapScanner::FinishScan() {
    co_await NextFrame();
    co_await Until([this] { return !Scan->IsPlaying(); });
    Scan->Object().SetActive(false);
    ScanFinished.Raise();
}

}  // namespace kestrova::missions
