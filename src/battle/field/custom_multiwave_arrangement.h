#pragma once

#include "engine/singleton.h"
#include "engine/templates/fields.h"

namespace kestrova::battle {

/// In one wave of one mission the enemies come from this object's place, all at once, and not straight to their cells.
class CustomMultiwaveArrangement : public Singleton<CustomMultiwaveArrangement> {
    COMPONENT(CustomMultiwaveArrangement, Component)
    FIELD(std::string, MissionId)
    FIELD(int, WaveNumber, 1)
    FIELD(float, CustomArrangementDelay, 0.3f)  // seconds before they run
    FIELD(Handle<SceneObject>, IntermediateArrangementPoint)

    /// None: an ordinary wave.
    static Handle<CustomMultiwaveArrangement> OfThisWave();
};

}  // namespace kestrova::battle
