#include "model/player/player_resources.h"

#include "foundation/errors.h"
#include "foundation/format.h"

#include <limits>

namespace kestrova::model {

void PlayerResources::ChangeMoney(kestrova::Money money) {
    if (money == money_) return;
    money_ = money;
    MoneyUpdated.Raise(money);
}
void PlayerResources::ChangeSkillPoints(int skillPoints) {
    if (skillPoints == skillPoints_) return;
    skillPoints_ = skillPoints;
    SkillPointsUpdated.Raise();
}
void PlayerResources::ChangeSoldierExperience(int soldierExperience) {
    if (soldierExperience == soldierExperience_) return;
    soldierExperience_ = soldierExperience;
    SoldierExperienceUpdated.Raise();
}
void PlayerResources::SetMoney(kestrova::Money money) {
    ++moneyRevision_;
    ChangeMoney(money + Expected().Money);
}
void PlayerResources::SetResources(const PlayerResourcesEventArgs& totals) {
    const PlayerResourcesEventArgs all = totals;  // handlers may end what it is part of
    ++revision_;
    const PlayerResourcesEventArgs expected = Expected();
    SetMoney(all.Money);
    ChangeSkillPoints(all.SkillPoints + expected.SkillPoints);
    ChangeSoldierExperience(all.SoldierExperience + expected.SoldierExperience);
}
void PlayerResources::AddResources(const PlayerResourcesEventArgs& added) {
    const PlayerResourcesEventArgs all = added;
    AddMoney(all.Money);
    AddSkillPoints(all.SkillPoints);
    AddSoldierExperience(all.SoldierExperience);
}

void PlayerResources::Expect(const std::shared_ptr<PlayerResourcesEventArgs>& change) {
    expected_.push_back(change);
    AddResources(*change);
}

PlayerResourcesEventArgs PlayerResources::Expected() {
    std::erase_if(expected_, [](const auto& each) { return each.expired(); });
    PlayerResourcesEventArgs sum;
    for (const auto& each : expected_) {
        const auto change = each.lock();
        sum.Money = sum.Money + change->Money;
        sum.SkillPoints += change->SkillPoints;
        sum.SoldierExperience += change->SoldierExperience;
    }
    return sum;
}

int PlayerResources::BalanceOf(PriceType type) const {
    switch (type) {
        case PriceType::RealCurrency: return std::numeric_limits<int>::max();
        case PriceType::Gold: return money_.Real;
        case PriceType::Cash: return money_.Virtual;
        case PriceType::Stars: return skillPoints_;
        case PriceType::SoldierExperience: return soldierExperience_;
    }
    throw ArgumentError(Format("There is no price type {0}", int(type)));
}

bool PlayerResources::CanCoverPrice(const Price& price) const {
    return price.IsZero() || price.Type == PriceType::RealCurrency ||
           BalanceOf(price.Type) >= price.Amount.ToInt32();
}

void PlayerResources::PayPrice(const Price& price) {
    if (!CanCoverPrice(price))
        throw InvalidOperationError("Player cannot pay the price because it cannot cover it.");
    if (price.IsZero() || price.Type == PriceType::RealCurrency) return;
    const int amount = price.Amount.ToInt32();
    switch (price.Type) {
        case PriceType::Gold: return AddMoney({-amount, 0});
        case PriceType::Cash: return AddMoney({0, -amount});
        case PriceType::Stars: return AddSkillPoints(-amount);
        case PriceType::SoldierExperience: return AddSoldierExperience(-amount);
        case PriceType::RealCurrency: break;
    }
}

}  // namespace kestrova::model
