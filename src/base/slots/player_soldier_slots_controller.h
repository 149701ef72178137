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

RoomName GetRoom(SoldierState state);  // the room for soldiers in this state

/// Puts the player's soldiers into the slots among this object's children: the squad in a line in the headquarters, the
/// others in the room for their state.
class PlayerSoldierSlotsController : public Singleton<PlayerSoldierSlotsController> {
    COMPONENT(PlayerSoldierSlotsController, Component)
    FIELD(Handle<SceneObject>, SquadPivot)      // the parent of the squad's slots
    FIELD(Handle<SceneObject>, EvenSquadPivot)  // the pose of SquadPivot for an even number of soldiers
    FIELD(Handle<SceneObject>, OddSquadPivot)
    /// Seconds between a strong press and the request to the server.
    FIELD(float, DelayBeforeChangeStatus, 0.15f)
    kestrova::Random Random;

    using Slots = std::vector<Handle<SoldierSlot>>;

    Event<SoldierSlot&> SoldierSelected;  // raised when the player has tapped a soldier
    Event<const model::Soldier&> SoldierStatusHasChanged;
    Event<> SlotsUpdated;

    void Created() override;
    void FirstFrame() override;

    /// The slot with this soldier. If he has none, he replaces the soldier of his room who was shown longest ago. Null
    /// if he isn't in the army, or if his room has no slot for him.
    Handle<SoldierSlot> GetSlotWithSoldier(int soldierId);
    Handle<SoldierSlot> FindSlotWithSoldier(int soldierId) const;  // null if he has no slot
    Slots GetSlotsInRoom(RoomName room, const std::function<bool(const SoldierSlot&)>& condition = {}) const;
    void UpdateSlots();  // moves soldiers to their new slots, as soon as ArePlacesKept is false
    /// Delays UpdateSlots as long as the caller keeps the result, so that a soldier's animation isn't interrupted.
    [[nodiscard]] std::shared_ptr<const void> KeepPlaces() const { return places_; }
    bool ArePlacesKept() const { return places_.use_count() > 1; }

private:
    Routine UpdateSlotsWhenAllowed();
    void SetupSlots();
    void ClearSlots();
    void SetupSlotsForRoom(RoomName room);
    void SetupSlotsForFightingSquad();
    Handle<SoldierSlot> TakeSlot(Slots& free);
    std::vector<std::shared_ptr<model::Soldier>> GetSoldiersForRoom(RoomName room) const;
    bool CanStayInSlot(const SoldierSlot& slot) const;
    bool IsCameraInRoomOf(const SoldierSlot& slot) const;
    void Slot_Selected(SoldierSlot& slot);
    void Slot_PushedAway(SoldierSlot& slot);
    void ChangeSquadMembership(SoldierSlot& slot, int soldierId);
    void Army_SoldierStatusChanged(model::Soldier& soldier, SoldierState previousState);

    model::Army* army_ = nullptr;  // null if the scene was opened without the game
    Slots slots_;
    /// An empty slot that the player has tapped: the next soldier in this room gets it.
    Handle<SoldierSlot> selectedSlot_;
    std::optional<SoldierSlotsUsageStorage> usage_;
    const std::shared_ptr<const void> places_ = std::make_shared<const bool>(true);
    RoutineHandle update_;
};

}  // namespace kestrova::base
