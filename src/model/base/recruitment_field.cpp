#include "model/base/recruitment_field.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/army/soldier_utils.h"
#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/base_component.h"

namespace kestrova::model {

static Price GetRecruitPrice(const configuration::Rookie& rookie, int dayIncomeCash) {
    const GameConfigProvider rules;
    const auto& stats = rookie.InitialProfile.InitialStats;
    return Price::FromMoney(rules.GetSoldierRecruitPrice(stats.Grade, rules.GetLevel(stats.Experience),
                                                         stats.TrainingsCount, dayIncomeCash));
}

/// Whether the army already has this legend. A player can have each legend only once.
static bool HasLegend(const Army& army, SoldierClass soldierClass) {
    return IsLegendarySoldier(soldierClass) &&
           !army.GetSoldiers([=](const Soldier& each) { return each.Data().Class == soldierClass; }).empty();
}

std::vector<SoldierRecruitmentData> RecruitmentField::GetSoldiersCreationData() const {
    std::vector<SoldierRecruitmentData> recruits;
    if (auto offered = TryCreateOfferRookie()) recruits.push_back(std::move(*offered));
    const int dayIncome = rookies_.empty() ? 0 : int(player_.StrongBox.DayIncomeCash());
    for (const auto& rookie : rookies_) {
        if (HasLegend(player_.Army, rookie->InitialProfile.Class)) continue;
        recruits.push_back({.Rookie = SoldierUtils::CreateSoldierData(rookie->InitialProfile, rookie->Index),
                            .RecruitPrice = GetRecruitPrice(*rookie, dayIncome),
                            .FreeTrainingResetsCount = player_.Army.FreeTrainingResetsCount()});
    }
    return recruits;
}

/// Creates a recruit for a special offer that contains a legend, with a level that suits the army's best soldier. Empty
/// if there is no such offer, or if the army has these legends already.
std::optional<SoldierRecruitmentData> RecruitmentField::TryCreateOfferRookie() const {
    for (const Offer* offer : player_.Offers.GetOffers(OfferType::Content)) {
        // Offers with ordinary soldiers are sold only in the shop.
        if (!offer->Reward.SoldierClass || !IsLegendarySoldier(*offer->Reward.SoldierClass) ||
            HasLegend(player_.Army, *offer->Reward.SoldierClass))
            continue;
        const auto profile = GameConfigProvider().GenerateLegendarySoldierProfile(
            *offer->Reward.SoldierClass, player_.Army.GetMaxSoldierLevel(),
            player_.Army.GetMaxSoldierTrainingsCount());
        return SoldierRecruitmentData{.Rookie = SoldierUtils::CreateSoldierData(profile, 0),
                                      .RecruitPrice = Price::FromMoney({}),
                                      .FreeTrainingResetsCount = 0,
                                      .IsOffer = true};
    }
    return {};
}

void RecruitmentField::InitializeTrainingField(const TrainingFieldData& data) {
    rookies_ = data.Rookies;
    timer_ = std::make_shared<CountdownTimer>(data.Timer);
    completed_ = timer_->ProcessCompleted.Connect([this] {
        Ask(answers_, component_.SynchronizeRookies(),
            [this](const TrainingFieldData& answer) { InitializeTrainingField(answer); });
    });
    freeRookiesGenerationAttempts_ = data.FreeRookiesGenerationAttempts;
    NewRookiesGenerated.Raise();
}

Runnables RecruitmentField::GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

RecruitmentField::Rookies::iterator RecruitmentField::FindRookie(int index) {
    return std::ranges::find_if(rookies_, [&](const auto& rookie) { return rookie->Index == index; });
}

void RecruitmentField::RecruitForMoney(int rookieIndex) {
    Ask(answers_, component_.RecruitSoldier(rookieIndex),
        [this, rookieIndex](const SoldierOperationEventArgs& answer) {
            Recruit_Succeeded(rookieIndex, answer);
        });
}

static void LogSpent(SoldierClass soldierClass, Money spent, int cashInGold) {
    using namespace AnalyticLogger;
    LogCashSpent(CashSpentReason::Recruit, spent.Virtual, cashInGold);
    const std::string item = GetItemIdForSoldier(
        IsLegendarySoldier(soldierClass) ? CurrencySourceItemId::Hero : CurrencySourceItemId::Recruit,
        soldierClass);
    if (spent.Real)
        LogHardCurrency(item, -spent.Real, CurrencySourceCategory::Recruits, Screen::RecruitsDetails);
    if (spent.Virtual)
        LogSoftCurrency(item, -spent.Virtual, CurrencySourceCategory::Recruits, Screen::RecruitsDetails);
}
static void LogPurchase(const Soldier& soldier, const Price& price) {
    AnalyticLogger::LogTrooperPurchase(soldier.Data().Level, soldier.Data().Training->CurrentTrainingLevel,
                                       soldier.Data().Grade, soldier.Data().Class, price, false);
}

void RecruitmentField::Recruit_Succeeded(int rookieIndex, const SoldierOperationEventArgs& answer) {
    const Money spent = player_.Resources.Money() - answer.Money;
    player_.Resources.SetResources(answer);
    const std::shared_ptr<Soldier> soldier = player_.Army.RecruitSoldier(answer.SoldierData);
    if (const auto rookie = FindRookie(rookieIndex); rookie != rookies_.end()) {
        LogSpent((*rookie)->InitialProfile.Class, spent, player_.StrongBox.GetCashInGold(spent.Virtual));
        rookies_.erase(rookie);
    }
    SoldierCreationSucceeded.Raise(*soldier);
    LogPurchase(*soldier, Price::FromMoney(spent));
}

void RecruitmentField::RecruitForInApp(int rookieIndex, const Price& price) {
    const auto rookie = FindRookie(rookieIndex);
    if (rookie == rookies_.end() || player_.Army.IsEmpty()) return;
    rookies_.erase(rookie);
    const std::shared_ptr<Soldier> soldier = player_.Army.Soldiers().back();
    LogPurchase(*soldier, price);
    player_.Army.GreetNewSoldier(*soldier);
    SoldierCreationSucceeded.Raise(*soldier);
}

void RecruitmentField::GenerateRookies(RookiesGenerationType type) {
    using namespace AnalyticLogger;
    const Money cost = GameConfigProvider().GetRookieGenerationCost(type);
    const Pending order =
        Ask(answers_, component_.GenerateRookies(type), [this](const RecruitmentFieldEventArgs& answer) {
            player_.Resources.SetResources(answer);
            InitializeTrainingField(answer.TrainingFieldData);
        });
    if (!order) return;
    player_.Resources.Add({.Money = Money() - cost}, order);
    LogCoinsSpent(CoinsSpentReason::RescanRecruits, cost.Real);
    LogRecruitRefresh();
    LogRecruitFieldRefresh(cost.Real);
    LogHardCurrency(EnumName(CurrencySourceItemId::RescanRecruits), -cost.Real,
                    CurrencySourceCategory::Recruits, Screen::Recruits);
}

}  // namespace kestrova::model
