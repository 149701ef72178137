#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/server_time.h"
#include "tests/engine/ui_fixture.h"
#include "ui/controls/cell_progress.h"
#include "ui/controls/completable_progress_control.h"
#include "ui/text/loc.h"

#include <set>

namespace kestrova::ui {
namespace {

struct HandSetTimer : ITimer {
    TimeSpan Left;
    TimeSpan TimeRemaining() const override { return Left; }
};

class Countdown : public UiTest {
protected:
    Countdown() {
        Loc::SetLanguage("en");
        Listener.Listen(View.CountdownFinished, [] { Journal.push_back("finished"); });
    }
    const std::string& Text() const { return View.TimerLabel->Text; }

    std::shared_ptr<HandSetTimer> Timer = std::make_shared<HandSetTimer>();
    TimerView& View = *Template{"countdown"}.Create(Root)->GetBelow<TimerView>();
    Component& Listener = View;
};

TEST_F(Countdown, ItsEndIsReportedOnce) {
    Timer->Left = TimeSpan::Seconds(5);
    View.Show(Timer, TimeSpanStringFormat::ShortSingleTimeComponent);
    EXPECT_EQ(Text(), "5s");
    Timer->Left = TimeSpan::Seconds(3);
    Step(0.1);
    EXPECT_EQ(Text(), "5s");  // the text is updated later
    Step(0.4);
    EXPECT_EQ(Text(), "3s");
    Timer->Left = TimeSpan::Seconds(-1);
    for (int i = 0; i < 9; ++i) Step(0.4);
    EXPECT_EQ(Text(), "0s");
    EXPECT_EQ(TakeJournal(), Lines{"finished"});
    EXPECT_EQ(View.RemainingTime(), TimeSpan{});
}

TEST_F(Countdown, ATimeThatIsOverBeforeTheStartIsReportedToo) {
    View.Show({.Timer = Timer, .ZeroTimerText = "Ready"});
    EXPECT_EQ(Text(), "Ready");
    EXPECT_EQ(TakeJournal(), Lines{"finished"});
}

TEST_F(Countdown, HidingItReportsNothing) {
    Timer->Left = TimeSpan::Seconds(1);
    View.Show(Timer, TimeSpanStringFormat::ShortSingleTimeComponent);
    View.Hide();
    Timer->Left = {};
    Step(1);
    EXPECT_EQ(TakeJournal(), Lines());
}

TEST_F(Countdown, LongTimesUpdateTheirTextRarely) {
    Random random(1);
    const auto interval = [&](double minutes, TimeSpanStringFormat format) {
        Timer->Left = TimeSpan::FromSeconds(minutes * 60);
        return TimerDrawInfo{.Timer = Timer, .TimeFormat = format}.GetTextUpdateSecondsInterval(random);
    };
    using enum TimeSpanStringFormat;
    EXPECT_LE(interval(1.5, ShortSingleTimeComponent), 0.4);
    EXPECT_GE(interval(10, ShortSingleTimeComponent), 20);
    EXPECT_LE(interval(61, ShortCoupleTimeComponent), 0.4);
    EXPECT_GE(interval(63, ShortCoupleTimeComponent), 20);
}

TEST_F(Countdown, ThePriceFallsToOneAndStaysThere) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    ManualClock clock;
    ServerTime::UpdateServerDeltaTime(clock.Now, {});  // an earlier test may have set a time difference
    const auto timer = New<QuickTimer>();
    timer->Start(TimeSpan::Hours(10));
    const auto process = std::make_shared<const model::CompletableTimer>(timer);
    UICompletableProgressControl& control =
        *Template{"completable_progress"}.Create<UICompletableProgressControl>(Root);
    control.Setup({.CompletableTimer = process, .TimerDrawInfo = {.Timer = process}});
    const std::string& shown = control.BuyoutPrice->Amount->Text;
    std::set<std::string> prices{shown};
    while (timer->RemainingTime() > TimeSpan::Minutes(1)) {
        timer->ChangeDurationSafe(TimeSpan::Minutes(1));
        Step();
        prices.insert(shown);
    }
    EXPECT_GT(prices.size(), 3u);
    EXPECT_EQ(shown, "1");
    timer->ChangeDurationSafe(TimeSpan::Minutes(1) - TimeSpan::FromMilliseconds(900));
    Step();
    EXPECT_EQ(shown, "1");
    EXPECT_TRUE(control.BuyoutButton->Object().IsActive());
    clock.Now = clock.Now + TimeSpan::Seconds(1);
    Step();
    EXPECT_FALSE(control.BuyoutButton->Object().IsActive()) << "nothing is left to buy";
}

TEST_F(Countdown, FilledStarsCanReplaceEmptyOnes) {
    UICellProgress& stars = *Template{"grade_stars"}.Create(Root)->GetBelow<UICellProgress>();
    const auto count = [&] { return stars.Object().ChildCount(); };
    stars.Set(2);
    EXPECT_EQ(count(), 7);
    stars.IsActiveReplaceInactiveCells = true;
    stars.Set(2);
    EXPECT_EQ(count(), 5);
    stars.Set(2, 0);
    EXPECT_EQ(count(), 0);
}

}  // namespace
}  // namespace kestrova::ui
