#include "model/base/strong_box.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/rounding.h"
#include "foundation/server_time.h"
#include "model/ask.h"
#include "model/base/military_base.h"
#include "model/player/player_resources.h"
#include "networking/components/base_component.h"

namespace kestrova::model {

double StrongBox::Capacity() const { return base_.StrongBoxCapacity(); }
double StrongBox::DayIncomeCash() const { return base_.StrongBoxDayIncome(); }
double StrongBox::CurrentCashAmount() const {
    return std::min((ServerTime::UtcNow() - lastCollect_).TotalDays() * DayIncomeCash(), Capacity());
}
int StrongBox::GetCashInGold(int cash) const {
    return GameConfigProvider().GetResourcePrice(ResourceType::Cash, cash, RoundToInt(DayIncomeCash())).Real;
}

static void LogIncome(int cash, int inGold) {
    using namespace AnalyticLogger;
    LogCashIncome(CashIncomeType::CashMachine, cash, inGold);
    LogSoftCurrency(EnumName(CurrencySourceItemId::CashMachine), cash, CurrencySourceCategory::CashMachine,
                    Screen::Base);
}

void StrongBox::Collect() {
    const int cash = int(CurrentCashAmount());
    const Pending order =
        Ask(answers_, component_.CleanStrongBox(), [this](const CleanStrongBoxEventArgs& answer) {
            resources_.SetResources(answer);
            UpdateCollectTime(answer.LastCollect);
            Collected.Raise();
        });
    if (!order) return;
    if (cash > 0) LogIncome(cash, GetCashInGold(cash));
    resources_.Add({.Money = {0, cash}}, order);
    pending_.Apply(lastCollect_, order, [now = ServerTime::UtcNow()](DateTime& time) { time = now; });
    Collected.Raise();
}

}  // namespace kestrova::model
