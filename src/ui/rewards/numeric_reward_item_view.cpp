#include "ui/rewards/numeric_reward_item_view.h"

#include "engine/templates/register_component.h"
#include "foundation/text_utils.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::ui {

REGISTER_COMPONENT(NumericRewardItemView)

static std::string WithSign(int value) { return (value > 0 ? "+" : "") + InGroupsOfThree(value); }

void NumericRewardItemView::SetRewardValue(int value, bool isAnimated) {
    StopRoutines();
    Object().SetActive(value != 0);
    SetVisible(true);
    if (!isAnimated) RewardValue->Text = WithSign(value);
    else if (value == 0) ValueAnimationFinished.Raise();
    else StartRoutine(CountTo(value));
}

void NumericRewardItemView::SetVisible(bool isVisible) {
    Object().Get<Widget>()->Alpha = isVisible ? 1.f : 0.f;
    // The icon's animation starts when its object becomes active.
    for (SceneObject* each : Object().Children()) each->SetActive(isVisible);
}

/// Counts up to 10 in single steps, and to larger numbers in 10 to 19 steps, so that they don't take longer. The last
/// step may overshoot before the exact value appears.
Routine NumericRewardItemView::CountTo(int value) {
    const std::int64_t end = value, amount = std::abs(end), step = amount <= 10 ? 1 : amount / 10;
    AudioController::PlayUISfx(Sound);
    float delay = 0.07f;
    if (amount <= 3) delay = 0.3f;
    else if (amount <= 10) delay = 0.7f / float(amount);
    for (std::int64_t shown = 0; shown < amount;) {
        shown += step;
        RewardValue->Text = WithSign(int(end > 0 ? shown : -shown));
        co_await Seconds(delay - GameClock().Delta);
    }
    RewardValue->Text = WithSign(value);
    ValueAnimationFinished.Raise();
}

}  // namespace kestrova::ui
