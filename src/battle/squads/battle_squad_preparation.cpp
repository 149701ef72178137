#include "battle/squads/battle_squad_preparation.h"

#include "analytics/analytic_events.h"
#include "foundation/format.h"
#include "model/ask.h"

namespace kestrova::battle {

using enum BattleConsumableName;

void BattleSquadPreparation::SetTimer(const Ref<QuickTimer>& timer) {
    constexpr TimeSpan BATTLE_PREPARATION_FINISH_DELTA = TimeSpan::Seconds(5);
    ResetTimer();
    if (!timer || !timer->IsStarted()) return;
    // The server's timer runs longer than `Duration`: it adds time for loading the battle.
    const TimeSpan added = std::max(CountdownTimer(timer).TimeRemaining() - timer->Duration, TimeSpan{});
    timer_ = std::make_shared<CountdownTimer>(timer, BATTLE_PREPARATION_FINISH_DELTA + added);
    elapsed_ = timer_->ProcessCompleted.Connect([this] { PreparationTimeElapsed.Raise(); });
}

void BattleSquadPreparation::ResetTimer() {
    elapsed_ = {};
    timer_ = {};
}

Runnables BattleSquadPreparation::GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

BattleSoldier& BattleSquadPreparation::GetBattleSoldier(SoldierIdentity id) const {
    const auto soldier = squad_.FindSoldier(id);
    if (!soldier) throw ArgumentError(Format("There is no soldier with id {0} in players squad", ToText(id)));
    return *soldier;
}

bool BattleSquadPreparation::CanReanimate() const {
    return int(squad_.AliveSoldiers().size()) < SquadInfo::SoldiersLimit &&
           squad_.Consumable(Resurrection).CanConsume();
}

bool BattleSquadPreparation::CanStrike() const {
    return squad_.Consumable(AirStrike).CanConsume() || squad_.AirStrikeTarget();
}

BattleSquad::Soldiers BattleSquadPreparation::PlayerWoundedSoldiers() const {
    BattleSquad::Soldiers wounded = squad_.AliveSoldiers();
    std::erase_if(wounded, [](const auto& each) { return !each->IsWounded(); });
    return wounded;
}

BattleSquad::Soldiers BattleSquadPreparation::PlayerDeadSoldiers() const {
    BattleSquad::Soldiers dead = squad_.AllSoldiers();
    std::erase_if(dead, [](const auto& each) { return each->IsAlive(); });
    return dead;
}

model::AttackerVictimPairs BattleSquadPreparation::AttackerVictimPairs() const {
    model::AttackerVictimPairs pairs;
    for (const auto& each : squad_.AllSoldiers())
        if (each->TargetVictim) pairs.emplace_back(each->Identity, *each->TargetVictim);
    return pairs;
}

void BattleSquadPreparation::SetTarget(SoldierIdentity attacker, SoldierIdentity victim) {
    GetBattleSoldier(attacker).TargetVictim = victim;
    IsOrdersModeUsed = true;
}

void BattleSquadPreparation::RemoveTarget(SoldierIdentity attacker) {
    GetBattleSoldier(attacker).TargetVictim = {};
}

bool BattleSquadPreparation::HealSoldier(SoldierIdentity id) {
    BattleSoldier& soldier = GetBattleSoldier(id);
    if (!server_.HealSoldier(id.Id)->Send()) return false;
    soldier.Heal();  // before Consume, whose event updates the screen
    squad_.Consume(Healing);
    AnalyticLogger::LogInBattleSkill("Healing");
    ++HealUsageCount;
    return true;
}

bool BattleSquadPreparation::ReanimateSoldier(SoldierIdentity id) {
    BattleSoldier& soldier = GetBattleSoldier(id);
    if (!server_.ReanimateSoldier(id.Id)->Send()) return false;
    soldier.Reanimate();
    squad_.Consume(Resurrection);
    AnalyticLogger::LogInBattleSkill("Reanimation");
    ++ReanimationUsageCount;
    return true;
}

bool BattleSquadPreparation::SetAirStrike(SoldierIdentity target) {
    if (!server_.SetAirStrike(target.Id)->Send()) return false;
    squad_.SetAirStrikeTarget(target);
    AnalyticLogger::LogInBattleSkill("AirStrike");
    ++AirStrikeUsageCount;
    return true;
}

bool BattleSquadPreparation::RemoveAirStrike() {
    if (!server_.ResetAirStrike()->Send()) return false;
    squad_.SetAirStrikeTarget({});
    --AirStrikeUsageCount;
    return true;
}

model::Pending BattleSquadPreparation::Refill(BattleConsumableName name) {
    const model::Pending order = model::Ask(name == Healing        ? server_.RefillHealings()
                                            : name == Resurrection ? server_.RefillReanimations()
                                                                   : server_.RefillAirStrike());
    if (order) squad_.Refill(name);
    return order;
}

}  // namespace kestrova::battle
