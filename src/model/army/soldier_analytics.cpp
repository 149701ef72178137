#include "model/army/soldier_analytics.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"

namespace kestrova::model::SoldierAnalytics {

using namespace AnalyticLogger;

static void LogSpeedUp(const Soldier& soldier, int gold, CoinsSpentReason reason, SpeedupType type,
                       CurrencySourceItemId item) {
    LogCoinsSpent(reason, gold);
    LogSpeedUpPurchase(type, gold);
    LogHardCurrency(GetItemIdForSoldier(item, soldier.Data().Class), -gold, CurrencySourceCategory::Trooper,
                    GetScreenContext());
}

static int ToSeconds(TimeSpan time) { return int(time.TotalSeconds()); }
static TrooperTrainingEndType HowItEnded(std::optional<int> goldSpent) {
    return goldSpent ? TrooperTrainingEndType::hard_currency : TrooperTrainingEndType::time;
}

void LogHealed(const Soldier& soldier, std::optional<int> goldSpent) {
    const Wound& wound = *soldier.Data().Wound;
    if (goldSpent)
        LogSpeedUp(soldier, *goldSpent, CoinsSpentReason::HealingSpeedup, SpeedupType::Healing,
                   CurrencySourceItemId::HealingSpeedup);
    LogTrooperHealing(soldier.Data().Class, ToSeconds(wound.Duration()),
                      ToSeconds(wound.Duration() - wound.TimeRemaining()), goldSpent.value_or(0),
                      HowItEnded(goldSpent));
}

void LogTrained(const Soldier& soldier, std::optional<int> goldSpent) {
    const Training& training = *soldier.Data().Training;
    if (goldSpent)
        LogSpeedUp(soldier, *goldSpent, CoinsSpentReason::TrainingSpeedup, SpeedupType::Training,
                   CurrencySourceItemId::TrainingSpeedup);
    const TimeSpan duration = GameConfigProvider().GetTrainingTimeBase(training.CurrentTrainingLevel);
    LogTrooperTraining(training.NextTrainingLevel(), soldier.Data().Class, training.ParametersDistribution,
                       HowItEnded(goldSpent), ToSeconds(duration - training.TimeRemaining()),
                       goldSpent.value_or(0));
}

void LogTrainingStarted(const Player& player, const Soldier& soldier,
                        const PlayerResourcesEventArgs& answer) {
    const int cash = (player.Resources.Money() - answer.Money).Virtual;
    const int inGold = player.StrongBox.GetCashInGold(cash);
    LogCashSpent(CashSpentReason::Training, cash, inGold);
    LogStartTraining(soldier.Data().Training->CurrentTrainingLevel, inGold);
    LogSoftCurrency(GetItemIdForSoldier(CurrencySourceItemId::Training, soldier.Data().Class), -cash,
                    CurrencySourceCategory::Training, GetScreenContext());
}

void LogSkillBought(int price) {
    LogSkillAdded();
    LogStarsSpent(StarsSpentReason::SkillAdd, price);
    LogStarCurrency(EnumName(CurrencySourceItemId::SkillAdd), -price, CurrencySourceCategory::Skill,
                    GetScreenContext());
}

void LogSkillEvolved(const Player& player, const SkillOperationEventArgs& answer) {
    const Skill& card = *answer.SkillSlot->Skill();
    LogHardCurrency(GetItemIdForSkill(CurrencySourceItemId::SkillGradeUp, card.Name()),
                    (answer.Money - player.Resources.Money()).Real, CurrencySourceCategory::Skill,
                    Screen::SkillInfo);
    LogEquipmentEvolution(card.Grade(), card.Name(), TrooperTrainingEndType::hard_currency);
}

}  // namespace kestrova::model::SoldierAnalytics
