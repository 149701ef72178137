#pragma once

#include "records/missions_data.h"
#include "scene/cameras/side_stage.h"
#include "scene/slots/slots_line_navigation.h"
#include "scene/slots/soldier_slots_creator.h"

namespace kestrova::missions {

/// Shows a mission's enemies or a friend's army as 3D soldiers in a line. Several identical enemies are shown as one
/// soldier.
class AnotherArmySoldierSlotsController : public Singleton<AnotherArmySoldierSlotsController> {
    COMPONENT(AnotherArmySoldierSlotsController, Component)
    FIELD(std::vector<Template>, Places)   // the surroundings, in the order of BattleLocationName
    FIELD(Handle<SceneObject>, EmptyCamp)  // shown for an army without soldiers
    FIELD(Handle<scene::SoldierSlotsCreator>, Line)
    FIELD(Handle<scene::SlotsLineNavigation>, Navigation)

    enum class Relation { Opponents, Friends };
    Event<int> SoldierSelected;  // with his index in the army

    void Created() override;

    /// Shows the soldiers at this place. Opponents wear the same clothes as in battle. If these soldiers are already in
    /// the line, they are not created again, and the camera moves back to the whole line.
    void Show(const std::vector<model::MissionEnemySummary>& army, Relation relation,
              BattleLocationName place = BattleLocationName::MultiwaveDesert);
    void Hide();

    /// Moves the camera closer to the soldier at this index.
    void FocusOn(int place);
    std::vector<Handle<scene::SoldierSlot>> Slots() const { return Line->GetFilledSlots(); }
    int IndexOf(const SceneObject& slot) const;
    std::vector<Handle<SceneObject>> GetSoldiersFromLeft() const;

private:
    void ShowPlace(BattleLocationName place);

    Handle<SceneObject> surroundings_;
    std::optional<BattleLocationName> place_;  // the place that surroundings_ shows
    Relation relation_ = Relation::Opponents;
};

}  // namespace kestrova::missions
