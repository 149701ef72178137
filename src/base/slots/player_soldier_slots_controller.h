#pragma once

#include "scene/slots/soldier_slot.h"
#include "base/slots/soldier_slots_usage_storage.h"
#include "engine/singleton.h"
#include "foundation/random.h"

namespace kestrova::model {
class Army;
class Soldier;
}  // namespace kestrova::model

namespace kestrova::base {

using scene::SoldierSlot;

RoomName GetRoom(SoldierState state);  // where soldiers in that state are

/// Puts the player's soldiers into the slots below this object: the squad in line before the headquarters, everybody
/// else where there is room for him.
class PlayerSoldierSlotsController : public Singleton<PlayerSoldierSlotsController> {
    COMPONENT(PlayerSoldierSlotsController, Component)
    FIELD(Handle<SceneObject>, SquadPivot)      // carries the squad's slots
    FIELD(Handle<SceneObject>, EvenSquadPivot)  // where it stands for an even number of fighters
    FIELD(Handle<SceneObject>, OddSquadPivot)
    FIELD(float, DelayBeforeChangeStatus, 0.15f)  // seconds between a push and its effect
    kestrova::Random Random;

    using Slots = std::vector<Handle<SoldierSlot>>;

    Event<SoldierSlot&> SoldierSelected;  // the player has tapped him
    Event<const model::Soldier&> SoldierStatusHasChanged;
    Event<> SlotsUpdated;

    void Created() override;
    void FirstFrame() override;

    /// He gets a place if he has none, for somebody who was asked for longer ago. None: the army does not know him.
    Handle<SoldierSlot> GetSlotWithSoldier(int soldierId);
    Handle<SoldierSlot> FindSlotWithSoldier(int soldierId) const;  // none: he has no place
    Slots GetSlotsInRoom(RoomName room, const std::function<bool(const SoldierSlot&)>& condition = {}) const;
    void UpdateSlots();  // once all may move
    /// Whoever is celebrated would be cut off: nobody moves as long as somebody keeps this.
    [[nodiscard]] std::shared_ptr<const void> KeepPlaces() const { return places_; }
    bool ArePlacesKept() const { return places_.use_count() > 1; }

private:
    Routine BringAllToTheirPlaces();
    void SetupSlots();
    void ClearSlots();
    void SetupSlotsForRoom(RoomName room);
    void SetupSlotsForFightingSquad();
    Handle<SoldierSlot> TakeSlot(Slots& free);
    std::vector<std::shared_ptr<model::Soldier>> SoldiersIn(RoomName room) const;
    bool IsHisBed(const SoldierSlot& slot) const;
    bool IsWatched(const SoldierSlot& slot) const;
    void Slot_Selected(SoldierSlot& slot);
    void Slot_PushedAway(SoldierSlot& slot);
    void PushAway(SoldierSlot& slot, int soldierId);
    void Army_SoldierStatusChanged(model::Soldier& soldier, SoldierState previousState);

    model::Army* army_ = nullptr;  // none: somebody looks at the base alone
    Slots slots_;
    Handle<SoldierSlot> selectedSlot_;  // the player wants the next one of its room there
    std::optional<SoldierSlotsUsageStorage> usage_;
    const std::shared_ptr<const void> places_ = std::make_shared<const bool>(true);
    RoutineHandle update_;
};

}  // namespace kestrova::base
