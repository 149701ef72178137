#include "configuration/document/price_config.h"

#include "configuration/document/record_space.h"
#include "foundation/json/register_record.h"
#include "foundation/rounding.h"

namespace kestrova::configuration {

REGISTER_RECORD(TimeToGoldConfig)
REGISTER_RECORD(SkillPointsToGoldConfig)
REGISTER_RECORD(CashToGoldConfig)
REGISTER_RECORD(SoldierXPToGoldConfig)
REGISTER_RECORD(GoldToSoldierXPConfig)
REGISTER_RECORD(BasicPricesConfig)

namespace {

/// A straight line through two points. Don't change the order of the calculations: the server uses the same order, so
/// that both round to the same price.
class Line {
public:
    Line(double x0, double y0, double x1, double y1)
        : intercept_((x1 * y0 - x0 * y1) / (x1 - x0)), slope_((y1 - y0) / (x1 - x0)) {}

    int At(double x) const { return RoundToInt(intercept_ + slope_ * x); }
    int XAt(double y) const { return RoundToInt((y - intercept_) / slope_); }

private:
    double intercept_;
    double slope_;
};

/// Finds the first range for which `contains` is true. If there is none, returns the last range, whose line is then
/// extrapolated.
template <class Range, class Contains>
const Range& RangeOf(const std::vector<Range>& ranges, Contains contains) {
    if (ranges.empty())
        throw InvalidOperationError("The table " + std::string(Range::RecordName) + " is empty.");
    const auto found = std::ranges::find_if(ranges, contains);
    return found == ranges.end() ? ranges.back() : *found;
}

/// Multiplies the amount by the rate of the highest threshold that it reaches. If several thresholds are equal, the
/// last one counts.
template <class Threshold>
int Worth(int amount, const std::vector<Threshold>& thresholds, int Threshold::* start) {
    if (amount < 0) return 0;
    const Threshold* best = nullptr;
    for (const Threshold& each : thresholds)
        if (each.*start <= amount && (!best || each.*start >= best->*start)) best = &each;
    if (!best)
        throw InvalidOperationError("The table " + std::string(Threshold::RecordName) + " has no entry for " +
                                    std::to_string(amount) + ".");
    return RoundToInt(best->Rate * amount);
}

Line LineOf(const SkillPointsToGoldConfig& range) {
    return {double(range.SkillPointsMin), double(range.PriceMin), double(range.SkillPointsMax),
            double(range.PriceMax)};
}

Line LineOf(const CashToGoldConfig& range, double cashInGoldValue) {
    return {double(range.GetVirtualMoneyMin(cashInGoldValue)), double(range.RealMoneyMin),
            double(range.GetVirtualMoneyMax(cashInGoldValue)), double(range.RealMoneyMax)};
}

/// The worth of one cash in gold for a player with this daily income.
double CashInGoldValue(int dayExpenseGold, int dayIncomeCash) {
    if (dayIncomeCash < 1) throw OverflowError("Arithmetic operation resulted in an overflow.");
    return double(dayExpenseGold) / dayIncomeCash;
}

int CashFor(int gold, double bonus, double cashInGoldValue) {
    constexpr double virtualMoneyPrecision = 1000;  // amounts from 1000 on are rounded to hundreds
    if (gold < 2) return 1;
    double cash = (bonus + 1) * gold / cashInGoldValue;
    if (cash >= virtualMoneyPrecision)
        cash = std::nearbyint(cash / virtualMoneyPrecision * 10) / 10 * virtualMoneyPrecision;
    return RoundToInt(cash);
}

}  // namespace

int CashToGoldConfig::GetVirtualMoneyMin(double cashInGoldValue) const {
    return CashFor(RealMoneyMin, RealMoneyDiscountMin, cashInGoldValue);
}

int CashToGoldConfig::GetVirtualMoneyMax(double cashInGoldValue) const {
    return CashFor(RealMoneyMax, RealMoneyDiscountMax, cashInGoldValue);
}

int BasicPricesConfig::GetTimePriceInGold(TimeSpan time) const {
    if (time < TimeSpan{}) return 0;
    const double seconds = time.TotalSeconds();
    const TimeToGoldConfig& range = RangeOf(TimeGoldConfigs, [&](const TimeToGoldConfig& each) {
        return each.TimeMin <= seconds && seconds < each.TimeMax;
    });
    return Line(range.TimeMin, range.PriceMin, range.TimeMax, range.PriceMax).At(seconds);
}

int BasicPricesConfig::GetSkillPointsPriceInGold(int skillPoints) const {
    if (skillPoints < 0) return 0;
    return LineOf(RangeOf(SkillPointsGoldConfigs,
                          [&](const SkillPointsToGoldConfig& each) {
                              return each.SkillPointsMin <= skillPoints && skillPoints < each.SkillPointsMax;
                          }))
        .At(skillPoints);
}

int BasicPricesConfig::GetGoldPriceInSkillPoints(int goldValue) const {
    if (goldValue < 0) return 0;
    for (const SkillPointsToGoldConfig& each : SkillPointsGoldConfigs)
        if (each.PriceMin == goldValue) return each.SkillPointsMin;
    return LineOf(RangeOf(SkillPointsGoldConfigs,
                          [&](const SkillPointsToGoldConfig& each) {
                              return each.PriceMin <= goldValue && goldValue < each.PriceMax;
                          }))
        .XAt(goldValue);
}

int BasicPricesConfig::GetSoldierXPPriceInGold(int soldierXP) const {
    return Worth(soldierXP, SoldierXPGoldConfigs, &SoldierXPToGoldConfig::SoldierXP);
}

int BasicPricesConfig::GetGoldPriceInSoldierXP(int goldValue) const {
    return Worth(goldValue, GoldSoldierXPConfigs, &GoldToSoldierXPConfig::Gold);
}

int BasicPricesConfig::GetCashPriceInGold(int cashValue, int dayIncomeCash) const {
    if (cashValue < 1) return 0;
    const double unit = CashInGoldValue(DayExpenseGold, dayIncomeCash);
    return LineOf(RangeOf(CashGoldConfigs,
                          [&](const CashToGoldConfig& each) {
                              return each.GetVirtualMoneyMin(unit) <= cashValue &&
                                     cashValue < each.GetVirtualMoneyMax(unit);
                          }),
                  unit)
        .At(cashValue);
}

int BasicPricesConfig::GetGoldPriceInCash(int goldValue, int dayIncomeCash) const {
    if (goldValue < 1) return 0;
    const double unit = CashInGoldValue(DayExpenseGold, dayIncomeCash);
    for (const CashToGoldConfig& each : CashGoldConfigs)
        if (each.RealMoneyMin == goldValue) return each.GetVirtualMoneyMin(unit);
    return LineOf(RangeOf(CashGoldConfigs,
                          [&](const CashToGoldConfig& each) {
                              return each.RealMoneyMin <= goldValue && goldValue < each.RealMoneyMax;
                          }),
                  unit)
        .XAt(goldValue);
}

Money BasicPricesConfig::GetPlayerRenamePrice(int renameNumber) const {
    return renameNumber > FreePlayerRenamesCount ? PlayerRenamePrice : Money{};
}

}  // namespace kestrova::configuration
