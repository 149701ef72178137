#include "foundation/json/json.h"
#include "foundation/server_time.h"
#include "foundation/timers/schedule.h"
#include "foundation/timers/scheduler.h"
#include "foundation/timers/time_span_setting.h"

#include <gtest/gtest.h>

namespace kestrova {
namespace {

const DateTime Noon = DateTime::Of(2026, 1, 1, 12);
DateTime At(int minutes, int seconds = 0) {
    return Noon + TimeSpan::Minutes(minutes) + TimeSpan::Seconds(seconds);
}

class QuickTimerTest : public testing::Test {
protected:
    QuickTimerTest() { Timer.Start(TimeSpan::Minutes(10)); }
    void ExpectPoints(std::vector<std::pair<DateTime, double>> points) const {
        ASSERT_EQ(Timer.Points.Count(), points.size());
        for (std::size_t i = 0; i < points.size(); ++i) {
            EXPECT_EQ(Timer.Points.Items()[i].Timestamp, points[i].first);
            EXPECT_NEAR(Timer.Points.Items()[i].Progress, points[i].second, 1e-9);
        }
    }
    ManualClock Clock{Noon};
    QuickTimer Timer;
};

TEST_F(QuickTimerTest, AnAccelerationKeepsTheProgressMadeBefore) {
    EXPECT_EQ(Timer.CompleteTime(), At(10));
    Clock.Now = At(2);
    Timer.Accelerate(2, TimeSpan::Minutes(1));
    ExpectPoints({{At(2), 0.2}, {At(3), 0.4}});
    EXPECT_EQ(Timer.CompleteTime(), At(9));
    EXPECT_EQ(Timer.SpeedUpRemainingTime(), TimeSpan::Minutes(1));
    Clock.Now = At(2, 30);
    Timer.Accelerate(2, TimeSpan::Minutes(1));  // replaces the running acceleration
    ExpectPoints({{At(2, 30), 0.3}, {At(3, 30), 0.5}});
    EXPECT_EQ(Timer.CompleteTime(), At(8, 30));
    Clock.Now = At(4);
    EXPECT_FALSE(Timer.IsSpeedUpRunning());
}

TEST_F(QuickTimerTest, AnAccelerationMayCompleteTheTimerEarly) {
    Clock.Now = At(8);
    Timer.Accelerate(10, TimeSpan::Hours(1));
    ExpectPoints({{At(8), 0.8}, {At(8, 12), 1}});
    Clock.Now = At(9);
    EXPECT_TRUE(Timer.IsCompleted());
    Timer.Accelerate(2, TimeSpan::Minutes(1));
    EXPECT_EQ(Timer.CompleteTime(), At(8, 12));
}

TEST_F(QuickTimerTest, TheDurationCanBeShortenedByTheRemainingTimeAtMost) {
    Clock.Now = At(5);
    Timer.ChangeDuration(TimeSpan::Minutes(3));
    EXPECT_EQ(Timer.CompleteTime(), At(7));
    EXPECT_THROW(Timer.ChangeDuration(TimeSpan::Minutes(3)), InvalidOperationError);
    Timer.ChangeDurationSafe(TimeSpan::Minutes(3));
    EXPECT_EQ(Timer.CompleteTime(), At(5));
    QuickTimer idle;
    idle.ChangeDurationSafe(TimeSpan::Minutes(3));
    EXPECT_FALSE(idle.IsStarted());
    EXPECT_EQ(idle.RemainingTime(), TimeSpan{});
    EXPECT_THROW(idle.CompleteTime(), InvalidOperationError);
    EXPECT_THROW(Timer.Start(TimeSpan::Minutes(1)), InvalidOperationError);
}

TEST_F(QuickTimerTest, KeepsItsProgressPointsInJson) {
    EXPECT_EQ(FromJson<QuickTimer>(ToJson(Timer)).CompleteTime(), At(10));
    const std::string start = R"({"StartTime":"2026-01-01T12:00:00Z","Duration":"00:10:00")";
    EXPECT_EQ(FromJson<QuickTimer>(start + "}").CompleteTime(), At(10)) << "without points it runs evenly";
    EXPECT_THROW(FromJson<QuickTimer>(start + R"(,"Points":[{},{},{}]})"), ArgumentError);
    EXPECT_THROW(FromJson<QuickTimer>(start + R"(,"Points":null})"), ArgumentNullError);
}

TEST(UnityTimeSpan, ConvertsItsUnitToATimeSpan) {
    struct Case {
        int Format;
        double Value;
        std::int64_t Milliseconds;
    };
    for (const auto& [format, value, milliseconds] :
         {Case{2, 1.0004, 1000}, Case{2, 1.0005, 1001}, Case{0, 5, 0}, Case{4, 1.5, 5400000},
          Case{6, 10000.9, 1}}) {
        UnityTimeSpan span;
        span.SerializationFormat = TimeSpanEditorSerializationFormat(format);
        span.Value = value;
        EXPECT_EQ(TimeSpan(span).Ticks, milliseconds * TimeSpan::TicksPerMillisecond)
            << format << " " << value;
    }
    for (const TimeSpan time : {TimeSpan::Minutes(3), TimeSpan{std::numeric_limits<std::int64_t>::max()}})
        EXPECT_EQ(TimeSpan(UnityTimeSpan(time)), time);
}

struct HandMetronome : IMetronome {
    float TickIntervalSeconds() const override { return 1; }
};

class RunnableTest : public testing::Test, public IHasRunnables {
protected:
    // An earlier test may have set a time difference.
    RunnableTest() { ServerTime::UpdateServerDeltaTime(UtcNow(), {}); }
    ~RunnableTest() override { ServerTime::UpdateServerDeltaTime(UtcNow(), {}); }
    std::shared_ptr<CountdownTimer> Add(int seconds, TimeSpan early = {}) {
        auto timer = New<QuickTimer>();
        timer->Start(TimeSpan::Seconds(seconds));
        All.push_back(std::make_shared<CountdownTimer>(timer, early));
        return std::static_pointer_cast<CountdownTimer>(All.back());
    }
    Runnables GetRunnables() const override { return All; }

    ManualClock Clock{Noon};
    HandMetronome Metronome;
    Runnables All;
};

TEST_F(RunnableTest, ACountdownFollowsTheServersClock) {
    const auto process = Add(100, TimeSpan::Seconds(5));
    EXPECT_EQ(process->TimeRemaining(), TimeSpan::Seconds(95));
    ServerTime::UpdateServerDeltaTime(Noon + TimeSpan::Seconds(10), TimeSpan::Seconds(2));
    EXPECT_EQ(ServerTime::UtcNow(), Noon + TimeSpan::Seconds(10));
    EXPECT_EQ(process->TimeRemaining(), TimeSpan::Seconds(85));
    Clock.Now = At(1, 27);
    EXPECT_TRUE(process->ReadyToComplete());
    EXPECT_EQ(process->Progress(), 1);
}

TEST_F(RunnableTest, HasNoTimeLeftWhenItsTimerNeverStarted) {
    const CountdownTimer process(New<QuickTimer>());
    ServerTime::UpdateServerDeltaTime(Noon - TimeSpan::Seconds(1), {});
    EXPECT_EQ(process.TimeRemaining(), TimeSpan());
}

TEST_F(RunnableTest, ProgressIsNegativeBeforeTheStart) {
    const auto process = Add(100);
    for (const auto& [passed, progress] : {std::pair(75, 0.75f), {105, 1.f}, {-50, -0.5f}}) {
        Clock.Now = Noon + TimeSpan::Seconds(passed);
        EXPECT_FLOAT_EQ(process->Progress(), progress);
    }
}

TEST_F(RunnableTest, EachFinishedCountdownCompletesOnce) {
    Scheduler scheduler(Metronome);
    scheduler.Register(*this);
    const auto first = Add(10), second = Add(10), late = Add(30);
    int completed = 0;
    Connection links = first->ProcessCompleted.Connect([&] {
        ++completed;
        All.clear();  // as when a server's answer replaces all timers
    });
    links += second->ProcessCompleted.Connect([&] { ++completed; });
    links += late->ProcessCompleted.Connect([&] { ++completed; });
    Metronome.Tick.Raise();
    EXPECT_EQ(completed, 0);
    Clock.Now = At(0, 10);
    Metronome.Tick.Raise();
    Metronome.Tick.Raise();
    EXPECT_EQ(completed, 2);
    All = {late};
    Clock.Now = At(1);
    scheduler.Clear();
    Metronome.Tick.Raise();
    EXPECT_EQ(completed, 2);
}

TEST_F(RunnableTest, AHandlerMayDestroyTheScheduler) {
    auto scheduler = std::make_unique<Scheduler>(Metronome);
    scheduler->Register(*this);
    const auto process = Add(0);
    Connection link = process->ProcessCompleted.Connect([&] {
        All.clear();
        scheduler.reset();
    });
    Metronome.Tick.Raise();
    EXPECT_FALSE(scheduler);
}

TEST(SimpleTimer, RunsOnTheClockItIsGiven) {
    const ManualClock clock(Noon);
    SimpleTimer timer;
    EXPECT_THROW(timer.CompleteTime(), InvalidOperationError);
    EXPECT_FALSE(timer.IsCompleted());
    timer.Start(TimeSpan::Minutes(1));
    EXPECT_THROW(timer.Start(TimeSpan::Minutes(1)), InvalidOperationError);
    EXPECT_TRUE(SimpleRunnable(SimpleTimer::CreateZero()).ReadyToComplete());
    const SimpleTimer other([] { return At(5); }, Noon, TimeSpan::Minutes(6));
    EXPECT_EQ(other.TimeRemaining(), TimeSpan::Minutes(1));
}

TEST(ScheduleTrigger, FindsThePreviousAndNextStart) {
    const auto day = [](int date, int hour, int minute = 0) {
        return DateTime::Of(2024, 1, date, hour, minute);
    };
    ScheduleData weekly;  // 1 January 2024 is a Monday
    weekly.LaunchDate = day(1, 0);
    weekly.StartTime = TimeSpan::Hours(10);
    weekly.DaysOfWeek = {DayOfWeek::Monday, DayOfWeek::Thursday};
    ScheduleData later = weekly, once = weekly;
    later.LaunchDate = day(8, 0);
    once.DaysOfWeek.clear();
    struct Case {
        const ScheduleData& Data;
        DateTime Now;
        std::optional<DateTime> Previous, Next;
    };
    const std::vector<Case> cases{{weekly, day(1, 9), {}, day(1, 10)},
                                  {weekly, day(1, 10), day(1, 10), day(1, 10)},
                                  {weekly, day(2, 8), day(1, 10), day(4, 10)},
                                  {weekly, day(4, 9, 59), day(1, 10), day(4, 10)},
                                  {later, day(2, 8), {}, {}},
                                  {once, day(1, 9), {}, day(1, 10)},
                                  {once, day(3, 9), day(1, 10), {}}};
    for (const auto& [data, now, previous, next] : cases) {
        EXPECT_EQ(ScheduleTrigger(data).GetPreviousFireTime(now), previous) << ToText(now);
        EXPECT_EQ(ScheduleTrigger(data).GetNextFireTime(now), next) << ToText(now);
    }
    const TimeSpan two = TimeSpan::Hours(2);
    EXPECT_EQ(ScheduleDataUtils::GetRemainingTime(weekly, two, day(1, 11, 30)), TimeSpan::Minutes(30));
    EXPECT_EQ(ScheduleDataUtils::GetRemainingTime(weekly, two, day(1, 12, 30)), TimeSpan::Minutes(-30));
    EXPECT_EQ(ScheduleDataUtils::GetNextTimeSchedule(later, day(2, 8)), TimeSpan{});
}

TEST(ScheduleTrigger, AnInvalidWeekdayHasNoStart) {
    ScheduleData eighthDay;
    eighthDay.LaunchDate = Noon - TimeSpan::Days(30);
    eighthDay.DaysOfWeek = {DayOfWeek(7)};
    EXPECT_FALSE(ScheduleTrigger(eighthDay).GetPreviousFireTime(Noon));
    EXPECT_FALSE(ScheduleTrigger(eighthDay).GetNextFireTime(Noon));
}

}  // namespace
}  // namespace kestrova
