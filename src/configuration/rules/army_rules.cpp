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

}  // namespace kestrova::configuration
