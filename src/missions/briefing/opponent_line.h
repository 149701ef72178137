#pragma once

#include "records/missions_data.h"
#include "scene/cameras/camera_anchor.h"
#include "scene/cameras/side_stage.h"
#include "scene/slots/soldier_slot.h"

namespace kestrova::missions {

/// The squad that waits for the player, in a line before its outpost; people of the jungle on the shore of their island.
/// Whoever is there several times stands there once.
class OpponentLine : public Singleton<OpponentLine> {
    COMPONENT(OpponentLine, Component)
    FIELD(Handle<SceneObject>, Outpost)
    FIELD(Handle<SceneObject>, Shore)
    FIELD(Handle<SceneObject>, Line)
    FIELD(std::vector<Handle<scene::SoldierSlot>>, Slots)  // from the middle outwards
    FIELD(float, Step, 0.62f)                              // between two of them
    FIELD(glm::vec3, CloseUp, 0.46f, 0.66f, -2.1f)         // from where one of them is looked at

    Event<int> SoldierSelected;  // his place among the enemies

    void Created() override;

    void Show(const std::vector<model::MissionEnemySummary>& enemies);
    void Hide();

    /// The camera comes closer to one of them.
    void FocusOn(int place);
    int PlaceOf(const SceneObject& slot) const;
    std::vector<Handle<SceneObject>> GetSoldiersFromLeft() const;

private:
    void Clear();

    scene::PivotInfo overview_;
};

}  // namespace kestrova::missions
