#include "base/rooms/room_improvement_part_view.h"

#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

REGISTER_RECORD_IN(::kestrova::RecordSpace, RoomImprovementPartIdentity)
REGISTER_COMPONENT(RoomImprovementPartView)

constexpr float growSeconds = 0.45f;
constexpr double effectSeconds = 2;

RoomImprovementPartIdentity RoomImprovementPartView::ImprovementPartIdentity() const {
    RoomImprovementPartIdentity identity;
    identity.Improvement = Improvement;
    identity.PartId = PartId;
    return identity;
}

void RoomImprovementPartView::Show() { Object().SetActive(true); }

void RoomImprovementPartView::Appear() {
    if (Object().IsActiveSelf()) return;
    Show();
    const glm::vec3 size = Object().Local().Scale;
    Object().SetLocalScale(size * 0.01f);
    Tweens::Resize(Object(), size, {.Name = "Appear", .Time = growSeconds, .Ease = Ease::OutBounce});
    UpgradeEffect.CreateAt({.Position = Object().World().Position})->DestroyAfter(effectSeconds);
    AudioController::PlayUISfx(AudioKeys::UISfx::Upgrade);
}

}  // namespace kestrova::base
