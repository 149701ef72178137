#include "ui/controls/timer_view.h"

#include "engine/templates/register_component.h"
#include "foundation/assert_utils.h"
#include "foundation/format.h"
#include "foundation/timers/runnable.h"

namespace kestrova::ui {

REGISTER_COMPONENT(TimerView)
REGISTER_COMPONENT(TimerBackgroundSwitcher)

std::string TimerDrawInfo::TimerText() const {
    const TimeSpan remaining = std::max(Timer->TimeRemaining(), TimeSpan{});
    if (remaining == TimeSpan{} && !ZeroTimerText.empty()) return ZeroTimerText;
    return Format(CountdownFormat, ToFormattedString(remaining, TimeFormat));
}

double TimerDrawInfo::GetTextUpdateSecondsInterval(Random& random) const {
    // Refresh often if the text shows seconds, or will show them before the next slow refresh.
    double minutesWithSeconds = std::numeric_limits<double>::infinity();
    using enum TimeSpanStringFormat;
    if (TimeFormat == ShortSingleTimeComponent || TimeFormat == LongSingleTimeComponent)
        minutesWithSeconds = 2;
    else if (TimeFormat == ShortCoupleTimeComponent) minutesWithSeconds = 62;
    const bool isFrequent = Timer->TimeRemaining().TotalMinutes() <= minutesWithSeconds;
    return isFrequent ? random.Range(0.3, 0.4) : random.Range(20.0, 21.0);
}

void TimerView::Show(TimerDrawInfo drawInfo) {
    AssertUtils::NotNull(drawInfo.Timer != nullptr, "Timer");
    drawInfo_ = std::move(drawInfo);
    isTicking_ = drawInfo_.Timer->TimeRemaining() > TimeSpan{};
    Refresh();
    if (Transition && (isTicking_ || !IsHideOnFinish)) Transition->Show(false);
    if (!isTicking_) Finish(true);
}

void TimerView::Refresh() {
    TimerLabel->Text = drawInfo_.TimerText();
    nextRefresh_ = GameClock().RealNow + drawInfo_.GetTextUpdateSecondsInterval(Random);
}

void TimerView::Frame() {
    if (!isTicking_ || GameClock().RealNow < nextRefresh_) return;
    Refresh();
    if (drawInfo_.Timer->TimeRemaining() <= TimeSpan{}) Finish(false);
}

void TimerView::Finish(bool isInstant) {
    if (IsHideOnFinish) HideView(isInstant);
    CountdownFinished.Raise();
}

void TimerView::Hide() { HideView(false); }

void TimerView::HideView(bool isInstant) {
    drawInfo_ = {};
    isTicking_ = false;
    if (Transition) Transition->Hide(isInstant);
}

TimeSpan TimerView::RemainingTime() const {
    return isTicking_ ? drawInfo_.Timer->TimeRemaining() : TimeSpan{};
}

void TimerBackgroundSwitcher::Frame() {
    const bool isLittle = Timer->RemainingTime() <= TimeSpan(TimeRemainToSwitch);
    TimerBackground->Image = isLittle ? "timer_red" : "timer_black";
}

}  // namespace kestrova::ui
