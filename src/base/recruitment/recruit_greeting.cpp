#include "base/recruitment/recruit_greeting.h"

#include "engine/animation/animator.h"
#include "engine/input/skippable_pauses.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/rewards/name_ribbon.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/places.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/names.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraManager;

REGISTER_COMPONENT(RecruitGreeting)

// Times are in seconds, positions and distances in units of the world.
constexpr float runTime = 1.15f, turnTime = 0.22f, saluteTime = 1.45f;
// Where he starts to run, relative to his place; x and z as the camera sees them.
constexpr glm::vec3 comesFrom{-1.9f, 0, -0.75f};
// Where the recruit salutes, relative to the room's anchor. No objects or soldiers cover him there.
constexpr glm::vec3 beforeCamera{0.2f, 0, 1.4f};
constexpr float stepBackTime = 0.4f;
constexpr float eyeHeight = 0.62f, eyeDistance = 1.54f;

void RecruitGreeting::Created() {
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return;
    Listen(player->Army.SoldierRecruited, [this](const model::Soldier& soldier) {
        ShowAwaited(true);  // shows the previous recruit, whose greeting is cancelled
        StepBack();
        End();
        awaited_ = soldier.Id();
        greeting_ = StartRoutine(Greet(soldier.Id()));
    });
}

/// Hides the recruit's figure in each frame, since a login may have replaced it by a new figure.
void RecruitGreeting::LateFrame() { ShowAwaited(false); }

void RecruitGreeting::ShowAwaited(bool isThere) const {
    const Handle<SoldierSlot> slot =
        awaited_ ? Soldiers->Soldiers->FindSlotWithSoldier(*awaited_) : Handle<SoldierSlot>();
    if (slot && slot->Avatar()) slot->Avatar()->SetActive(isThere);
}

Routine RecruitGreeting::Greet(int soldierId) {
    MilitaryBaseCameraManager& cameras = *MilitaryBaseCameraManager::Instance();
    co_await cameras.ClearStage();
    const auto findHim = [&] { return Soldiers->Soldiers->GetSlotWithSoldier(soldierId); };
    if (const Handle<SoldierSlot> slot = findHim()) co_await cameras.ShowPlace(scene::ToAnchorId(slot->Room));
    // Searches again: the soldiers may have changed their slots meanwhile.
    const Handle<SoldierSlot> slot = findHim();
    if (!slot) {
        awaited_ = {};
        ui::GoToRoom();
        co_return;
    }
    co_await Present(*slot);
    const model::Army& army = model::ThePlayer().Army;
    const bool isAlone = army.Soldiers().size() == 1, hasLeft = !army.GetSoldier(soldierId);
    if (isAlone || hasLeft) ui::GoToRoom();
    else
        Soldiers->FocusOnSoldier(soldierId, SoldierSwitcherCameraController::Way::Flight,
                                 SoldierSlotsNavigationController::Screen::OnArrival);
}

/// Where the recruit salutes. In the headquarters that's his own place. In other rooms it's in front of the camera,
/// since other soldiers may cover his place.
static Transform SalutePlaceIn(RoomName room, Transform home) {
    if (room == RoomName::Headquarters) return home;
    const scene::CameraAnchor& anchor =
        MilitaryBaseCameraManager::Instance()->GetAnchor(scene::ToAnchorId(room));
    const glm::vec3 place = anchor.Object().World().Position + beforeCamera;
    return {.Position = {place.x, home.Position.y, place.z}, .Rotation = LookAlong({0, 0, -1})};
}

/// Lets the recruit run to `place` from the left.
static void RunIn(SceneObject& figure, const Transform& place) {
    const glm::vec3 from = LookAlong(-place.Forward()) * comesFrom;
    figure.SetWorld({.Position = place.Position + from, .Rotation = LookAlong(-from)});
    figure.Get<Animator>()->SetFloat("speed", 0.25f);
    figure.Get<Animator>()->SetFloat("stride", glm::length(comesFrom) / runTime);
    figure.Get<Animator>()->SetTrigger("moveForward");
    Tweens::Move(figure, place.Position, {.Name = "Greeting", .Time = runTime, .Ease = Ease::Linear});
}

/// Flies the camera to the recruit, who runs in and salutes while his name is shown. A tap skips it.
Routine RecruitGreeting::Present(SoldierSlot& slot) {
    const Handle<SceneObject> figure = slot.Avatar();
    const Transform home = figure->World();
    const Transform place = SalutePlaceIn(slot.Room, home);
    guest_ = {.Slot = slot, .Figure = figure, .Stage = place.Position, .Home = home};
    const ui::Attention hold = MilitaryBaseCameraManager::Instance()->Hold();
    SkippablePauses patience;
    const glm::vec3 eye = place.Position + place.Forward() * eyeDistance + glm::vec3(0, eyeHeight, 0);
    Soldiers->SoldierCamera->TweenCameraTransform({.Position = eye, .Rotation = LookAlong(-place.Forward())},
                                                  SoldierSwitcherCameraController::Way::Flight);
    ShowAwaited(true);
    awaited_ = {};
    RunIn(*figure, place);
    co_await patience.Pause(runTime);
    if (figure && !patience.IsSkipped()) {
        figure->Get<Animator>()->SetTrigger("ready");
        Tweens::Turn(*figure, place.Rotation, {.Name = "Greeting", .Time = turnTime});
        co_await patience.Pause(turnTime);
    }
    if (slot.Soldier()) AudioController::PlayUISfx(AudioKeys::GetSoldierVoiceKey(slot.Soldier()->Class));
    if (figure && !patience.IsSkipped()) {
        figure->Get<Animator>()->SetTrigger("salute");
        slot.DustEffect.CreateAt({.Position = place.Position})->DestroyAfter(saluteTime);
        ShowName(*slot.Soldier());
        co_await patience.Pause(saluteTime);
    }
    StepBack();
    RemoveName();
}

/// Moves the recruit from where he has saluted to his own place.
void RecruitGreeting::StepBack() {
    const Guest guest = std::exchange(guest_, {});
    if (!guest.Figure) return;  // a login may have replaced the figure
    Tweens::Stop(*guest.Figure, "Greeting");
    guest.Figure->SetWorld({.Position = guest.Stage, .Rotation = guest.Home.Rotation});
    guest.Slot->PlaySoldierAnimation(guest.Slot->StartAnimation);
    Tweens::Move(*guest.Figure, guest.Home.Position, {.Name = "Greeting", .Time = stepBackTime});
}

void RecruitGreeting::ShowName(const model::AbstractSoldierData& soldier) {
    const bool isLegend = IsLegendarySoldier(soldier.Class);
    const std::string className = ui::GetSoldierClassName(soldier.Class);
    ribbon_ = ui::ShowNameRibbon(ui::MenuScreensController::Instance()->Object(),
                                 isLegend ? className : ToText(soldier.FullName),
                                 isLegend ? ui::GetSoldierGradeName(soldier.Grade) : className);
}

void RecruitGreeting::End() {
    greeting_.Stop();
    awaited_ = {};
    RemoveName();
}

void RecruitGreeting::RemoveName() {
    if (const Handle<SceneObject> ribbon = std::exchange(ribbon_, {})) ribbon->Destroy();
}

}  // namespace kestrova::base
