#include "local_server/army.h"

#include "local_server/endpoint.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;

namespace {

void SetFighter(Call& call, int id, bool isFighter) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (soldier->IsFighter == isFighter)
        throw Refusal(isFighter ? ApiErrorCode::CannotAddToFightingSquad
                                : ApiErrorCode::CannotRemoveFromFightingSquad);
    // Soldiers in training or hospital take no place. If a soldier has returned just before this request and filled the
    // squad, he leaves it again: the client did not know about him.
    if (isFighter && int(call.FightingSquad().size()) >= call.Rules.FightingSquadLimit()) {
        if (!call.ReturnedSoldier)
            throw Refusal(ApiErrorCode::CannotAddToFightingSquad, "The squad is full.");
        call.ReturnedSoldier->IsFighter = false;
    }
    soldier->IsFighter = isFighter;
    soldier->FightingSquadIndex = int(call.Player.Army->Soldiers.size());  // behind all others
    RenumberSquad(*call.Player.Army);
}

void ReorderSquad(Call& call, const std::vector<int>& ids) {
    std::vector<int> ready;
    for (const Ref<SoldierDTO>& each : call.FightingSquad()) ready.push_back(each->Id);
    const auto mayStand = [&](int id) {
        return std::ranges::count(ready, id) == 1 && std::ranges::count(ids, id) == 1;
    };
    if (!std::ranges::all_of(ids, mayStand)) throw Refusal(ApiErrorCode::InvalidSoldierIdsCollection);
    // The squad's other soldiers stay behind these, in their old order: the busy ones, and a soldier who has just
    // returned.
    for (const Ref<SoldierDTO>& each : call.Player.Army->Soldiers)
        if (each->IsFighter) each->FightingSquadIndex += int(ids.size());
    int index = 0;
    for (const int id : ids) call.FindSoldier(id)->FightingSquadIndex = index++;
    RenumberSquad(*call.Player.Army);
}

ArmyOperationDTO SellSoldier(Call& call, int id) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (call.Player.Army->Soldiers.size() == 1 || IsInPreparedBattle(call, id))
        throw Refusal(ApiErrorCode::CannotSellSoldier, "He waits in a battle, or is the last one.");
    call.Reward({.Money = call.Rules.GetSoldierSellRefund(soldier->Grade, soldier->Level,
                                                          soldier->Training->Number, call.DayIncome())});
    StopEvolutionOf(*call.Player.Army, *soldier);
    std::erase(call.Player.Army->Soldiers, soldier);
    call.Profile.HighestSoldId = std::max(call.Profile.HighestSoldId, id);
    RenumberSquad(*call.Player.Army);
    return MakeArmyAnswer(call);
}

ArmyOperationDTO CompleteEvolution(Call& call) {
    if (IsEvolving(call)) {  // if not, it has just ended by itself
        call.Pay(call.Rules.GetEvolutionCompletePrice(
            call.Player.Army->Evolution->Timer->RemainingTime(call.Now)));
        FinishEvolution(call);
    }
    return MakeArmyAnswer(call);
}

SoldierOperationDTO Recruit(Call& call, int index) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotRecruitRookie;
    auto& rookies = call.Player.RecruitingField->Rookies;
    const auto rookie = std::ranges::find(rookies, index, &Rookie::Index);
    if (rookie == rookies.end()) throw Refusal(refusal, "Nobody stands there.");
    const auto& army = call.Player.Army->Soldiers;
    const auto regulars =
        std::ranges::count_if(army, [](const auto& each) { return !IsLegendarySoldier(each->Class); });
    if (!IsLegendarySoldier((*rookie)->InitialProfile.Class) &&
        regulars >=
            int(call.Improvement(RoomImprovementName::LivingSpace, RoomImprovementParameterName::Capacity)))
        throw Refusal(refusal, "There is no room for another one.");

    const auto& stats = (*rookie)->InitialProfile.InitialStats;
    Money price = call.Rules.GetSoldierRecruitPrice(stats.Grade, call.Rules.GetLevel(stats.Experience),
                                                    stats.TrainingsCount, call.DayIncome());
    // The first soldier costs no more than the player has: without soldiers he could earn nothing.
    if (army.empty())
        price = {std::min(price.Real, call.Player.Money->Real),
                 std::min(price.Virtual, call.Player.Money->Virtual)};
    call.Pay(price);
    const Ref<SoldierDTO> soldier = MakeSoldier((*rookie)->InitialProfile, 0, call.Rules);
    rookies.erase(rookie);
    AddToArmy(call, soldier);
    auto answer = call.AnswerWithBalance<SoldierOperationDTO>();
    answer.Soldier = soldier;
    return answer;
}

RecruitingFieldOperationDTO GenerateRookies(Call& call, RookiesGenerationType type) {
    RecruitingFieldDTO& field = *call.Player.RecruitingField;
    if (type == RookiesGenerationType::Initial ||
        (type == RookiesGenerationType::DailyFreeLimited && field.FreeGenerationsLeft <= 0))
        throw Refusal(ApiErrorCode::CannotGenerateRookies);
    if (type == RookiesGenerationType::DailyFreeLimited) --field.FreeGenerationsLeft;
    else call.Pay(call.Rules.GetRookieGenerationCost(type));
    field.Rookies = PickRookies(call, type);
    field.Timer = StartedTimer(call.Rules.FreeGenerationCountRefreshInterval(), call.Now);
    auto answer = call.AnswerWithBalance<RecruitingFieldOperationDTO>();
    answer.RecruitingField = call.Player.RecruitingField;
    return answer;
}

Ref<RecruitingFieldDTO> ShowRecruits(Call& call) { return call.Player.RecruitingField; }

const EndpointTable table = {
    Row("POST", "/api/army/recruit/{rookie}", Recruit),
    Row("POST", "/api/players/rookies/generate/{kind}", GenerateRookies),
    Row("PUT", "/api/players/recruitingField/synchronize", ShowRecruits),
    Row("PUT", "/api/soldiers/{id}/fighterstatus/{isFighter}", SetFighter),
    Row("POST", "/api/army/squad/synchronize", ReorderSquad),
    Row("POST", "/api/army/soldiers/{id}/sell", SellSoldier),
    Row("POST", "/api/army/evolution/complete", CompleteEvolution),
    Row("PUT", "/api/army/evolution/synchronize", MakeArmyAnswer),
};

}  // namespace

}  // namespace kestrova::local_server
