#include "ui/top_panel/resource_indicator.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/constants.h"
#include "foundation/text_utils.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ResourceIndicator)

using namespace Constants::Common;

constexpr int fewSteps = 3, manySteps = 10;
constexpr float slowStep = 0.3f, wholeCount = 0.7f, betweenPulses = 0.02f;  // seconds

void ResourceIndicator::Disabled() {
    Icon->Object().SetLocalScale(glm::vec3(1));
    if (shown_ != value_) Show(value_);
}

void ResourceIndicator::SetValue(int value, Effects effects) {
    if (std::exchange(value_, value) == value) return;  // it shows it, or is on its way there
    StopRoutines();
    if (effects == Effects::None || !Object().IsActive()) return Show(value);
    StartRoutine(Count());
    StartRoutine(Pulse());
    Flash();
}

Routine ResourceIndicator::Count() {
    const int difference = std::abs(value_ - shown_), step = std::max(difference / manySteps, 1);
    const float wait =
        difference <= fewSteps ? slowStep : wholeCount / float(std::min(difference, manySteps));
    while (shown_ != value_) {
        Show(shown_ < value_ ? std::min(shown_ + step, value_) : std::max(shown_ - step, value_));
        co_await Seconds(wait);
    }
}

Routine ResourceIndicator::Pulse() const {
    for (int i = 0; i < RescaleCount; ++i)
        for (const float scale : {RescaleModifier, 1.f}) {
            ScaleTo(Icon->Object(), scale, {.Time = SCALE_INDICATOR_FX_DURATION});
            co_await Seconds(SCALE_INDICATOR_FX_DURATION + betweenPulses);
        }
}

void ResourceIndicator::Flash() const {
    constexpr float waves = 3;
    Glow->Object().SetActive(true);
    Tweens::Vary(
        Glow->Object(), 0, waves,
        [glow = Glow](float wave) { glow->Alpha = 0.5f - 0.5f * std::cos(wave * 2 * glm::pi<float>()); },
        {.Name = "Glow", .Time = GLOW_INDICATOR_FX_DURATION, .Ease = Ease::Linear, .Done = [glow = Glow] {
             glow->Object().SetActive(false);
         }});
}

void ResourceIndicator::Show(int amount) {
    shown_ = amount;
    Amount->Text = InGroupsOfThree(amount);
}

}  // namespace kestrova::ui
