#include "base/slots/soldier_slot_sounds.h"

#include "engine/templates/register_component.h"
#include "foundation/game/soldier_class.h"
#include "scene/slots/soldier_slot.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::base {

using scene::SoldierSlot;

REGISTER_COMPONENT(SoldierSlotSfxTrigger)
REGISTER_COMPONENT(PereodicalSoldierSlotVoiceoverTrigger)

void SoldierSlotSfxTrigger::Created() {
    SoldierSlot& slot = *Object().Get<SoldierSlot>();
    Listen(slot.SoldierPlaced, [this] { AudioController::PlayEnvironmentSfx(Sfx, Object()); });
    for (auto* const end : {&slot.SoldierRested, &slot.SoldierRemoved})
        Listen(*end, [this] { AudioController::StopEnvironmentSfx(Sfx); });
}

void PereodicalSoldierSlotVoiceoverTrigger::Created() {
    SoldierSlot& slot = *Object().Get<SoldierSlot>();
    Listen(slot.SoldierPlaced, &PereodicalSoldierSlotVoiceoverTrigger::SpeakLater);
    Listen(slot.SoldierRemoved, [this] { next_.Stop(); });
}

void PereodicalSoldierSlotVoiceoverTrigger::SpeakLater() {
    next_.Stop();
    next_ = CallAfter(Random.Range(MinPeriod, MaxPeriod), [this] {
        const auto& soldier = Object().Get<SoldierSlot>()->Soldier();
        if (!soldier) return;
        const bool isGirl = IsPlayerSoldierGirl(soldier->Class);
        AudioController::PlayEnvironmentSfx(isGirl ? FemaleVoiceover : MaleVoiceover, Object());
        SpeakLater();
    });
}

}  // namespace kestrova::base
