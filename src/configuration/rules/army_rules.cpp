#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"

namespace kestrova::configuration {

namespace {
const TrainingNumberConfig& Training(const ClientConfig& config, int number) {
    return Require(config.TrainingNumbersConfig, &TrainingNumberConfig::Number, number,
                   "Can't find training config for the training with number {0}.");
}
}  // namespace

int GameConfigProvider::FightingSquadLimit() const { return config_->ArmyConfig->FightingSquadLimit; }
int GameConfigProvider::FreeTrainingResetsCount() const {
    return config_->ArmyConfig->FreeTrainingResetsCount;
}
int GameConfigProvider::GetArsenalExtraSlotsCount() const {
    return config_->ArmyConfig->ArsenalExtraSlotsCount;
}
Money GameConfigProvider::GetArsenalExtraSlotsPrice() const {
    return config_->ArmyConfig->ArsenalExtraSlotsPrice;
}

Money GameConfigProvider::GetEvolutionCompletePrice(TimeSpan remainingTime) const {
    return {BasicPricesConfig().GetTimePriceInGold(remainingTime), 0};
}

Price GameConfigProvider::GetTrainingPrice(int trainingNumber) const {
    return Price::FromMoney({0, Training(*config_, trainingNumber).PriceVirtual});
}

TimeSpan GameConfigProvider::GetTrainingTimeBase(int trainingNumber) const {
    return Training(*config_, trainingNumber).Duration;
}

int GameConfigProvider::GetTrainingPointAvailable(int trainingNumber) const {
    return Training(*config_, trainingNumber).TrainingPoints;
}

Price GameConfigProvider::GetTrainingResetPrice(int trainingNumber) const {
    return Price::FromMoney({Training(*config_, trainingNumber).ResetPriceReal, 0});
}

TimeSpan GameConfigProvider::GetHealingTimeBase(WoundName wound) const {
    return Require(config_->HealingTimesConfig, &HealingTimeConfig::WoundName, wound).HealingTimeBase;
}

Money GameConfigProvider::GetRookieGenerationCost(RookiesGenerationType type) const {
    return Require(RecruitingFieldConfig().RookiesGenerationCosts,
                   &TypeDependentGenerationCost::GenerationType, type)
        .Cost;
}

TimeSpan GameConfigProvider::FreeGenerationCountRefreshInterval() const {
    return RecruitingFieldConfig().FreeGenerationCountRefreshInterval;
}

int GameConfigProvider::FreeGenerationCountLimit() const {
    return RecruitingFieldConfig().FreeGenerationCountLimit;
}

RecruitRange GameConfigProvider::GetRecruitRange(RookiesGenerationType type, int bestLevel, bool isFirst,
                                                 bool isBetter) const {
    const bool isAdvanced = type == RookiesGenerationType::PaidAdvanced;
    SoldierGrade promised = isBetter ? SoldierGrade::Uncommon : SoldierGrade::Common;
    if (isAdvanced) promised = Next(promised);
    // Raised by one for each grade above Uncommon that a soldier needs to reach the level of the army's best soldier.
    SoldierGrade highest = promised;
    const SoldierGrade best = GetGradeForLevel(bestLevel, SoldierGrade::Common);
    for (SoldierGrade each = SoldierGrade::Uncommon; each < best; each = Next(each)) highest = Next(highest);
    if (isFirst) highest = std::min(highest, SoldierGrade::Uncommon);  // the first recruit never costs gold
    const int highestLevel = std::min(bestLevel, GetMaxLevelForGrade(highest));
    return {.Grade = std::min(promised, highest),
            .LowestLevel = std::clamp(isAdvanced ? bestLevel * 3 / 4 : bestLevel / 2, 1, highestLevel),
            .HighestLevel = highestLevel};
}

}  // namespace kestrova::configuration
