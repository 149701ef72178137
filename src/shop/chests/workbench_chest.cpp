#include "shop/chests/workbench_chest.h"

#include "engine/animation/clip_player.h"
#include "engine/input/skippable_pauses.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(WorkbenchChest)

// Moments in the chest's animations, in seconds.
constexpr double lands = 0.3, stands = 0.65, cracks = 0.12, bursts = 0.55;

static ClipPlayer& ClipsOf(const Handle<SceneObject>& chest) { return *chest->Get<ClipPlayer>(); }

static std::optional<ChestQuality> FirstChest() {
    const auto* const player = GameContext::Find<model::Player>();
    const auto chests = player ? player->Inventory.GetItemsQuantities() : std::vector<model::ItemQuantity>();
    return chests.empty() ? std::nullopt : std::optional(chests[0].Item);
}

void WorkbenchChest::FirstFrame() {
    Clear();
    ShowFirstChest();
}

/// The cracks follow the shaking chest: where they stand still, it tilts in front of them.
void WorkbenchChest::LateFrame() {
    if (ChestCracks->IsActiveSelf()) ChestCracks->SetLocal(Model()->Local());
}

void WorkbenchChest::Clear(const SceneObject* butFor) {
    Object().Get<scene::InteractiveObjectVisualReaction>()->IsReactionEnabled = true;
    if (const auto light = std::exchange(light_, {})) light->Destroy();
    for (SceneObject* each : Object().Children()) each->SetActive(each == butFor);
}

void WorkbenchChest::ShowModel(ChestQuality quality) {
    Clear();
    quality_ = quality;
    isOpened_ = false;
    Model()->SetActive(true);
    for (const Handle<MeshRenderer>& each : Model()->GetAllBelow<MeshRenderer>(Inactive::Included))
        each->Tint = glm::vec4(Kind().Tint, 1);
}

void WorkbenchChest::ShowFirstChest() {
    show_.Stop();
    Darken(false);
    show_ = StartRoutine(ReplaceByFirstChest());
}

Routine WorkbenchChest::ReplaceByFirstChest() {
    if (isOpened_ || FirstChest() != quality_) co_await PlayDisappearing();
    const std::optional<ChestQuality> chest = FirstChest();
    if (!chest) co_return;
    ShowModel(*chest);
    ClipsOf(Model()).Sample("Setup", 1);
}

void WorkbenchChest::Drop(ChestQuality quality) {
    show_.Stop();
    Darken(true);
    show_ = StartRoutine(Fall(quality));
}

Routine WorkbenchChest::Fall(ChestQuality quality) {
    co_await PlayDisappearing();
    ShowModel(quality);
    const Handle<SceneObject> chest = Model();
    ClipsOf(chest).Rewind();
    ClipsOf(chest).Play("Setup");
    co_await Seconds(lands);
    Dust.CreateAt({chest->World().Position})->DestroyAfter(2);
    scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.15f, 0.2f);
    AudioController::PlayUISfx(Kind().Falls);
    co_await Seconds(stands - lands);
    ClipsOf(chest).Play("Wait");
}

void WorkbenchChest::RemoveChest() {
    show_.Stop();
    Darken(false);
    show_ = StartRoutine(PlayDisappearing());
}

Routine WorkbenchChest::PlayDisappearing() {
    const Handle<SceneObject> chest = Model();
    if (!chest->IsActiveSelf()) co_return;
    Clear(chest.Get());
    ClipsOf(chest).Play(isOpened_ ? "HideOpened" : "HideClosed");
    co_await Until([chest] { return !ClipsOf(chest).IsPlaying(); });
    Clear();
}

void WorkbenchChest::Open() {
    isOpened_ = true;
    // The reaction to a tap would close the lid.
    Object().Get<scene::InteractiveObjectVisualReaction>()->IsReactionEnabled = false;
    show_.Stop();
    show_ = StartRoutine(PlayOpening());
}

/// Plays the opening. A tap skips it, and then the camera doesn't shake.
Routine WorkbenchChest::PlayOpening() {
    const SkippablePauses patience;
    const Handle<SceneObject> chest = Model(), crowbar = Object().FindChild(Kind().Crowbar);
    ClipsOf(chest).Play("Open");
    crowbar->SetActive(true);
    ClipsOf(crowbar).Rewind();
    ClipsOf(crowbar).Play("Open");
    AudioController::PlayUISfx(Kind().Opens);
    co_await patience.Pause(cracks);
    ChestCracks->SetActive(true);
    co_await patience.Pause(bursts - cracks);
    ChestCracks->SetActive(false);
    ChestSplinters->SetActive(true);
    Glow->SetActive(true);
    light_ = Light.CreateAt({chest->World().Position});
    if (!patience.IsSkipped())
        co_return scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.3f, 0.5f);
    for (const Handle<SceneObject>& each : {chest, crowbar}) ClipsOf(each).Sample("Open", 1);
}

void WorkbenchChest::Darken(bool isDark) {
    constexpr float share = 0.42f, seconds = 0.5f;
    const Handle<Surroundings> room = Engine::Get().Find<Surroundings>();
    if (!room || isDark == daylight_.has_value()) return;
    const float bright = daylight_.value_or(room->Exposure);
    daylight_ = isDark ? std::optional(bright) : std::nullopt;
    Tweens::Vary(Object(), room->Exposure, isDark ? bright * share : bright,
                 [room](float exposure) {
                     if (room) room->Exposure = exposure;
                 },
                 {.Name = "Daylight", .Time = seconds});
}

}  // namespace kestrova::shop
