#pragma once

#include "engine/animation/clip_player.h"
#include "engine/core.h"
#include "foundation/game/battle_location.h"
#include "foundation/game/mission_type.h"

namespace kestrova::missions {

/// A place of the world map on which missions of some kinds can lie.
class MissionButtonPlaceholder : public Component {
    COMPONENT(MissionButtonPlaceholder, Component)
    FIELD(MissionType, Kinds)
    FIELD(BattleLocationName, Location, BattleLocationName::London)  // where a raid on it is fought

    bool CanPlaceMission(MissionType type) const { return IsAllFlagsSet(Kinds, type); }
};

ENUM(BattleTableMapType, WorldMap = 1, Campaign1Map)

/// The table with the maps. A sweep runs over it before anything new appears there.
class MapScanner : public Singleton<MapScanner> {
    COMPONENT(MapScanner, Component)
    static constexpr float SCAN_NORM_SPEED = 1.15f;  // sweeps in a second
    FIELD(Handle<SceneObject>, WorldMap)
    FIELD(Handle<SceneObject>, MissionsMap)
    FIELD(Handle<ClipPlayer>, Scan)
    FIELD(std::vector<Handle<MissionButtonPlaceholder>>, Places)  // the best ones first

    Event<> ScanFinished;  // not of one that was cancelled, or began anew

    void SwitchMap(BattleTableMapType mapType);
    void StartScan();
    void CancelScan();
    bool IsScanning() const { return Scan->Object().IsActiveSelf(); }

private:
    Routine FinishScan();

    RoutineHandle scan_;
};

}  // namespace kestrova::missions
