#include "battle/loot/loot_view.h"

#include "engine/templates/register_component.h"
#include "ui/hints/hint_controller.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(LootView)

void LootView::Initialize(std::string hint, double timeBeforeDestroy) {
    hint_ = std::move(hint);
    start_ = GameClock().Now;
    SetTimeBeforeDestroy(timeBeforeDestroy);
}

void LootView::SetTimeBeforeDestroy(double seconds) { end_ = start_ + seconds; }

void LootView::Frame() {
    if (GameClock().Now > end_) Collect();
}

void LootView::Collect() {
    constexpr double timeBeforeDestroyAfterCollect = 1;
    constexpr float showingTime = 0.825f;
    if (std::exchange(isCollected_, true)) return;
    View->SetActive(false);
    Burst->SetActive(true);
    ui::AudioController::PlayUISfx(Sound);
    ui::HintController::ShowHint(Object(), hint_, {}, showingTime, HintSprite);
    Object().DestroyAfter(timeBeforeDestroyAfterCollect);
}

}  // namespace kestrova::battle
