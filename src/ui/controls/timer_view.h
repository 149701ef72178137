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

/// What a countdown says.
struct TimerDrawInfo {
    std::shared_ptr<const ITimer> Timer;
    TimeSpanStringFormat TimeFormat = TimeSpanStringFormat::ShortSingleTimeComponent;
    std::string CountdownFormat = "{0}";
    std::string ZeroTimerText{};  // when the time is over, in place of a formatted zero

    std::string TimerText() const;
    /// How long the text may stand, with some chance in it: many timers on a screen take turns.
    double GetTextUpdateSecondsInterval(Random& random) const;
};

/// Counts down to zero and tells when it is there.
class TimerView : public Component {
    COMPONENT(TimerView, Component)
    FIELD(Handle<Label>, TimerLabel)
    OPTIONAL(Handle<UITransition>, Transition)
    FIELD(bool, IsHideOnFinish, true)  // otherwise it stays and goes on telling that the time is over
    kestrova::Random Random;

    Event<> CountdownFinished;

    void Show(TimerDrawInfo drawInfo);  // without a timer: ArgumentError
    void Show(std::shared_ptr<const ITimer> timer, TimeSpanStringFormat timeFormat) {
        Show({.Timer = std::move(timer), .TimeFormat = timeFormat});
    }
    void Hide();                     // nobody hears of it
    TimeSpan RemainingTime() const;  // zero when it shows none

    void Frame() override;

private:
    void Refresh();
    void Finish(bool isInstant);
    void HideView(bool isInstant);

    TimerDrawInfo drawInfo_;
    double nextRefresh_ = 0;  // in real time
    bool isTicking_ = false;
};

/// Turns the ground of a countdown red when little time is left.
class TimerBackgroundSwitcher : public Component {
    COMPONENT(TimerBackgroundSwitcher, Component)
    FIELD(Handle<TimerView>, Timer)
    FIELD(Handle<Sprite>, TimerBackground)
    FIELD(UnityTimeSpan, TimeRemainToSwitch)

    void Frame() override;
};

}  // namespace kestrova::ui
