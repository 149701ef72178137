#include "shop/chests/workbench_chest.h"

#include "engine/animation/clip_player.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(WorkbenchChest)

// Moments of the chest's clips, in seconds.
constexpr double lands = 0.3, stands = 0.65, bursts = 0.55;

static ClipPlayer& ClipsOf(const Handle<SceneObject>& chest) { return *chest->Get<ClipPlayer>(); }

void WorkbenchChest::Created() { Hide(); }

static Color TintOf(ChestQuality quality) {
    switch (quality) {
        case ChestQuality::Basic: return {1, 1, 1, 1};
        case ChestQuality::Advanced: return {1.25f, 1.05f, 0.55f, 1};
        case ChestQuality::Elite:
        case ChestQuality::LegendaryPack: return {0.9f, 0.62f, 1.5f, 1};
        case ChestQuality::StarterPack: return {0.6f, 0.95f, 1.5f, 1};
        case ChestQuality::SupplyPackAustria: return {0.75f, 0.95f, 0.6f, 1};
        default: return {1.35f, 0.55f, 0.5f, 1};
    }
}

void WorkbenchChest::Dress(ChestQuality quality) {
    Hide();
    Chest->SetActive(true);
    for (const Handle<MeshRenderer>& each : Chest->GetAllBelow<MeshRenderer>(Inactive::Included))
        each->Tint = TintOf(quality);
}

void WorkbenchChest::ShowClosed(ChestQuality quality) {
    Dress(quality);
    ClipsOf(Chest).Sample("Setup", 1);
}

void WorkbenchChest::Drop(ChestQuality quality) {
    Dress(quality);
    Darken(true);
    show_ = StartRoutine(Fall());
}

Routine WorkbenchChest::Fall() {
    ClipsOf(Chest).Rewind();
    ClipsOf(Chest).Play("Setup");
    co_await Seconds(lands);
    Dust.CreateAt({Chest->World().Position})->DestroyAfter(2);
    scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.15f, 0.2f);
    AudioController::PlayUISfx(AudioKeys::UISfx::ChestFall);
    co_await Seconds(stands - lands);
    ClipsOf(Chest).Play("Wait");
}

void WorkbenchChest::Open() {
    show_.Stop();
    show_ = StartRoutine(Burst());
}

Routine WorkbenchChest::Burst() {
    ClipsOf(Chest).Play("Open");
    AudioController::PlayUISfx(AudioKeys::UISfx::ChestOpenCardsIn);
    co_await Seconds(bursts);
    Glow->SetActive(true);
    light_ = Light.CreateAt({Chest->World().Position});
    scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.3f, 0.5f);
}

void WorkbenchChest::Hide() {
    show_.Stop();
    if (const auto light = std::exchange(light_, {})) light->Destroy();
    Glow->SetActive(false);
    Chest->SetActive(false);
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
