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
    awaited_ = 0;
    if (shown_ != value_) Show(value_);
}

void ResourceIndicator::SetValue(int value, Effects effects) {
    // The indicator already shows this value, or is counting to it
    if (std::exchange(value_, value) == value) return;
    if (effects == Effects::None || !Object().IsActive()) {
        StopRoutines();
        awaited_ = 0;
        return Show(value);
    }
    if (awaited_ > 0) return;
    StopRoutines();
    CallAfter(0, [this] { CountUp(); });  // starts in the next frame, unless Await is called before
}

void ResourceIndicator::CountUp() {
    StopRoutines();
    StartRoutine(Count());
    StartRoutine(Pulse());
    Flash();
}

void ResourceIndicator::Await(int arrivals) {
    constexpr double longestFlight = 4;  // seconds, after which counting starts even if no part has arrived
    if (!Object().IsActive()) return;    // an inactive indicator shows new values without counting
    StopRoutines();
    awaited_ = arrivals;
    CallAfter(longestFlight, [this] {
        awaited_ = 0;
        if (shown_ != value_) CountUp();
    });
}

void ResourceIndicator::Arrive() {
    constexpr float leap = 1.45f, leapTime = 0.08f;
    if (!Object().IsActive()) return;
    if (shown_ != value_ && awaited_ > 0) {
        awaited_ = 0;
        CountUp();
    }
    ScaleTo(Icon->Object(), leap,
            {.Time = leapTime, .Done = [icon = Icon] { ScaleTo(icon->Object(), 1, {.Time = leapTime}); }});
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
