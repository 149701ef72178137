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

/// Says of the slot beside it whether it can be used.
class SoldierSlotLock : public Component {
    COMPONENT(SoldierSlotLock, Component)
    virtual bool IsLocked() const { return false; }
};

/// A place where a soldier stands, sits or trains. He can be tapped, and pushed away by a strong press.
class SoldierSlot : public Component {
    COMPONENT(SoldierSlot, Component)
    FIELD(RoomName, Room, RoomName::Headquarters)
    FIELD(int, SlotIndex)                        // in the squad's line, from 0
    FIELD(bool, IsPriority)                      // filled before the others of its room
    FIELD(Template, Figure, "trooper")           // says what he does here
    FIELD(std::string, StartAnimation, "ready")  // the trigger with which he begins
    FIELD(Handle<SceneObject>, SoldierPivot)
    FIELD(Handle<SceneObject>, CameraPivot)  // from where he is looked at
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

    /// The figure follows a soldier of the player's army if these are his own data, no copy. A locked or occupied slot is an
    /// InvalidOperationError.
    void SetSoldier(const model::AbstractSoldierData& soldier);
    void Dress(SoldierGrade grade);  // in the clothes of another grade than his own
    /// He comes with his own figure, which stays where it is until the caller moves it.
    void AssignSoldier(const model::AbstractSoldierData& soldier, SceneObject& avatar);
    void RemoveSoldier();
    void SetInteractive(bool isInteractive);
    void PlaySoldierAnimation(const std::string& trigger);
    void ShowDustEffect() const;
    void TakeOffBandages() const;  // he is well again
    void Rest();                   // he has done his work here, and stands at ease until he goes

private:
    void Refuse(const char* reason) const;

    std::optional<model::AbstractSoldierData> soldier_;
    Handle<SceneObject> avatar_;
    bool isResting_ = false;
};

}  // namespace kestrova::scene
