#include "missions/briefing/another_army_soldier_slots_controller.h"

#include "engine/templates/register_component.h"
#include "foundation/collections.h"
#include "scene/soldiers/soldier_assembler.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::missions {

REGISTER_COMPONENT(AnotherArmySoldierSlotsController)

void AnotherArmySoldierSlotsController::Created() {
    Navigation->SetSlots({});
    Listen(Navigation->SoldierSelected, [this](const scene::SoldierSlot& slot) {
        AudioController::PlayUISfx(AudioKeys::UISfx::ButtonClick);
        SoldierSelected.Raise(IndexOf(slot.Object()));
    });
}

static bool IsSameEnemy(const Handle<scene::SoldierSlot>& slot, const model::MissionEnemySummary& enemy) {
    const model::AbstractSoldierData &one = *slot->Soldier(), &other = enemy.Soldier;
    return one.FullName == other.FullName && one.Class == other.Class && one.Level == other.Level &&
           one.EquippedWeapon() == other.EquippedWeapon();
}

void AnotherArmySoldierSlotsController::Show(const std::vector<model::MissionEnemySummary>& army,
                                             Relation relation, BattleLocationName place) {
    Object().Get<scene::SideStage>()->Show();
    ShowPlace(place);
    Line->Object().SetActive(true);
    EmptyCamp->SetActive(army.empty());
    const bool isSameRelation = std::exchange(relation_, relation) == relation;
    if (isSameRelation && std::ranges::equal(Slots(), army, IsSameEnemy))
        return Navigation->ReleaseCameraFocus();
    std::vector<model::AbstractSoldierData> soldiers;
    for (const model::MissionEnemySummary& each : army) soldiers.push_back(each.Soldier);
    Line->SetSoldiers(soldiers);
    if (relation == Relation::Opponents)
        for (const Handle<scene::SoldierSlot>& each : Slots())
            SoldierAssembler::DressAsOpponent(*each->Avatar(), each->Soldier()->Class);
    Navigation->SetSlots(Slots());
}

void AnotherArmySoldierSlotsController::ShowPlace(BattleLocationName place) {
    if (std::exchange(place_, place) != place) {
        if (surroundings_) surroundings_->Destroy();
        surroundings_ = Places.at(std::size_t(place) - 1).Create(Object());
        if (const auto light = surroundings_->GetBelow<Surroundings>())
            light->ShadowCentre += Object().World().Position;
    }
    surroundings_->SetActive(true);
}

void AnotherArmySoldierSlotsController::Hide() {
    if (surroundings_) surroundings_->SetActive(false);
    Line->Object().SetActive(false);
    Object().Get<scene::SideStage>()->Hide();
}

void AnotherArmySoldierSlotsController::FocusOn(int place) {
    Navigation->Focus(*Slots().at(std::size_t(place)));
}

int AnotherArmySoldierSlotsController::IndexOf(const SceneObject& slot) const {
    return FindIndex(Slots(), [&](const auto& each) { return &each->Object() == &slot; });
}

std::vector<Handle<SceneObject>> AnotherArmySoldierSlotsController::GetSoldiersFromLeft() const {
    std::vector<Handle<SceneObject>> row;
    for (const auto& slot : Slots()) row.push_back(slot->Object());
    std::ranges::sort(row, {}, [](const auto& slot) { return slot->World().Position.x; });
    return row;
}

}  // namespace kestrova::missions
