#include "battle/squads/squad_preparation.h"

#include "analytics/analytic_events.h"
#include "foundation/format.h"
#include "model/ask.h"

namespace kestrova::battle {

using enum BattleConsumableName;

void SquadPreparation::SetTimer(const Ref<QuickTimer>& timer) {
    constexpr TimeSpan BATTLE_PREPARATION_FINISH_DELTA = TimeSpan::Seconds(5);
    ResetTimer();
    if (!timer || !timer->IsStarted()) return;
    // The server adds what it takes him to get here.
    const TimeSpan added = std::max(CountdownTimer(timer).TimeRemaining() - timer->Duration, TimeSpan{});
    timer_ = std::make_shared<CountdownTimer>(timer, BATTLE_PREPARATION_FINISH_DELTA + added);
    elapsed_ = timer_->ProcessCompleted.Connect([this] { PreparationTimeElapsed.Raise(); });
}

void SquadPreparation::ResetTimer() {
    elapsed_ = {};
    timer_ = {};
}

Runnables SquadPreparation::GetRunnables() const { return timer_ ? Runnables{timer_} : Runnables{}; }

BattleSoldier& SquadPreparation::GetBattleSoldier(SoldierIdentity id) const {
    const auto soldier = squad_.FindSoldier(id);
    if (!soldier) throw ArgumentError(Format("There is no soldier with id {0} in players squad", ToText(id)));
    return *soldier;
}

bool SquadPreparation::CanReanimate() const {
    return int(squad_.AliveSoldiers().size()) < SquadInfo::SoldiersLimit &&
           squad_.Consumable(Resurrection).CanConsume();
}

bool SquadPreparation::CanStrike() const {
    return squad_.Consumable(AirStrike).CanConsume() || squad_.AirStrikeTarget();
}

BattleSquad::Soldiers SquadPreparation::WoundedSoldiers() const {
    BattleSquad::Soldiers wounded = squad_.AliveSoldiers();
    std::erase_if(wounded, [](const auto& each) { return !each->IsWounded(); });
    return wounded;
}

BattleSquad::Soldiers SquadPreparation::DeadSoldiers() const {
    BattleSquad::Soldiers dead = squad_.AllSoldiers();
    std::erase_if(dead, [](const auto& each) { return each->IsAlive(); });
    return dead;
}

model::AttackerVictimPairs SquadPreparation::AttackerVictimPairs() const {
    model::AttackerVictimPairs pairs;
    for (const auto& each : squad_.AllSoldiers())
        if (each->TargetVictim) pairs.emplace_back(each->Identity, *each->TargetVictim);
    return pairs;
}

void SquadPreparation::SetTarget(SoldierIdentity attacker, SoldierIdentity victim) {
    GetBattleSoldier(attacker).TargetVictim = victim;
    IsOrdersModeUsed = true;
}

void SquadPreparation::RemoveTarget(SoldierIdentity attacker) {
    GetBattleSoldier(attacker).TargetVictim = {};
}

void SquadPreparation::HealSoldier(SoldierIdentity id) {
    squad_.Consume(Healing);
    GetBattleSoldier(id).Heal();
    AnalyticLogger::LogInBattleSkill("Healing");
    server_.HealSoldier(id.Id)->Send();
    ++HealUsageCount;
}

void SquadPreparation::ReanimateSoldier(SoldierIdentity id) {
    squad_.Consume(Resurrection);
    GetBattleSoldier(id).Reanimate();
    AnalyticLogger::LogInBattleSkill("Reanimation");
    server_.ReanimateSoldier(id.Id)->Send();
    ++ReanimationUsageCount;
}

void SquadPreparation::SetAirStrike(SoldierIdentity target) {
    squad_.SetAirStrikeTarget(target);
    AnalyticLogger::LogInBattleSkill("AirStrike");
    server_.SetAirStrike(target.Id)->Send();
    ++AirStrikeUsageCount;
}

void SquadPreparation::RemoveAirStrike() {
    squad_.SetAirStrikeTarget({});
    server_.ResetAirStrike()->Send();
    --AirStrikeUsageCount;
}

model::Pending SquadPreparation::Refill(BattleConsumableName name) {
    squad_.Refill(name);
    return model::Ask(name == Healing        ? server_.RefillHealings()
                      : name == Resurrection ? server_.RefillReanimations()
                                             : server_.RefillAirStrike());
}

}  // namespace kestrova::battle
