#include "shop/chests/workbench_chest.h"

#include "engine/animation/clip_player.h"
#include "engine/input/patience.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(WorkbenchChest)

// Moments of the chest's clips, in seconds.
constexpr double lands = 0.3, stands = 0.65, cracks = 0.12, bursts = 0.55, leaves = 0.35;

static ClipPlayer& ClipsOf(const Handle<SceneObject>& chest) { return *chest->Get<ClipPlayer>(); }

void WorkbenchChest::Dress(ChestQuality quality) {
    Hide();
    quality_ = quality;
    Model()->SetActive(true);
    for (const Handle<MeshRenderer>& each : Model()->GetAllBelow<MeshRenderer>(Inactive::Included))
        each->Tint = glm::vec4(Kind().Tint, 1);
}

void WorkbenchChest::ShowResting() {
    if (isOpened_) {
        show_.Stop();
        show_ = StartRoutine(Leave());
        return;
    }
    const auto* const player = GameContext::Find<model::Player>();
    const auto chests = player ? player->Inventory.GetItemsQuantities() : std::vector<model::ItemQuantity>();
    if (chests.empty()) return Hide();
    Dress(chests[0].Item);
    ClipsOf(Model()).Sample("Setup", 1);
}

void WorkbenchChest::Drop(ChestQuality quality) {
    Dress(quality);
    Darken(true);
    show_ = StartRoutine(Fall());
}

Routine WorkbenchChest::Fall() {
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

/// What was opened makes room for the next one.
Routine WorkbenchChest::Leave() {
    const Handle<SceneObject> chest = Model();
    Hide();
    chest->SetActive(true);
    ClipsOf(chest).Play("HideOpened");
    co_await Seconds(leaves);
    ShowResting();
}

void WorkbenchChest::Open() {
    isOpened_ = true;
    show_.Stop();
    show_ = StartRoutine(Burst());
}

/// A tap opens it at once, and nothing shakes then.
Routine WorkbenchChest::Burst() {
    const Patience patience;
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
    if (!patience.IsOver()) co_return scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.3f, 0.5f);
    for (const Handle<SceneObject>& each : {chest, crowbar}) ClipsOf(each).Sample("Open", 1);
}

void WorkbenchChest::Hide() {
    isOpened_ = false;
    show_.Stop();
    if (const auto light = std::exchange(light_, {})) light->Destroy();
    for (SceneObject* each : Object().Children()) each->SetActive(false);
    Darken(false);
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
