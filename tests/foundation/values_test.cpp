#include "foundation/assert_utils.h"
#include "foundation/background_task.h"
#include "foundation/date_time.h"
#include "foundation/decimal.h"
#include "foundation/device_clock.h"
#include "foundation/dictionary.h"
#include "foundation/format.h"
#include "foundation/money.h"
#include "foundation/parse_number.h"
#include "foundation/random.h"

#include <gtest/gtest.h>

#include <limits>

namespace kestrova {

constexpr std::int32_t Most = std::numeric_limits<std::int32_t>::max();
constexpr std::int32_t Least = std::numeric_limits<std::int32_t>::min();

TEST(Money, StopsAtTheLargestNumber) {
    EXPECT_EQ((Money{Most, 5} + Money{1, 5}), (Money{Most, 10}));
    EXPECT_EQ((Money{Least, 0} + Money{-1, 0}).Real, Most) << "two large debts, too";
    EXPECT_EQ((Money{100, 0} - Money{250, 0}).Real, -150);
    EXPECT_EQ((Money{2'000'000'000, 0} * 2.0).Real, Most);
}

TEST(Money, RoundsHalvesToTheEvenNeighbour) {
    EXPECT_EQ((Money{3, 5} * 0.5), (Money{2, 2}));
    EXPECT_EQ((Money{7, -5} * 0.5), (Money{4, -2}));
}

TEST(Money, IsEnoughOnlyIfGoldAndCashBothSuffice) {
    EXPECT_FALSE((Money{10, 1'000'000}.IsEnough({11, 0})));
    EXPECT_TRUE((Money{10, 5}.IsEnough({10, 5})));
}

TEST(Decimal, KeepsEveryDigit) {
    for (const char* text : {"4.99", "-0.05", "123456789012345678", "0", "0.000000000000000001"}) {
        Decimal number;
        ASSERT_TRUE(Parse(text, number)) << text;
        EXPECT_EQ(ToText(number), text);
    }
    Decimal a, b;
    ASSERT_TRUE(Parse("4.9900", a) && Parse("499e-2", b));
    EXPECT_EQ(a, b);
    EXPECT_EQ(ToText(a + Decimal(1)), "5.99");
    EXPECT_LT(a, Decimal(5));
    EXPECT_EQ(a.ToInt32(), 4);
    EXPECT_EQ(ToText(Decimal::FromDouble(2.125, 2)), "2.12");
}

TEST(Decimal, RefusesWhatItCannotKeepExactly) {
    Decimal number;
    for (const char* text : {"", "-", ".", "1.2.3", "1e", "1234567890123456789", "1e19", "0x1", "1 "})
        EXPECT_FALSE(Parse(text, number)) << text;
}

TEST(ParseNumber, ReadsExactlyOneNumber) {
    double number = 0;
    for (const auto& [text, expected] :
         std::map<std::string, double>{{"4.99", 4.99}, {"-.5", -0.5}, {"2e3", 2000}}) {
        EXPECT_TRUE(Parse(text, number)) << text;
        EXPECT_EQ(number, expected);
    }
    for (const char* const text : {"", " 1", "1 ", "4,99", "1.2.3", "x"})
        EXPECT_FALSE(Parse(text, number)) << text;
}

TEST(DateTime, ReadsWhatItWrites) {
    for (const char* text : {"2020-01-02T03:04:05.5000000Z", "2024-02-29T23:59:59.0000001Z",
                             "9999-12-31T23:59:59.9999999Z", "0001-01-01T00:00:00.0000000"}) {
        DateTime moment;
        ASSERT_TRUE(Parse(text, moment)) << text;
        EXPECT_EQ(ToText(moment), text);
    }
    DateTime moment;
    ASSERT_TRUE(Parse("2020-01-01T02:00:00+03:00", moment));
    EXPECT_EQ(moment, DateTime::Of(2019, 12, 31, 23));
}

TEST(DateTime, RefusesDaysThatDoNotExist) {
    DateTime moment;
    for (const char* text : {"2021-02-29", "2020-13-01", "2020-00-10", "2020-1-1", "2020-01-01T24:00:00",
                             "soon", "2020-01-01T10:00:00Zzz", "0001-01-01T00:00:00+01:00"})
        EXPECT_FALSE(Parse(text, moment)) << text;
    EXPECT_THROW(DateTime::Of(2023, 2, 30), ArgumentOutOfRangeError);
    EXPECT_THROW(DateTime::Of(9999, 12, 31) + TimeSpan{std::numeric_limits<std::int64_t>::max()},
                 OverflowError);
}

TEST(DateTime, SplitsIntoYearMonthDayAndWeekday) {
    const DateTime::Parts parts = DateTime::Of(2026, 12, 22, 21, 40, 7).Split();
    EXPECT_EQ(parts.Month, 12);
    EXPECT_EQ(parts.Hour, 21);
    EXPECT_EQ(parts.DayOfWeek, 2) << "a Tuesday";
    EXPECT_EQ(DateTime::FromUnix(0), DateTime::Of(1970, 1, 1));
}

TEST(TimeSpan, ReadsWhatItWrites) {
    for (const char* text : {"1.09:00:00", "00:01:30.5000000", "-2.00:00:01", "00:00:00"}) {
        TimeSpan span;
        ASSERT_TRUE(Parse(text, span)) << text;
        EXPECT_EQ(ToText(span), text);
    }
    TimeSpan span;
    for (const char* text : {"24:00:00", "1:00:00", "00:60:00", "x", "1.", "99999999.00:00:00"})
        EXPECT_FALSE(Parse(text, span)) << text;
    EXPECT_EQ(TimeSpan::FromSeconds(1.0005), (TimeSpan{10'010'000})) << "halves away from zero";
}

TEST(Format, FillsPatterns) {
    EXPECT_EQ(Format("{0} of {1}, {0:00}", 3, 10), "3 of 10, 03");
    EXPECT_EQ(Format("{{{0:F1}}} {1} {2}", 2.25, true, "x"), "{2.2} True x");
    EXPECT_EQ(Format("{0:00}", -5), "-05");
    EXPECT_EQ(Format("nothing", 1), "nothing");
}

TEST(Format, APatternThatCannotBeFilledThrows) {
    for (const char* pattern : {"{1}", "{", "}", "{x}", "{0:Q}", "{0:00}", "{}"})
        EXPECT_THROW(Format(pattern, "text"), FormatError) << pattern;
    EXPECT_THROW(Format("{0:F1}", "text"), FormatError);
}

ENUM(Ration, Bread, Beans = 4, Coffee, Java = 5, Gum = -1)

TEST(Enum, ConvertsToNamesAndBack) {
    EXPECT_EQ(EnumName(Ration::Java), "Coffee") << "the first name of a value";
    EXPECT_EQ(EnumName(Ration(9)), "9");
    EXPECT_EQ(FindEnum<Ration>("Gum"), Ration::Gum);
    EXPECT_EQ(FindEnum<Ration>("Gu"), std::nullopt);
    EXPECT_EQ(EnumValues<Ration>().size(), 4u);
    EXPECT_EQ(TableOf(Ration()).FindFlags("Beans, Coffee"), 5);
}

TEST(Dictionary, KeepsTheOrderOfAdding) {
    Dictionary<std::string, int> crates{{"b", 1}, {"a", 2}};
    crates["c"] = 3;
    EXPECT_TRUE(crates.Remove("b"));
    EXPECT_EQ(crates.begin()->first, "a");
    EXPECT_THROW(crates.Add("c", 4), ArgumentError);
    EXPECT_THROW(crates.At("z"), KeyNotFoundError);
}

TEST(Random, RepeatsItselfWithTheSameSeed) {
    Random a(42), b(42);
    for (int i = 0; i < 1000; ++i) {
        const int number = a.Range(-5, 5);
        ASSERT_EQ(number, b.Range(-5, 5));
        ASSERT_TRUE(number >= -5 && number < 5);
    }
    EXPECT_EQ(a.Range(5, 5), 5);
    EXPECT_FALSE(a.CheckChanceInPercents(0));
    EXPECT_TRUE(a.CheckChanceInPercents(100));
    EXPECT_NE(Random().Seed(), Random().Seed());
}

TEST(AssertUtils, ErrorsDescribeTheFailedCheck) {
    AssertUtils::InRange(5, "x", 5, 10);
    EXPECT_THROW(AssertUtils::InRangeExclusive(5, "x", 5, 10), ArgumentOutOfRangeError);
    try {
        AssertUtils::InRange(5, "x", 10, 5);
        FAIL();
    } catch (const InvalidOperationError& error) {
        EXPECT_STREQ(error.what(), "The min value must be less than or equal to the max value.");
    }
    EXPECT_THROW(AssertUtils::Contains(3, std::vector{1, 2}), ArgumentError);
}

TEST(BackgroundTask, ReportsTheErrorOfItsWork) {
    BackgroundTask failing([] { throw InvalidOperationError("no"); });
    while (!failing.IsCompleted()) std::this_thread::yield();
    EXPECT_TRUE(failing.IsFaulted());
}

TEST(DeviceClock, CanBeReplacedByAHeldClock) {
    ManualClock clock(DateTime::Of(2020, 1, 1));
    {
        const ManualClock another(DateTime::Of(2021, 1, 1));
        EXPECT_EQ(UtcNow(), DateTime::Of(2021, 1, 1));
    }
    clock.Now = clock.Now + TimeSpan::Hours(8);
    EXPECT_EQ(UtcNow(), DateTime::Of(2020, 1, 1, 8));
}

TEST(DeviceClock, ShowsTheRealTimeByDefault) {
    const TimeProvider ofTheTests = SetDeviceClock({});
    EXPECT_NEAR((UtcNow() - DateTime::FromUnix(std::time(nullptr))).TotalMinutes(), 0, 1);
    SetDeviceClock(ofTheTests);
}

}  // namespace kestrova
