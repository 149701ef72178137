#include "shop/chests/workbench_chest.h"

#include "engine/animation/clip_player.h"
#include "engine/render/renderers.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

using AudioKeys::UISfx;

REGISTER_COMPONENT(WorkbenchChest)

// Moments of the chest's clips, in seconds.
constexpr double lands = 0.3, stands = 0.65, cracks = 0.12, bursts = 0.55, leaves = 0.35;

static ClipPlayer& ClipsOf(const Handle<SceneObject>& chest) { return *chest->Get<ClipPlayer>(); }

/// The wood becomes as colourful as the chest's picture.
static Color TintOf(ChestQuality quality) {
    switch (quality) {
        case ChestQuality::Advanced:
        case ChestQuality::CamouflageGreen: return {0.55f, 0.85f, 0.75f, 1};
        case ChestQuality::StarterPack:
        case ChestQuality::LegendaryPack: return {0.5f, 1.25f, 3, 1};
        case ChestQuality::Elite: return {0.8f, 0.75f, 3, 1};
        case ChestQuality::TigerPink: return {1.4f, 0.7f, 2.2f, 1};
        case ChestQuality::PurpleBlack: return {0.4f, 0.3f, 1.2f, 1};
        case ChestQuality::OfficerPack: return {1.3f, 0.5f, 0.55f, 1};
        default: return {1, 1, 1, 1};
    }
}

WorkbenchChest::Pieces WorkbenchChest::PiecesOf(ChestQuality quality) const {
    switch (quality) {
        case ChestQuality::XmasPack:
            return {ChristmasChest, ChristmasCrowbar, UISfx::ChestFallXmass, UISfx::ChestOpenCardsInXmass};
        case ChestQuality::SpringPack: return {SpringFestivalChest, SpringFestivalCrowbar};
        case ChestQuality::SupplyPackAustria: return {SupplyPackChest, Crowbar};
        default: return {Chest, Crowbar};
    }
}

void WorkbenchChest::Dress(ChestQuality quality) {
    Hide();
    quality_ = quality;
    const Handle<SceneObject> chest = PiecesOf(quality).Chest;
    chest->SetActive(true);
    if (chest != Chest) return;
    for (const Handle<MeshRenderer>& each : chest->GetAllBelow<MeshRenderer>(Inactive::Included))
        each->Tint = TintOf(quality);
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
    ClipsOf(PiecesOf(quality_).Chest).Sample("Setup", 1);
}

void WorkbenchChest::Drop(ChestQuality quality) {
    Dress(quality);
    Darken(true);
    show_ = StartRoutine(Fall());
}

Routine WorkbenchChest::Fall() {
    const auto [chest, crowbar, falls, opens] = PiecesOf(quality_);
    ClipsOf(chest).Rewind();
    ClipsOf(chest).Play("Setup");
    co_await Seconds(lands);
    Dust.CreateAt({chest->World().Position})->DestroyAfter(2);
    scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.15f, 0.2f);
    AudioController::PlayUISfx(falls);
    co_await Seconds(stands - lands);
    ClipsOf(chest).Play("Wait");
}

/// What was opened makes room for the next one.
Routine WorkbenchChest::Leave() {
    const Handle<SceneObject> chest = PiecesOf(quality_).Chest;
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

Routine WorkbenchChest::Burst() {
    const auto [chest, crowbar, falls, opens] = PiecesOf(quality_);
    ClipsOf(chest).Play("Open");
    crowbar->SetActive(true);
    ClipsOf(crowbar).Rewind();
    ClipsOf(crowbar).Play("Open");
    AudioController::PlayUISfx(opens);
    co_await Seconds(cracks);
    ChestCracks->SetActive(true);
    co_await Seconds(bursts - cracks);
    ChestCracks->SetActive(false);
    ChestSplinters->SetActive(true);
    Glow->SetActive(true);
    light_ = Light.CreateAt({chest->World().Position});
    scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.3f, 0.5f);
}

void WorkbenchChest::Hide() {
    isOpened_ = false;
    show_.Stop();
    if (const auto light = std::exchange(light_, {})) light->Destroy();
    for (const Handle<SceneObject>& each :
         {Chest, ChristmasChest, SpringFestivalChest, SupplyPackChest, Crowbar, ChristmasCrowbar,
          SpringFestivalCrowbar, ChestCracks, ChestSplinters, Glow})
        each->SetActive(false);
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
