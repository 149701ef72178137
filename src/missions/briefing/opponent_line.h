#pragma once

#include "records/missions_data.h"
#include "scene/cameras/side_stage.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::missions {

/// The squad that waits for the player, in a line before its outpost. Whoever is there several times stands there once.
class OpponentLine : public Singleton<OpponentLine> {
    COMPONENT(OpponentLine, Component)
    FIELD(Handle<SceneObject>, Line)
    FIELD(std::vector<Handle<scene::SoldierSlot>>, Slots)  // from the middle outwards
    FIELD(float, Step, 0.62f)                              // between two of them

    Event<const model::AbstractSoldierData&> SoldierSelected;

    void Created() override;

    void Show(const std::vector<model::MissionEnemySummary>& enemies);
    void Hide();

private:
    void Clear();
};

}  // namespace kestrova::missions
