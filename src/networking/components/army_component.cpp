#include "networking/components/army_component.h"

#include "networking/mapping/results_mapping.h"

namespace kestrova::networking {

using enum RequestType;

Request<model::ArmyEventArgs> ArmyComponent::SellSoldier(int soldierId) {
    return MakeOperation<ArmyOperationDTO>(server_, POST, MakePath("/api/army/soldiers/{0}/sell", soldierId));
}
Request<model::SoldierOperationEventArgs> ArmyComponent::LevelUpSoldier(int soldierId) {
    return MakeOperation<SoldierOperationDTO>(server_, POST,
                                              MakePath("/api/army/soldiers/{0}/levelup", soldierId));
}
Request<model::SoldierOperationEventArgs> ArmyComponent::GradeUpSoldier(int soldierId) {
    return MakeOperation<SoldierOperationDTO>(server_, POST,
                                              MakePath("/api/army/soldiers/{0}/gradeup", soldierId));
}
Request<model::EvolutionData> ArmyComponent::StartSoldierEvolution(int soldierId) {
    return MakeOperation<Ref<EvolutionDTO>>(server_, POST,
                                            MakePath("/api/army/soldiers/{0}/gradeup/start", soldierId));
}
Request<model::ArmyEventArgs> ArmyComponent::SynchronizeEvolution() {
    // Don't repeat this request after a login, because the login loads the army anyway. If sessions were very short,
    // the repetitions would never end.
    struct Question : AuthorizedOperation<model::ArmyEventArgs, ArmyOperationDTO> {
        using AuthorizedOperationOf::AuthorizedOperationOf;
        void HandleExpiredSession() override {}
    };
    const auto question =
        std::make_shared<Question>(server_, PUT, "/api/army/evolution/synchronize",
                                   [](const ArmyOperationDTO& dto) { return ToEntity(dto); });
    question->NameAfter(std::source_location::current());
    return question;
}
Request<model::ArmyEventArgs> ArmyComponent::CompleteEvolution() {
    return MakeOperation<ArmyOperationDTO>(server_, POST, "/api/army/evolution/complete");
}
Request<model::ResetTrainingsOperationEventArgs> ArmyComponent::ResetSoldierTraining(int soldierId) {
    return MakeOperation<ResetTrainingsResponseDTO>(
        server_, PUT, MakePath("/api/soldiers/{0}/training/reset", soldierId),
        [](const ResetTrainingsResponseDTO& dto) {
            return model::ResetTrainingsOperationEventArgs{ToEntity(dto), dto.ArmyFreeTrainingResetsCount};
        });
}
Request<EventArgs> ArmyComponent::SynchronizeSoldiersIndices(const std::vector<int>& soldierIds) {
    return MakeOperation(server_, POST, "/api/army/squad/synchronize", ToJson(soldierIds));
}

Request<model::SkillOperationEventArgs> ArmyComponent::SellArsenalSkill(int slotIndex) {
    return MakeOperation<SkillSlotOperationDTO>(server_, POST,
                                                MakePath("/api/army/arsenal/slots/{0}/sellskill", slotIndex));
}
Request<model::SkillOperationEventArgs> ArmyComponent::LevelUpArsenalSkill(int slotIndex) {
    return MakeOperation<SkillSlotOperationDTO>(
        server_, POST, MakePath("/api/army/arsenal/slots/{0}/upskilllevel", slotIndex));
}
Request<model::SkillOperationEventArgs> ArmyComponent::ArsenalSkillEvolution(int slotIndex) {
    return MakeOperation<SkillSlotOperationDTO>(server_, POST,
                                                MakePath("/api/army/arsenal/slots/{0}/gradeup", slotIndex));
}
Request<model::ArmyEventArgs> ArmyComponent::StartArsenalSkillEvolution(int slotIndex) {
    return MakeOperation<ArmyOperationDTO>(server_, POST,
                                           MakePath("/api/army/arsenal/slots/{0}/gradeup/start", slotIndex));
}
Request<model::PlayerProfile> ArmyComponent::UnlockArsenalExtraSlots() {
    return MakeProfileOperation(server_, POST, "/api/army/arsenal/slots/unlockextra");
}
Request<EventArgs> ArmyComponent::SynchronizeSkills(int soldierId, const model::SkillSlots& soldierSlots,
                                                    const model::SkillSlots& arsenalSlots) {
    std::vector<SkillSlotDTO> occupied;
    for (const model::SkillSlots* slots : {&soldierSlots, &arsenalSlots})
        for (const auto& slot : *slots)
            if (!slot->IsEmpty()) occupied.push_back(ToDTO(*slot));
    return MakeOperation(server_, POST, MakePath("/api/soldiers/{0}/skills/synchronize", soldierId),
                         ToJson(occupied));
}
Request<std::shared_ptr<model::SkillSlot>> ArmyComponent::CollectArsenalTemporarySkill(int index) {
    return MakeOperation<SkillSlotDTO>(server_, POST,
                                       MakePath("/api/army/arsenal/temporary/{0}/collect", index));
}

Request<model::SoldierOperationEventArgs> SoldierComponent::MakeSoldierRequest(std::string_view path,
                                                                               int soldierId,
                                                                               std::string body,
                                                                               const Maker& maker) {
    return MakeOperation<SoldierOperationDTO>(server_, PUT, MakePath(path, soldierId), std::move(body),
                                              maker);
}
Request<model::SkillOperationEventArgs> SoldierComponent::MakeSkillRequest(std::string_view path,
                                                                           int soldierId, int slotIndex,
                                                                           const Maker& maker) {
    return MakeOperation<SkillSlotOperationDTO>(server_, POST, MakePath(path, soldierId, slotIndex), {},
                                                maker);
}

Request<EventArgs> SoldierComponent::ChangeSoldierFighterStatus(int soldierId, bool isFighter) {
    return MakeOperation(server_, PUT, MakePath("/api/soldiers/{0}/fighterstatus/{1}", soldierId, isFighter));
}
Request<model::SoldierOperationEventArgs> SoldierComponent::TrainSoldier(int soldierId,
                                                                         const Distribution& distribution) {
    return MakeSoldierRequest("/api/soldiers/{0}/training/start", soldierId, ToJson(distribution));
}
Request<model::SoldierOperationEventArgs> SoldierComponent::UseSoldierFreeTraining(
    int soldierId, const Distribution& distribution) {
    return MakeSoldierRequest("/api/soldiers/{0}/training/free", soldierId, ToJson(distribution));
}
Request<model::SoldierOperationEventArgs> SoldierComponent::CompleteSoldierTraining(int soldierId) {
    return MakeSoldierRequest("/api/soldiers/{0}/training/complete", soldierId);
}
Request<model::SoldierOperationEventArgs> SoldierComponent::SynchronizeSoldierTraining(int soldierId) {
    return MakeSoldierRequest("/api/soldiers/{0}/training/synchronize", soldierId);
}
Request<model::SoldierOperationEventArgs> SoldierComponent::CompleteSoldierHealing(int soldierId) {
    return MakeSoldierRequest("/api/soldiers/{0}/healing/complete", soldierId);
}
Request<model::SoldierOperationEventArgs> SoldierComponent::SynchronizeSoldierHealing(int soldierId) {
    return MakeSoldierRequest("/api/soldiers/{0}/healing/synchronize", soldierId);
}

Request<model::SkillOperationEventArgs> SoldierComponent::BuySoldierSkill(int soldierId, int slotIndex) {
    return MakeSkillRequest("/api/soldiers/{0}/slots/{1}/buyskill", soldierId, slotIndex);
}
Request<model::SkillOperationEventArgs> SoldierComponent::SellSoldierSkill(int soldierId, int slotIndex) {
    return MakeSkillRequest("/api/soldiers/{0}/slots/{1}/sellskill", soldierId, slotIndex);
}
Request<model::SkillOperationEventArgs> SoldierComponent::LevelUpSoldierSkill(int soldierId, int slotIndex) {
    return MakeSkillRequest("/api/soldiers/{0}/slots/{1}/upskilllevel", soldierId, slotIndex);
}
Request<model::SkillOperationEventArgs> SoldierComponent::UpSkillGrade(int soldierId, int slotIndex) {
    return MakeSkillRequest("/api/soldiers/{0}/slots/{1}/gradeup", soldierId, slotIndex);
}
Request<model::ArmyEventArgs> SoldierComponent::StartSkillEvolution(int soldierId, int slotIndex) {
    return MakeOperation<ArmyOperationDTO>(
        server_, POST, MakePath("/api/soldiers/{0}/slots/{1}/gradeup/start", soldierId, slotIndex));
}

}  // namespace kestrova::networking
