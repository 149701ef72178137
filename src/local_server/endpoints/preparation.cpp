#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/json/json.h"
#include "local_server/battles.h"
#include "local_server/endpoint.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

// What the player can do before a wave: heal and resurrect soldiers, set air strikes, or leave the battle.

namespace {

SquadInfo& PreparedSquad(const Call& call, ApiErrorCode refusal) {
    return CurrentBattle(call, refusal)->BattleInfo->AttackerSquad();
}

SoldierInfo& FindInSquad(const SquadInfo& squad, int id, ApiErrorCode refusal) {
    const Ref<SoldierInfo> soldier = squad.GetSoldier({id, squad.Camp});
    if (!soldier) throw Refusal(refusal, "He is not in the squad.");
    return *soldier;
}

void ConsumeOrRefuse(BattleConsumableAction& action, ApiErrorCode refusal) {
    if (!action.CanConsume()) throw Refusal(refusal, "None is left.");
    action.Consume();
}

void HealSoldier(Call& call, int id) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotHealBattleSoldier;
    SquadInfo& squad = PreparedSquad(call, refusal);
    SoldierInfo& soldier = FindInSquad(squad, id, refusal);
    if (soldier.IsDead || soldier.Health >= soldier.MaxHealth) throw Refusal(refusal, "He needs no healing.");
    ConsumeOrRefuse(squad.HealingAction, refusal);
    soldier.Health = soldier.MaxHealth;
}

void ResurrectSoldier(Call& call, int id) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotResurrectBattleSoldier;
    SquadInfo& squad = PreparedSquad(call, refusal);
    SoldierInfo& soldier = FindInSquad(squad, id, refusal);
    if (!soldier.IsDead || int(squad.GetAliveSoldiers().size()) >= SquadInfo::SoldiersLimit)
        throw Refusal(refusal, "He lives, or there is no room for him.");
    ConsumeOrRefuse(squad.ResurrectionAction, refusal);
    soldier.IsDead = false;
    soldier.FatalWound = WoundName::None;
    soldier.Health = soldier.MaxHealth;
}

void SetAirStrike(Call& call, int enemyId) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotSetAirStrike;
    const Ref<BattlePreparingStateDTO> battle = CurrentBattle(call, refusal);
    SquadInfo& squad = battle->BattleInfo->AttackerSquad();
    const SoldierIdentity target{enemyId, Camp::Defender};
    if (squad.AirStrike || !battle->BattleInfo->GetSoldier(target)) throw Refusal(refusal);
    ConsumeOrRefuse(squad.AirStrikeAction, refusal);
    squad.AirStrike = New(BaseAirStrike(call));
    squad.AirStrike->Target = target;
}

void ResetAirStrike(Call& call) {
    SquadInfo& squad = PreparedSquad(call, ApiErrorCode::CannotResetAirStrike);
    if (!std::exchange(squad.AirStrike, nullptr)) throw Refusal(ApiErrorCode::CannotResetAirStrike);
    squad.AirStrikeAction.AddOne();
}

void Refill(Call& call, BattleConsumableAction& action, Money price, ApiErrorCode refusal) {
    if (!action.CanRefill() || action.MaxCount == 0) throw Refusal(refusal);
    call.Pay(price);
    action.Refill();
}
void RefillHealings(Call& call) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotRefillBattleHealings;
    Refill(call, PreparedSquad(call, refusal).HealingAction,
           call.Rules.BasicPricesConfig().BattleHealingRefillPrice, refusal);
}
void RefillResurrections(Call& call) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotRefillBattleResurrections;
    Refill(call, PreparedSquad(call, refusal).ResurrectionAction,
           call.Rules.BasicPricesConfig().BattleResurrectionRefillPrice, refusal);
}
void RefillAirStrikes(Call& call) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotRefillBattleAirStrikes;
    Refill(call, PreparedSquad(call, refusal).AirStrikeAction,
           call.Rules.BasicPricesConfig().BattleAirStrikeRefillPrice, refusal);
}

Ref<PlayerDTO> Leave(Call& call) {
    const Ref<BattlePreparingStateDTO> battle = CurrentBattle(call, ApiErrorCode::CannotLeaveBattle);
    call.Reward(
        call.ApplyGoldMultiplier(battle->CurrentReward));  // for the waves won so far, as after a defeat
    EndBattle(call, *battle, false);
    return call.MakePlayerAnswer();
}

const EndpointTable table = {
    Row("PUT", "/api/battles/soldier/{id}/heal", HealSoldier),
    Row("PUT", "/api/battles/soldier/{id}/resurrect", ResurrectSoldier),
    Row("PUT", "/api/battles/target/{enemy}/airstrike", SetAirStrike),
    Row("PUT", "/api/battles/airstrike/reset", ResetAirStrike),
    Row("PUT", "/api/battles/healings/refill", RefillHealings),
    Row("PUT", "/api/battles/resurrections/refill", RefillResurrections),
    Row("PUT", "/api/battles/airstrike/refill", RefillAirStrikes),
    Row("POST", "/api/battles/leave", Leave),
};

}  // namespace

}  // namespace kestrova::local_server
