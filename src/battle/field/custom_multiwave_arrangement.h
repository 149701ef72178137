#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"

namespace kestrova::battle {

/// In one wave of one mission the enemies start at this object's place, all at the same time, and run to their cells by
/// way of IntermediateArrangementPoint.
class CustomMultiwaveArrangement : public Singleton<CustomMultiwaveArrangement> {
    COMPONENT(CustomMultiwaveArrangement, Component)
    FIELD(std::string, MissionId)
    FIELD(int, WaveNumber, 1)
    FIELD(float, CustomArrangementDelay, 0.3f)  // seconds before the enemies run
    FIELD(Handle<SceneObject>, IntermediateArrangementPoint)

    /// The arrangement for the current wave; null if the wave has none.
    static Handle<CustomMultiwaveArrangement> OfThisWave();
};

}  // namespace kestrova::battle
