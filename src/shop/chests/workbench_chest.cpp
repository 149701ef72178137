#include "shop/chests/workbench_chest.h"

#include "engine/render/renderers.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::shop {

REGISTER_COMPONENT(WorkbenchChest)

constexpr float fallHeight = 1.1f, fallTime = 0.35f;
constexpr float openAngle = 112, openTime = 0.45f;

void WorkbenchChest::Created() {
    place_ = Chest->Local().Position;
    Hide();
}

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
    Tweens::Stop(*Lid);
    Tweens::Stop(*Chest);
    Chest->SetActive(true);
    Glow->SetActive(false);
    Lid->SetLocalRotation(FromEuler({0, 0, 0}));
    for (const Handle<MeshRenderer>& each : Chest->GetAllBelow<MeshRenderer>(Inactive::Included))
        each->Tint = TintOf(quality);
}

void WorkbenchChest::ShowClosed(ChestQuality quality) {
    Dress(quality);
    Chest->SetLocalPosition(place_);
}

void WorkbenchChest::Drop(ChestQuality quality) {
    Dress(quality);
    Chest->SetLocalPosition(place_ + glm::vec3(0, fallHeight, 0));
    Tweens::Move(*Chest, place_, {.Time = fallTime, .Ease = Ease::InQuad, .IsLocal = true, .Done = [this] {
                                      Dust.CreateAt({Chest->World().Position})->DestroyAfter(2);
                                      scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.15f, 0.2f);
                                      AudioController::PlayUISfx(AudioKeys::UISfx::ChestFall);
                                  }});
}

void WorkbenchChest::Open() {
    Tweens::Stop(*Chest);
    Chest->SetLocalPosition(place_);
    Glow->SetActive(true);
    Tweens::Turn(*Lid, FromEuler({openAngle, 0, 0}),
                 {.Time = openTime, .Ease = Ease::OutCubic, .IsLocal = true});
    scene::MilitaryBaseCameraManager::Instance()->ShakeCamera(0.3f, 0.5f);
    AudioController::PlayUISfx(AudioKeys::UISfx::ChestOpenCardsIn);
}

void WorkbenchChest::Hide() { Chest->SetActive(false); }

}  // namespace kestrova::shop
