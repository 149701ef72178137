#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "engine/templates/templates.h"
#include "foundation/game/room.h"
#include "records/army_data.h"

namespace kestrova::scene {
class TapInteractiveObject;
}

namespace kestrova::scene {

/// The base class of conditions that lock a SoldierSlot. Belongs to the slot's object.
class SoldierSlotLock : public Component {
    COMPONENT(SoldierSlotLock, Component)
    virtual bool IsLocked() const { return false; }
};

/// A place where a soldier stands, lies or trains. The player can tap him, or push him away with a strong press.
class SoldierSlot : public Component {
    COMPONENT(SoldierSlot, Component)
    FIELD(RoomName, Room, RoomName::Headquarters)
    FIELD(int, SlotIndex)    // index in the squad's line, from 0
    FIELD(bool, IsPriority)  // whether this slot is filled before the other slots of its room
    /// The soldier's template. It decides what he does in this slot, e.g. lie in bed.
    FIELD(Template, Figure, "trooper")
    FIELD(std::string, StartAnimation, "ready")  // the trigger of the soldier's first animation
    FIELD(Handle<SceneObject>, SoldierPivot)
    FIELD(Handle<SceneObject>, CameraPivot)  // the camera's pose while the soldier's screen is open
    OPTIONAL(Handle<TapInteractiveObject>, Touch)
    FIELD(Template, DustEffect, "dust")

    Event<SoldierSlot&> Selected, PushedAway;
    Event<> SoldierPlaced, SoldierRested, SoldierRemoved;

    void Created() override;

    const std::optional<model::AbstractSoldierData>& Soldier() const { return soldier_; }
    bool IsEmpty() const { return !soldier_; }
    bool Holds(int soldierId) const { return soldier_ && soldier_->Id == soldierId; }
    bool IsLocked() const;
    Handle<SceneObject> Avatar() const { return avatar_; }
    bool IsAtWork() const { return soldier_ && !isResting_; }

    /// Creates the soldier's avatar. For a soldier of the player's army pass his own data instead of a copy: the avatar
    /// then follows their changes. Throws InvalidOperationError if the slot is locked or occupied.
    void SetSoldier(const model::AbstractSoldierData& soldier);
    void Dress(SoldierGrade grade);  // shows the soldier in the clothes of this grade
    /// Takes over a soldier with his existing avatar, which stays where it is until the caller moves it. Throws
    /// InvalidOperationError if the slot is locked.
    void AssignSoldier(const model::AbstractSoldierData& soldier, SceneObject& avatar);
    void RemoveSoldier();
    void SetInteractive(bool isInteractive);
    void PlaySoldierAnimation(const std::string& trigger);
    void ShowDustEffect() const;
    void TakeOffBandages() const;  // call it after the soldier's healing
    /// Ends the soldier's training animation; he stands in the slot until he is removed.
    void StopTrainingAnimation();

private:
    void ThrowUnusable(const char* reason) const;

    std::optional<model::AbstractSoldierData> soldier_;
    Handle<SceneObject> avatar_;
    bool isResting_ = false;
};

}  // namespace kestrova::scene
