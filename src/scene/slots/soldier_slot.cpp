#include "scene/slots/soldier_slot.h"

#include "engine/animation/animator.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "foundation/format.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/touch/tap_interactive_object.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierSlotLock)
REGISTER_COMPONENT(SoldierSlot)

constexpr float easeSeconds = 1;  // seconds to skip, so that a new soldier is in his pose at once
constexpr double dustSeconds = 2;

void SoldierSlot::Created() {
    if (!Touch) Touch = Object().Get<TapInteractiveObject>();
    if (!Touch) return;
    Listen(Touch->Tap, [this] { Selected.Raise(*this); });
    Listen(Touch->StrongPress, [this] { PushedAway.Raise(*this); });
    SetInteractive(false);
}

bool SoldierSlot::IsLocked() const {
    const Handle<SoldierSlotLock> lock = Object().Get<SoldierSlotLock>();
    return lock && lock->IsLocked();
}

void SoldierSlot::ThrowUnusable(const char* reason) const {
    throw InvalidOperationError(
        Format("Cannot put a soldier in the slot {0}, because it's {1}.", Object().Name, reason));
}

static SoldierAssembler::AvatarState StateIn(RoomName room) {
    using enum SoldierAssembler::AvatarState;
    return room == RoomName::Hospital ? Wounded : Normal;
}

void SoldierSlot::SetSoldier(const model::AbstractSoldierData& soldier) {
    if (IsLocked()) ThrowUnusable("locked");
    if (!IsEmpty()) ThrowUnusable("not empty");
    soldier_ = soldier;
    avatar_ = SoldierAssembler::CreateAnimatedSoldier(soldier, *SoldierPivot,
                                                      {.Figure = Figure, .State = StateIn(Room)});
    SetInteractive(true);
    PlaySoldierAnimation(StartAnimation);
    avatar_->Get<Animator>()->Advance(easeSeconds);
    SoldierPlaced.Raise();
}

void SoldierSlot::Dress(SoldierGrade grade) {
    soldier_->Grade = grade;
    SoldierAssembler::BuildAvatar(*avatar_, *soldier_, StateIn(Room));
}

void SoldierSlot::AssignSoldier(const model::AbstractSoldierData& soldier, SceneObject& avatar) {
    if (IsLocked()) ThrowUnusable("locked");
    soldier_ = soldier;
    avatar_ = avatar;
    avatar.SetParent(SoldierPivot, Keep::World);
    SetInteractive(true);
    SoldierPlaced.Raise();
}

void SoldierSlot::RemoveSoldier() {
    soldier_.reset();
    isResting_ = false;
    if (const Handle<SceneObject> avatar = std::exchange(avatar_, {})) avatar->Destroy();
    SetInteractive(false);
    SoldierRemoved.Raise();
}

void SoldierSlot::SetInteractive(bool isInteractive) {
    if (Touch) Touch->SetInteractive(isInteractive);
}

void SoldierSlot::PlaySoldierAnimation(const std::string& trigger) {
    if (avatar_) avatar_->Get<Animator>()->SetTrigger(trigger);
}

void SoldierSlot::TakeOffBandages() const {
    if (!avatar_) return;
    SoldierAssembler::BuildAvatar(*avatar_, *soldier_);
    for (const auto& each : avatar_->GetAllBelow<MeshRenderer>())
        if (each->Object().Name == "Bandage" || each->Object().Name == "Cast")
            each->Object().SetActive(false);
}

void SoldierSlot::StopTrainingAnimation() {
    isResting_ = true;
    avatar_->Get<Animator>()->Speed = 1;  // RunningTrooperPractice may have changed it
    PlaySoldierAnimation("hideWeapon");
    SoldierRested.Raise();
}

void SoldierSlot::ShowDustEffect() const {
    DustEffect.CreateAt({.Position = SoldierPivot->World().Position})->DestroyAfter(dustSeconds);
}

}  // namespace kestrova::scene
