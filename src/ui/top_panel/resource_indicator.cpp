#include "ui/top_panel/resource_indicator.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "foundation/constants.h"
#include "foundation/text_utils.h"

namespace kestrova::ui {

REGISTER_COMPONENT(ResourceIndicator)

constexpr int fewSteps = 3, manySteps = 10;
constexpr float slowStep = 0.3f, wholeCount = 0.7f;  // seconds
constexpr float pulse = 1.25f;                       // how much the icon grows

void ResourceIndicator::SetValue(int value, Effects effects) {
    if (std::exchange(value_, value) == value && shown_ == value) return;
    counting_.Stop();
    if (effects == Effects::None || !Object().IsActive()) return Show(value);
    counting_ = StartRoutine(Count());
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

void ResourceIndicator::Flash() {
    constexpr float duration = Constants::Common::GLOW_INDICATOR_FX_DURATION;
    constexpr float waves = 3;
    Glow->Object().SetActive(true);
    Tweens::Vary(
        Glow->Object(), 0, waves,
        [glow = Glow](float wave) { glow->Alpha = 0.5f - 0.5f * std::cos(wave * 2 * glm::pi<float>()); },
        {.Name = "Glow", .Time = duration, .Ease = Ease::Linear, .Done = [glow = Glow] {
             glow->Object().SetActive(false);
         }});
    constexpr float grows = Constants::Common::SCALE_INDICATOR_FX_DURATION;
    ScaleTo(Icon->Object(), pulse,
            {.Time = grows, .Done = [icon = Icon] { ScaleTo(icon->Object(), 1, {.Time = grows}); }});
}

void ResourceIndicator::Show(int amount) {
    shown_ = amount;
    Amount->Text = InGroupsOfThree(amount);
}

}  // namespace kestrova::ui
