#include "model/player/player_resources.h"

#include "foundation/errors.h"
#include "foundation/format.h"

#include <limits>

namespace kestrova::model {

using Balances = PlayerResourcesEventArgs;

Balances ResourcesOf(const PlayerReward& reward) {
    return {.Money = reward.Money, .SkillPoints = reward.SkillPoints, .SoldierExperience = reward.SoldierXP};
}

static std::function<void(Balances&)> Adding(const Balances& change) {
    return [change](Balances& all) {
        all.Money = all.Money + change.Money;
        all.SkillPoints += change.SkillPoints;
        all.SoldierExperience += change.SoldierExperience;
    };
}

void PlayerResources::ShowMoney(kestrova::Money money) {
    if (std::exchange(shown_.Money, money) != money) MoneyUpdated.Raise(money);
}
void PlayerResources::Show(const Balances& all) {
    ShowMoney(all.Money);
    if (std::exchange(shown_.SkillPoints, all.SkillPoints) != all.SkillPoints) SkillPointsUpdated.Raise();
    if (std::exchange(shown_.SoldierExperience, all.SoldierExperience) != all.SoldierExperience)
        SoldierExperienceUpdated.Raise();
}

void PlayerResources::SetMoney(kestrova::Money money) {
    Balances told{.Money = money};
    pending_.ApplyTo(told);
    ShowMoney(told.Money);
}
void PlayerResources::SetResources(const Balances& totals) {
    Balances told = totals;
    pending_.ApplyTo(told);
    Show(told);
}
void PlayerResources::Add(const Balances& change, const Pending& order) {
    Balances all = shown_;
    pending_.Apply(all, order, Adding(change));
    Show(all);
}
void PlayerResources::HideUntilSeen(const Balances& prize, const Pending& unseen) {
    pending_.ReapplyUntil(unseen, Adding({.Money = kestrova::Money() - prize.Money,
                                          .SkillPoints = -prize.SkillPoints,
                                          .SoldierExperience = -prize.SoldierExperience}));
}

int PlayerResources::BalanceOf(PriceType type) const {
    switch (type) {
        case PriceType::RealCurrency: return std::numeric_limits<int>::max();
        case PriceType::Gold: return shown_.Money.Real;
        case PriceType::Cash: return shown_.Money.Virtual;
        case PriceType::Stars: return shown_.SkillPoints;
        case PriceType::SoldierExperience: return shown_.SoldierExperience;
    }
    throw ArgumentError(Format("There is no price type {0}", int(type)));
}

bool PlayerResources::CanCoverPrice(const Price& price) const {
    return price.IsZero() || price.Type == PriceType::RealCurrency ||
           BalanceOf(price.Type) >= price.Amount.ToInt32();
}

void PlayerResources::PayPrice(const Price& price, const Pending& order) {
    if (!CanCoverPrice(price))
        throw InvalidOperationError("Player cannot pay the price because it cannot cover it.");
    if (price.IsZero() || price.Type == PriceType::RealCurrency) return;
    const int amount = price.Amount.ToInt32();
    switch (price.Type) {
        case PriceType::Gold: return Add({.Money = {-amount, 0}}, order);
        case PriceType::Cash: return Add({.Money = {0, -amount}}, order);
        case PriceType::Stars: return Add({.SkillPoints = -amount}, order);
        case PriceType::SoldierExperience: return Add({.SoldierExperience = -amount}, order);
        case PriceType::RealCurrency: break;
    }
}

}  // namespace kestrova::model
