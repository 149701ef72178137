#include "model/army/army_analytics.h"

#include "analytics/analytic_events.h"
#include "model/army/army_news.h"

namespace kestrova::model::ArmyAnalytics {

using namespace AnalyticLogger;

void LogSold(const Soldier& soldier, Money gained) {
    const SoldierData& data = soldier.Data();
    LogTrooperDismissal(data.Level, data.Training->CurrentTrainingLevel, data.Grade, data.Class,
                        Price::FromMoney(gained));
}

void LogTrainingsReset(const Soldier& soldier, int gold) {
    AnalyticLogger::LogTrainingsReset(-gold, soldier.Data().NextTrainingNumber);
    if (gold >= 0) return;
    LogCoinsSpent(CoinsSpentReason::TrainingReset, -gold);
    LogHardCurrency(GetItemIdForSoldier(CurrencySourceItemId::TrainingReset, soldier.Data().Class), gold,
                    CurrencySourceCategory::Trooper, Screen::TrooperDetails);
}

void LogLevelUp(const Soldier& soldier, int experience) {
    const SoldierData& data = soldier.Data();
    LogExperienceCurrency(Format("{0}_level_{1}", data.Class, data.Level), experience,
                          CurrencySourceCategory::Trooper, Screen::LevelUp);
    LogTrooperLevelup(data.NextTrainingNumber, data.Class, data.Level);
}

static int SecondsFromStart(const Evolution& evolution) {
    return int((evolution.Duration() - evolution.TimeRemaining()).TotalSeconds());
}

void LogGradeUp(const Army& army, const Soldier& soldier, int gold) {
    const SoldierData& data = soldier.Data();
    LogHardCurrency(GetItemIdForSoldier(CurrencySourceItemId::SoldierGradeUp, data.Class), gold,
                    CurrencySourceCategory::Trooper, Screen::GradeUp);
    LogTrooperEvolution(data.NextTrainingNumber, data.Class, Next(data.Grade),
                        TrooperTrainingEndType::hard_currency, SecondsFromStart(*army.Evolution()));
}

void LogEvolutionFinished(const Army& army, int gold, bool isPaid) {
    const auto end = isPaid ? TrooperTrainingEndType::hard_currency : TrooperTrainingEndType::time;
    if (const auto* evolution = dynamic_cast<const SoldierGradeEvolution*>(army.Evolution().get())) {
        const auto soldier = army.GetSoldier(evolution->EvolvingSoldierId);
        if (!soldier) return;
        const SoldierData& data = soldier->Data();
        if (isPaid)
            LogHardCurrency(GetItemIdForSoldier(CurrencySourceItemId::EvolutionSpeedup, data.Class), gold,
                            CurrencySourceCategory::Trooper, Screen::GradeUp);
        LogTrooperEvolution(data.NextTrainingNumber, data.Class, Next(data.Grade), end,
                            SecondsFromStart(*evolution));
    } else if (const SkillPointer skill = ArmyNews::GetEvolvingSkill(army)) {
        if (isPaid)
            LogHardCurrency(GetItemIdForSkill(CurrencySourceItemId::SkillGradeUp, skill->Name()), gold,
                            CurrencySourceCategory::Skill, Screen::SkillInfo);
        LogEquipmentEvolution(Next(skill->Grade()), skill->Name(), end);
    }
}

}  // namespace kestrova::model::ArmyAnalytics
