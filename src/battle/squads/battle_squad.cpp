#include "battle/squads/battle_squad.h"

#include "configuration/document/price_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/format.h"

namespace kestrova::battle {

using enum BattleConsumableName;

BattleSquad::BattleSquad(const SquadInfo& info, std::string name, BattleSoldier::FullHealth fullHealth)
    : Name(std::move(name)), Camp(info.Camp) {
    TakeConsumables(info);
    for (const Ref<SoldierInfo>& each : info.GetSoldiers())
        Enlist(std::make_shared<BattleSoldier>(each, fullHealth));
}

void BattleSquad::Enlist(const std::shared_ptr<BattleSoldier>& soldier) {
    soldiers_.push_back(soldier);
    std::ranges::stable_sort(soldiers_, {}, [](const auto& each) { return each->InitialPosition.Y; });
    Connection& connection = connections_[soldier->Identity];
    connection = soldier->HealthChanged.Connect([this] { HealthChanged.Raise(); });
    connection += soldier->Killed.Connect([this](BattleSoldier& killed) { SoldierKilled.Raise(killed); });
}

void BattleSquad::TakeConsumables(const SquadInfo& info) {
    const GameConfigProvider rules;
    const configuration::BasicPricesConfig& prices = rules.BasicPricesConfig();
    airStrikeTarget_.reset();
    if (info.AirStrike) airStrikeTarget_ = info.AirStrike->Target;
    consumables_[Healing] = {info.HealingAction, prices.BattleHealingRefillPrice};
    consumables_[Resurrection] = {info.ResurrectionAction, prices.BattleResurrectionRefillPrice};
    consumables_[AirStrike] = {info.AirStrikeAction, prices.BattleAirStrikeRefillPrice};
    consumables_[FriendsSoldiersHelp] = {info.FriendsSoldiersHelpAction, {}};
}

BattleSquad::Soldiers BattleSquad::AliveSoldiers() const {
    Soldiers alive;
    std::ranges::copy_if(soldiers_, std::back_inserter(alive),
                         [](const auto& each) { return each->IsAlive(); });
    return alive;
}

std::shared_ptr<BattleSoldier> BattleSquad::FindSoldier(SoldierIdentity id) const {
    const auto found = std::ranges::find(soldiers_, id, [](const auto& each) { return each->Identity; });
    return found == soldiers_.end() ? nullptr : *found;
}

int BattleSquad::Health() const {
    int sum = 0;
    for (const auto& each : soldiers_) sum += each->Health();
    return sum;
}

int BattleSquad::MaxHealth() const {
    int sum = 0;
    for (const auto& each : soldiers_) sum += each->MaxHealth();
    return sum;
}

bool BattleSquad::CanUpdate(const SquadInfo& info) const {
    return std::ranges::all_of(info.GetSoldiers(),
                               [&](const auto& each) { return bool(FindSoldier(each->Identity)); });
}

void BattleSquad::Update(const SquadInfo& info) {
    TakeConsumables(info);
    std::erase_if(soldiers_, [&](const auto& each) {
        const Ref<SoldierInfo> now = info.GetSoldier(each->Identity);
        if (now) each->Update(now, BattleSoldier::FullHealth::AsRecorded);
        else connections_.erase(each->Identity);
        return !now;
    });
    if (int(soldiers_.size()) != info.SoldiersCount())
        throw ArgumentError(
            Format("Squad {0} has irregular number of soldiers. Actual number: {1}, right number: {2}", Camp,
                   soldiers_.size(), info.SoldiersCount()));
    HealthChanged.Raise();
}

void BattleSquad::AddSoldier(const std::shared_ptr<BattleSoldier>& soldier) {
    std::erase_if(soldiers_, [&](const auto& each) {
        const bool isReplaced = each->InitialPosition == soldier->InitialPosition;
        if (isReplaced) connections_.erase(each->Identity);
        return isReplaced;
    });
    Enlist(soldier);
    HealthChanged.Raise();
}

void BattleSquad::Consume(BattleConsumableName name) {
    static const std::map<BattleConsumableName, const char*> names{{Healing, "healing"},
                                                                   {Resurrection, "resurrection"},
                                                                   {AirStrike, "air strike"},
                                                                   {FriendsSoldiersHelp, "friend's help"}};
    BattlePreparationConsumableAction& consumable = consumables_.at(name);
    if (!consumable.CanConsume()) throw InvalidOperationError(Format("Cannot consume {0}.", names.at(name)));
    consumable.Stock.Consume();
    ConsumableValueChanged.Raise();
}

void BattleSquad::Refill(BattleConsumableName name) {
    static const std::map<BattleConsumableName, const char*> names{{Healing, "healings"},
                                                                   {Resurrection, "resurrections"},
                                                                   {AirStrike, "air strikes"},
                                                                   {FriendsSoldiersHelp, "friend's helps"}};
    BattlePreparationConsumableAction& consumable = consumables_.at(name);
    if (!consumable.Stock.CanRefill())
        throw InvalidOperationError(Format("Cannot refill {0}.", names.at(name)));
    consumable.Stock.Refill();
    ConsumableValueChanged.Raise();
}

void BattleSquad::AddOneConsumable(BattleConsumableName name) {
    consumables_.at(name).Stock.AddOne();
    ConsumableValueChanged.Raise();
}

void BattleSquad::SetAvailableAdWatches(const std::map<BattleConsumableName, int>& watches) {
    if (watches.empty()) return;
    for (const auto& [name, count] : watches) consumables_.at(name).AvailableAdWatches = count;
    ConsumableValueChanged.Raise();
}

void BattleSquad::SetAirStrikeTarget(std::optional<SoldierIdentity> target) {
    BattlePreparationConsumableAction& strikes = consumables_.at(AirStrike);
    if (!target) {
        strikes.Stock.AddOne();
    } else if (!airStrikeTarget_) {
        if (!strikes.CanConsume())
            throw InvalidOperationError(
                Format("Cannot set air strike target, because player squad {0} does not have any!", Camp));
        strikes.Stock.Consume();
    }
    airStrikeTarget_ = target;
    ConsumableValueChanged.Raise();
}

}  // namespace kestrova::battle
