#include "base/slots/soldier_rearrangement_controller.h"

#include "engine/animation/animator.h"
#include "engine/input/input.h"
#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/touch/hold_interactive_object.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraManager;

REGISTER_COMPONENT(SoldierRearrangementController)

constexpr float jumpDistance = 0.5f;  // units; soldiers jump to places that are further away

/// Locks the camera while the player drags a soldier.
static void SetCameraLocked(bool isLocked) {
    MilitaryBaseCameraManager& cameras = *MilitaryBaseCameraManager::Instance();
    cameras.IsAutomaticControllerValidationEnabled = !isLocked;
    if (const auto anchor = cameras.CurrentAnchor()) anchor->IsCameraInteractive = !isLocked;
    cameras.SetCameraControllerEnabled(!isLocked);
    // The camera manager allows gestures again in the first frame after the drag.
    if (isLocked) cameras.IsGestureNavigationEnabled = false;
}

void SoldierRearrangementController::Created() {
    for (const Handle<SoldierSlot>& slot : Soldiers->Object().GetAllBelow<SoldierSlot>(Inactive::Included))
        if (const auto hold = slot->Object().Get<scene::HoldInteractiveObject>())
            Listen(hold->HoldStarted, [this, slot] { Start(*slot); });
}

void SoldierRearrangementController::Start(SoldierSlot& slot) {
    if (isDragging_ || slot.IsEmpty() || !MilitaryBaseCameraManager::Instance()->HasArrived()) return;
    line_ = Soldiers->GetSlotsInRoom(RoomName::Headquarters,
                                     [](const SoldierSlot& each) { return !each.IsEmpty(); });
    if (line_.size() < 2) return;
    place_ = std::size_t(std::ranges::find(line_, Handle<SoldierSlot>(slot)) - line_.begin());
    figure_ = slot.Avatar();
    start_ = figure_->World().Position;
    weapon_ = slot.Soldier()->EquippedWeapon();
    isDragging_ = true;
    places_ = Soldiers->KeepPlaces();
    hands_ = figure_->Get<SkinnedMeshRenderer>()->StartRoutine(Lift(*figure_));
    SetCameraLocked(true);
}

/// The soldier puts his weapon away and floats while he is dragged.
Routine SoldierRearrangementController::Lift(SceneObject& figure) {
    if (SoldierAssembler::WeaponObject(figure)) co_await SoldierAssembler::ChangeWeapon(figure, noWeapon);
    figure.Get<Animator>()->SetTrigger("levitateStart");
}

Routine SoldierRearrangementController::SetDown(SceneObject& figure, std::shared_ptr<const void>) {
    figure.Get<Animator>()->SetTrigger("levitateEnd");
    co_await Seconds(MOVE_SOLDIER_DURATION);
    if (weapon_ != noWeapon) co_await SoldierAssembler::ChangeWeapon(figure, weapon_);
}

/// The drag ends when the finger is lifted or a second finger touches the screen.
void SoldierRearrangementController::Frame() {
    if (!isDragging_) return;
    const auto fingers = Input::Touches();
    if (!figure_ || fingers.size() != 1) return End();
    FollowFinger(fingers[0].Position);
    MakeWay();
}

void SoldierRearrangementController::FollowFinger(glm::vec2 pixels) {
    const Camera& eye = MilitaryBaseCameraManager::Instance()->Camera();
    const float depth = eye.WorldToScreen(start_).z;
    const float left = line_.front()->SoldierPivot->World().Position.x;
    const float right = line_.back()->SoldierPivot->World().Position.x;
    const float x = std::clamp(eye.ScreenToWorld({pixels, depth}).x, left, right);
    const glm::vec3 target{x, start_.y, start_.z - TROOPER_DRAG_Z_OFFSET};
    figure_->SetPosition(glm::mix(figure_->World().Position, target, LERP_FACTOR));
}

void SoldierRearrangementController::MakeWay() {
    const float x = figure_->World().Position.x;
    const auto nearest = std::ranges::min_element(line_, {}, [x](const Handle<SoldierSlot>& slot) {
        return std::abs(slot->SoldierPivot->World().Position.x - x);
    });
    const auto target = std::size_t(nearest - line_.begin());
    if (target == place_) return;
    while (place_ != target) {
        const std::size_t next = place_ < target ? place_ + 1 : place_ - 1;
        SwapSoldiers(place_, next);
        place_ = next;
    }
    RepositionSoldiers();
}

void SoldierRearrangementController::SwapSoldiers(std::size_t from, std::size_t to) {
    SoldierSlot &one = *line_[from], &other = *line_[to];
    const model::AbstractSoldierData soldier = *one.Soldier();
    const Handle<SceneObject> figure = one.Avatar();
    one.AssignSoldier(*other.Soldier(), *other.Avatar());
    other.AssignSoldier(soldier, *figure);
}

/// Gives the squad the order of the line.
void SoldierRearrangementController::NumberSquad() const {
    int index = 0;
    for (const Handle<SoldierSlot>& slot : line_) {
        const auto soldier = model::ThePlayer().Army.GetSoldier(slot->Soldier()->Id);
        if (soldier && soldier->State() == SoldierState::InSquad) soldier->SetFightingSquadIndex(index++);
    }
}

void SoldierRearrangementController::RepositionSoldiers() {
    for (const Handle<SoldierSlot>& slot : line_) {
        const Handle<SceneObject> figure = slot->Avatar();
        if (!figure || (isDragging_ && figure == figure_)) continue;
        const glm::vec3 place = slot->SoldierPivot->World().Position;
        if (glm::distance(figure->World().Position, place) > jumpDistance) slot->PlaySoldierAnimation("jump");
        Tweens::Move(*figure, place, {.Name = "MoveTo", .Time = MOVE_SOLDIER_DURATION});
        Tweens::Turn(*figure, {1, 0, 0, 0},
                     {.Name = "RotateTo", .Time = MOVE_SOLDIER_DURATION, .IsLocal = true});
    }
}

void SoldierRearrangementController::End() {
    isDragging_ = false;
    hands_.Stop();
    const auto places = std::exchange(places_, {});
    if (figure_) figure_->Get<SkinnedMeshRenderer>()->StartRoutine(SetDown(*figure_, places));
    SetCameraLocked(false);
    NumberSquad();
    model::ThePlayer().Army.SynchronizeSoldiersIndices();
    RepositionSoldiers();
}

void SoldierRearrangementController::Disabled() {
    if (isDragging_ && GameContext::Find<model::Player>()) End();
}

}  // namespace kestrova::base
