#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "configuration/lookup.h"
#include "foundation/assert_utils.h"
#include "foundation/rounding.h"

namespace kestrova::configuration {

namespace {

/// Recruits up to this grade cost cash, recruits of higher grades cost gold.
constexpr SoldierGrade maxRecruitSoldierGradeForVirtualMoney = SoldierGrade::Uncommon;

BaseParameters ToMap(const std::vector<BaseParameterValueConfig>& values) {
    BaseParameters map;
    for (const BaseParameterValueConfig& each : values) map.Add(each.BaseParameter, each.Value);
    return map;
}

/// 90% of the army's best value, but at least `least` and at most `most`.
int AdaptToArmy(int bestInArmy, int least, int most) {
    return std::max(std::min(RoundToInt(bestInArmy * 0.9), most), least);
}

InitialSoldierStats CreateSoldierStats(const GameConfigProvider& rules, SoldierClass soldierClass,
                                       SoldierGrade grade, int level, int trainingsCount) {
    const int experience = rules.GetExperience(level);
    const BaseParameters base = rules.GetBaseParameters(soldierClass, grade, rules.GetLevel(experience));
    const BaseParameters perTraining = rules.GetTrainingParametersDistribution(soldierClass);
    const auto trained = [&](BaseParameter parameter) {
        return base.At(parameter) + trainingsCount * perTraining.At(parameter);
    };
    return {.Grade = grade,
            .Experience = experience,
            .TrainingsCount = trainingsCount,
            .InitialSkills = rules.GetSoldierClassConfig(soldierClass).InitialSkills,
            .Accuracy = trained(BaseParameter::Accuracy),
            .Attack = trained(BaseParameter::Attack),
            .HealthPoints = trained(BaseParameter::HealthPoints),
            .Defense = trained(BaseParameter::Defense),
            .Speed = base.At(BaseParameter::Speed)};
}

const LegendarySoldierConfig& Legend(const ClientConfig& config, SoldierClass legendaryClass) {
    AssertUtils::IsValidArg(IsLegendarySoldier(legendaryClass), "legendaryClass");
    return Require(config.LegendarySoldiersConfigs, &LegendarySoldierConfig::SoldierClass, legendaryClass);
}

SoldierProfile CreateSoldierProfile(const GameConfigProvider& rules, const LegendarySoldierConfig& legend,
                                    int level, int trainingNumber) {
    return {legend.SoldierClass,
            legend.FixedName,
            {},
            CreateSoldierStats(rules, legend.SoldierClass, SoldierGrade::Legendary, level, trainingNumber)};
}

const SoldierGradeConfig& GradeOf(const ClientConfig& config, SoldierGrade grade) {
    return Require(config.SoldierGradesConfig, &SoldierGradeConfig::Grade, grade);
}

const SoldierLevelConfig& LevelOf(const ClientConfig& config, int level) {
    return Require(config.SoldierLevelsConfig, &SoldierLevelConfig::Level, level);
}

}  // namespace

int GameConfigProvider::MaxSoldierLevel() const { return int(config_->SoldierLevelsConfig.size()); }

int GameConfigProvider::GetLevel(int experience) const {
    const SoldierLevelConfig* reached = nullptr;
    for (const SoldierLevelConfig& each : config_->SoldierLevelsConfig)
        if (each.ExperienceRequired <= experience &&
            (!reached || each.ExperienceRequired >= reached->ExperienceRequired))
            reached = &each;
    if (!reached) throw InvalidOperationError(Format("No level starts at {0} experience.", experience));
    return reached->Level;
}

int GameConfigProvider::GetExperience(int soldierLevel) const {
    const std::vector<SoldierLevelConfig>& levels = config_->SoldierLevelsConfig;
    if (!levels.empty() && soldierLevel >= levels.back().Level) return levels.back().ExperienceRequired;
    return LevelOf(*config_, soldierLevel).ExperienceRequired;
}

int GameConfigProvider::GetMaxHealth(int healthPoints) const {
    return GameConfig().GetHealthValue(healthPoints);
}

int GameConfigProvider::GetActiveSkillSlotUnlockLevel(int slotIndex) const {
    for (const SoldierLevelConfig& each : config_->SoldierLevelsConfig)
        if (each.ActiveSkillsLimit >= slotIndex + 1) return each.Level;
    throw InvalidOperationError(
        Format("Slot index {0} greater than total count of supported slots.", slotIndex));
}

int GameConfigProvider::GetMaxTrainingNumber(int soldierLevel) const {
    return LevelOf(*config_, soldierLevel).MaxTrainingNumber;
}

int GameConfigProvider::GetMaxLevelForGrade(SoldierGrade grade) const {
    return GradeOf(*config_, grade).MaxLevel;
}

SoldierGrade GameConfigProvider::GetGradeForLevel(int soldierLevel, SoldierGrade grade) const {
    while (IsGradeUpAvailable(grade) && GetMaxLevelForGrade(grade) < soldierLevel) grade = Next(grade);
    return grade;
}

bool GameConfigProvider::IsGradeUpAvailable(SoldierGrade grade) const {
    return GradeOf(*config_, grade).CanGradeUp;
}

Money GameConfigProvider::GetGradeUpPrice(SoldierGrade currentGrade) const {
    return {GradeOf(*config_, currentGrade).GradeUpPriceReal, 0};
}

TimeSpan GameConfigProvider::GetSoldierGradeUpTime(SoldierGrade currentGrade) const {
    return GradeOf(*config_, currentGrade).GradeUpTime;
}

const SoldierClassConfig& GameConfigProvider::GetSoldierClassConfig(SoldierClass soldierClass) const {
    if (const auto* config =
            Find(config_->SoldierClassesConfig, &SoldierClassConfig::SoldierClass, soldierClass))
        return *config;
    throw ArgumentError(Format("Cannot find soldier configuration for soldier class {0}", soldierClass));
}

bool GameConfigProvider::CanAssignSkill(SoldierClass soldierClass, int soldierLevel, SkillName skill) const {
    return std::ranges::any_of(GetSoldierClassConfig(soldierClass).AvailableSkills,
                               [&](const SkillDropConfig& each) {
                                   return each.Skill == skill && each.SoldierLevelRequired <= soldierLevel;
                               });
}

BaseParameters GameConfigProvider::GetBaseParameters(SoldierClass soldierClass, SoldierGrade grade,
                                                     int soldierLevel) const {
    BaseParameters parameters = ToMap(GetSoldierClassConfig(soldierClass).BaseParameters);
    for (auto& [parameter, value] : parameters)
        if (parameter != BaseParameter::Speed) value *= soldierLevel;
    for (const SoldierGradeImpactConfig& impact : config_->SoldierGradeImpactsConfig) {
        if (impact.SoldierClass != soldierClass || impact.Grade != grade) continue;
        for (const auto& [parameter, value] : ToMap(impact.BaseParametersImpact))
            parameters[parameter] = parameters.At(parameter) + value;
        break;
    }
    return parameters;
}

BaseParameters GameConfigProvider::GetTrainingParametersDistribution(SoldierClass soldierClass) const {
    return ToMap(GetSoldierClassConfig(soldierClass).TrainingParametersDistribution);
}

SoldierProfile GameConfigProvider::GenerateLegendarySoldierProfile(SoldierClass legendaryClass,
                                                                   int maxSoldierLevel,
                                                                   int maxTrainingNumber) const {
    const LegendarySoldierConfig& legend = Legend(*config_, legendaryClass);
    const int level = std::min(AdaptToArmy(maxSoldierLevel, legend.MinLevel, legend.MaxLevel),
                               GetMaxLevelForGrade(SoldierGrade::Legendary));
    const int training =
        std::min(AdaptToArmy(maxTrainingNumber, legend.MinTrainingNumber, legend.MaxTrainingNumber),
                 GetMaxTrainingNumber(level));
    return CreateSoldierProfile(*this, legend, level, training);
}

SoldierProfile GameConfigProvider::GenerateCustomLegendarySoldierProfile(SoldierClass legendaryClass,
                                                                         int soldierLevel,
                                                                         int trainingNumber) const {
    const LegendarySoldierConfig& legend = Legend(*config_, legendaryClass);
    const int level = std::min(soldierLevel, GetMaxLevelForGrade(SoldierGrade::Legendary));
    return CreateSoldierProfile(*this, legend, level, std::min(trainingNumber, GetMaxTrainingNumber(level)));
}

Money GameConfigProvider::GetSoldierRecruitPrice(SoldierGrade grade, int level, int trainingsCount,
                                                 int dayIncomeCash) const {
    const int gold = GradeOf(*config_, grade).RecruitPriceReal + LevelOf(*config_, level).RecruitPriceReal +
                     Require(config_->TrainingNumbersConfig, &TrainingNumberConfig::Number, trainingsCount)
                         .RecruitPriceReal;
    if (grade > maxRecruitSoldierGradeForVirtualMoney) return {gold, 0};
    return {0, BasicPricesConfig().GetGoldPriceInCash(gold, dayIncomeCash)};
}

Money GameConfigProvider::GetSoldierSellRefund(SoldierGrade grade, int level, int trainingsCount,
                                               int dayIncomeCash) const {
    const configuration::BasicPricesConfig& prices = BasicPricesConfig();
    const Money price = GetSoldierRecruitPrice(grade, level, trainingsCount, dayIncomeCash);
    const int gold = price.Real > 0 ? price.Real : prices.GetCashPriceInGold(price.Virtual, dayIncomeCash);
    const int refund = TruncateToInt(
        std::min(prices.SoldierSellPriceReturnRate * gold, double(prices.SoldierSellRefundLimitInGold)));
    return {0, prices.GetGoldPriceInCash(refund, dayIncomeCash)};
}

double GameConfigProvider::GetLegendarySoldierDiscount(std::string_view productId) const {
    const auto* entry = Find(ShopProductsPresentationConfig().LegendarySoldiersPresentationConfig,
                             &InAppPurchasePresentationConfig::ProductId, productId);
    return entry ? entry->DiscountValuePercent : 0;
}

}  // namespace kestrova::configuration
