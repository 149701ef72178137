#include "local_server/army.h"
#include "local_server/endpoint.h"
#include "local_server/soldiers.h"

namespace kestrova::local_server {

using namespace networking;
using Raises = Dictionary<BaseParameter, int>;

namespace {

SoldierOperationDTO MakeAnswer(Call& call, const Ref<SoldierDTO>& soldier) {
    auto answer = call.AnswerWithBalance<SoldierOperationDTO>();
    answer.Soldier = soldier;
    return answer;
}

SoldierOperationDTO ShowSoldier(Call& call, int id) { return MakeAnswer(call, call.FindSoldier(id)); }

/// Finds a soldier. Throws a Refusal if he is in hospital, in training or in a battle.
Ref<SoldierDTO> FindReady(const Call& call, int id, ApiErrorCode refusal) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (IsInPreparedBattle(call, id)) throw Refusal(refusal, "The soldier waits in another battle.");
    if (soldier->Status != SoldierStatus::Ready) throw Refusal(refusal, "The soldier is busy.");
    return soldier;
}

void CheckTraining(const Call& call, const SoldierDTO& soldier, const Raises& raises, ApiErrorCode refusal) {
    const int number = soldier.Training->Number + 1;
    if (number > call.Rules.GetMaxTrainingNumber(soldier.Level))
        throw Refusal(refusal, "His level allows no more trainings.");
    if (TrainingPointsOf(raises) > call.Rules.GetTrainingPointAvailable(number))
        throw Refusal(refusal, "This takes more points than there are.");
}

SoldierOperationDTO Train(Call& call, int id, const Raises& raises) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotStartTraining;
    const Ref<SoldierDTO> soldier = FindReady(call, id, refusal);
    CheckTraining(call, *soldier, raises, refusal);
    int places =
        int(call.Improvement(RoomImprovementName::TrainingSpace, RoomImprovementParameterName::Capacity));
    if (const auto& vip = call.Player.VipSubscription)
        places += call.Rules.GetVipSubscriptionGymExtraCapacity(vip->Id);
    for (const Ref<SoldierDTO>& each : call.Player.Army->Soldiers)
        places -= each->Status == SoldierStatus::Training;
    if (places <= 0) throw Refusal(refusal, "The gym is full.");
    call.Pay(call.Rules.GetTrainingPrice(soldier->Training->Number + 1).GetMoneyPrice());
    StartTraining(call, *soldier, raises);
    return MakeAnswer(call, soldier);
}

SoldierOperationDTO TrainForFree(Call& call, int id, const Raises& raises) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotUseFreeTraining;
    const Ref<SoldierDTO> soldier = FindReady(call, id, refusal);
    if (soldier->FreeTrainingsCount <= 0) throw Refusal(refusal, "He has no free trainings.");
    CheckTraining(call, *soldier, raises, refusal);
    --soldier->FreeTrainingsCount;
    TrainAtOnce(*soldier, raises);  // the soldier stays in the squad
    return MakeAnswer(call, soldier);
}

/// Finishes a training for gold. It costs nothing if it has just ended by itself.
SoldierOperationDTO CompleteTraining(Call& call, int id) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (soldier->Status == SoldierStatus::Training) {
        call.PayForTime(soldier->Training->Timer->RemainingTime(call.Now));
        FinishTraining(call, *soldier);
    }
    return MakeAnswer(call, soldier);
}

ResetTrainingsResponseDTO ResetTrainings(Call& call, int id) {
    const Ref<SoldierDTO> soldier = FindReady(call, id, ApiErrorCode::CannotResetTrainings);
    int& number = soldier->Training->Number;
    if (number == 0) throw Refusal(ApiErrorCode::CannotResetTrainings, "He has not been trained.");
    int& armysResets = call.Player.Army->FreeTrainingResetsCount;
    if (soldier->FreeTrainingResetsCount > 0) --soldier->FreeTrainingResetsCount;
    else if (armysResets > 0) --armysResets;
    else call.Pay(call.Rules.GetTrainingResetPrice(number).GetMoneyPrice());
    for (const auto& [parameter, value] :
         call.Rules.GetBaseParameters(soldier->Class, soldier->Grade, soldier->Level))
        ParameterOf(*soldier, parameter) = value;
    soldier->FreeTrainingsCount += std::exchange(number, 0);
    auto answer = call.AnswerWithBalance<ResetTrainingsResponseDTO>();
    answer.Soldier = soldier;
    answer.ArmyFreeTrainingResetsCount = armysResets;
    return answer;
}

SoldierOperationDTO CompleteHealing(Call& call, int id) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (soldier->Status == SoldierStatus::Healing) {
        call.PayForTime(soldier->Wound->Timer->RemainingTime(call.Now));
        Heal(call, *soldier);
    }
    return MakeAnswer(call, soldier);
}

SoldierOperationDTO LevelUp(Call& call, int id) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (soldier->Level >= call.Rules.GetMaxLevelForGrade(soldier->Grade))
        throw Refusal(ApiErrorCode::CannotLevelUpSoldier, "His grade ends here.");
    call.PayExperience(std::max(0, call.Rules.GetExperience(soldier->Level + 1) - soldier->Experience));
    RaiseLevel(call, *soldier);
    return MakeAnswer(call, soldier);
}

Ref<SoldierDTO> FindForGradeUp(const Call& call, int id, ApiErrorCode refusal) {
    const Ref<SoldierDTO> soldier = call.FindSoldier(id);
    if (!call.Rules.IsGradeUpAvailable(soldier->Grade) ||
        soldier->Level < call.Rules.GetMaxLevelForGrade(soldier->Grade))
        throw Refusal(refusal, "He has not reached the end of his grade.");
    const auto evolution = call.Player.Army->Evolution.As<SoldierEvolutionDTO>();
    if (evolution && IsEvolving(call) && evolution->SoldierId == id)
        throw Refusal(refusal, "He evolves already.");
    return soldier;
}

SoldierOperationDTO GradeUp(Call& call, int id) {
    const Ref<SoldierDTO> soldier = FindForGradeUp(call, id, ApiErrorCode::CannotGradeUpSoldier);
    call.Pay(call.Rules.GetGradeUpPrice(soldier->Grade));
    RaiseGrade(call, *soldier);
    return MakeAnswer(call, soldier);
}

Ref<EvolutionDTO> StartGradeUp(Call& call, int id) {
    constexpr ApiErrorCode refusal = ApiErrorCode::CannotStartGradeUpSoldier;
    const Ref<SoldierDTO> soldier = FindForGradeUp(call, id, refusal);
    if (IsEvolving(call)) throw Refusal(refusal, "Another evolution runs.");
    const Ref<SoldierEvolutionDTO> evolution = New<SoldierEvolutionDTO>();
    evolution->SoldierId = id;
    evolution->Timer = StartedTimer(call.Rules.GetSoldierGradeUpTime(soldier->Grade), call.Now);
    call.Player.Army->Evolution = evolution;
    return evolution;
}

const EndpointTable table = {
    Row("PUT", "/api/soldiers/{id}/training/start", Train),
    Row("PUT", "/api/soldiers/{id}/training/free", TrainForFree),
    Row("PUT", "/api/soldiers/{id}/training/complete", CompleteTraining),
    Row("PUT", "/api/soldiers/{id}/training/synchronize", ShowSoldier),
    Row("PUT", "/api/soldiers/{id}/training/reset", ResetTrainings),
    Row("PUT", "/api/soldiers/{id}/healing/complete", CompleteHealing),
    Row("PUT", "/api/soldiers/{id}/healing/synchronize", ShowSoldier),
    Row("POST", "/api/army/soldiers/{id}/levelup", LevelUp),
    Row("POST", "/api/army/soldiers/{id}/gradeup", GradeUp),
    Row("POST", "/api/army/soldiers/{id}/gradeup/start", StartGradeUp),
};

}  // namespace

}  // namespace kestrova::local_server
