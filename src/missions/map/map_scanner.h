#pragma once

#include "engine/animation/clip_player.h"
#include "engine/core.h"
#include "foundation/game/battle_location.h"
#include "foundation/game/mission_type.h"

namespace kestrova::missions {

/// A place on the world map for a button. `Kinds` are the missions that can appear there.
class MissionButtonPlaceholder : public Component {
    COMPONENT(MissionButtonPlaceholder, Component)
    FIELD(MissionType, Kinds)
    FIELD(BattleLocationName, Location, BattleLocationName::London)  // where a raid at this place is fought

    bool CanPlaceMission(MissionType type) const { return IsAllFlagsSet(Kinds, type); }
};

ENUM(BattleTableMapType, WorldMap = 1, Campaign1Map)

/// The battle table with the world map and the campaign's map. A scan animation runs over it before new missions
/// appear.
class MapScanner : public Singleton<MapScanner> {
    COMPONENT(MapScanner, Component)
    static constexpr float SCAN_NORM_SPEED = 1.15f;  // scans per second
    FIELD(Handle<SceneObject>, WorldMap)
    FIELD(Handle<SceneObject>, MissionsMap)
    FIELD(Handle<ClipPlayer>, Scan)
    FIELD(std::vector<Handle<MissionButtonPlaceholder>>, Places)  // missions take the first free one

    Event<> ScanFinished;  // not raised if the scan was cancelled or restarted

    void SwitchMap(BattleTableMapType mapType);
    void StartScan();
    void CancelScan();
    bool IsScanning() const { return Scan->Object().IsActiveSelf(); }

private:
    Routine FinishScan();

    RoutineHandle scan_;
};

}  // namespace kestrova::missions
