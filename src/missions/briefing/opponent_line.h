#pragma once

#include "records/missions_data.h"
#include "scene/cameras/side_stage.h"
#include "scene/slots/slots_line_navigation.h"
#include "scene/slots/soldier_slots_creator.h"

namespace kestrova::missions {

/// The squad that waits for the player, in a line before its outpost; people of the jungle on the shore of their island.
/// Whoever is there several times stands there once.
class OpponentLine : public Singleton<OpponentLine> {
    COMPONENT(OpponentLine, Component)
    FIELD(Handle<SceneObject>, Outpost)
    FIELD(Handle<SceneObject>, Shore)
    FIELD(Handle<SceneObject>, EmptyCamp)  // of an army without soldiers
    FIELD(Handle<scene::SoldierSlotsCreator>, Line)
    FIELD(Handle<scene::SlotsLineNavigation>, Navigation)

    Event<int> SoldierSelected;  // his place among the enemies

    void Created() override;

    /// Those who stand there already stay as they are, and the camera glides back from whoever it has looked at.
    void Show(const std::vector<model::MissionEnemySummary>& enemies);
    void Hide();

    /// The camera comes closer to one of them.
    void FocusOn(int place);
    std::vector<Handle<scene::SoldierSlot>> Slots() const { return Line->GetFilledSlots(); }
    int PlaceOf(const SceneObject& slot) const;
    std::vector<Handle<SceneObject>> GetSoldiersFromLeft() const;
};

}  // namespace kestrova::missions
