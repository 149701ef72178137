#pragma once

#include "engine/core.h"
#include "engine/ui/widgets.h"
#include "foundation/random.h"
#include "foundation/timers/time_span_setting.h"
#include "ui/motion/ui_transition.h"
#include "ui/text/time_format.h"

namespace kestrova {
class ITimer;
}

namespace kestrova::ui {

/// The timer of a countdown, and how its text is written.
struct TimerDrawInfo {
    std::shared_ptr<const ITimer> Timer;
    TimeSpanStringFormat TimeFormat = TimeSpanStringFormat::ShortSingleTimeComponent;
    std::string CountdownFormat = "{0}";
    std::string ZeroTimerText{};  // the text when the countdown has ended; empty: a formatted zero

    std::string TimerText() const;
    /// Seconds until the text needs a refresh. Slightly random, so that many timers don't refresh in the same frame.
    double GetTextUpdateSecondsInterval(Random& random) const;
};

/// Shows a countdown, and raises CountdownFinished when it reaches zero.
class TimerView : public Component {
    COMPONENT(TimerView, Component)
    FIELD(Handle<Label>, TimerLabel)
    OPTIONAL(Handle<UITransition>, Transition)
    FIELD(bool, IsHideOnFinish, true)  // false: the countdown stays visible at zero
    kestrova::Random Random;

    Event<> CountdownFinished;

    void Show(TimerDrawInfo drawInfo);  // throws ArgumentError without a timer
    void Show(std::shared_ptr<const ITimer> timer, TimeSpanStringFormat timeFormat) {
        Show({.Timer = std::move(timer), .TimeFormat = timeFormat});
    }
    void Hide();                     // doesn't raise CountdownFinished
    TimeSpan RemainingTime() const;  // zero if no countdown is running

    void Frame() override;

private:
    void Refresh();
    void Finish(bool isInstant);
    void HideView(bool isInstant);

    TimerDrawInfo drawInfo_;
    double nextRefresh_ = 0;  // real time in seconds
    bool isTicking_ = false;
};

/// Turns the background of a countdown red when only TimeRemainToSwitch is left.
class TimerBackgroundSwitcher : public Component {
    COMPONENT(TimerBackgroundSwitcher, Component)
    FIELD(Handle<TimerView>, Timer)
    FIELD(Handle<Sprite>, TimerBackground)
    FIELD(UnityTimeSpan, TimeRemainToSwitch)

    void Frame() override;
};

}  // namespace kestrova::ui
