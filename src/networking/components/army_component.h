#pragma once

#include "records/army_results.h"
#include "records/player_data.h"
#include "networking/game_operation.h"

namespace kestrova::networking {

/// Creates the requests about the army as a whole. The caller sends them.
class ArmyComponent {
public:
    explicit ArmyComponent(ServerAccess& server) : server_(server) {}

    Request<model::ArmyEventArgs> SellSoldier(int soldierId);
    Request<model::SoldierOperationEventArgs> LevelUpSoldier(int soldierId);
    Request<model::SoldierOperationEventArgs> GradeUpSoldier(int soldierId);
    Request<model::EvolutionData> StartSoldierEvolution(int soldierId);
    Request<model::ArmyEventArgs> SynchronizeEvolution();
    Request<model::ArmyEventArgs> CompleteEvolution();
    Request<model::ResetTrainingsOperationEventArgs> ResetSoldierTraining(int soldierId);
    Request<EventArgs> SynchronizeSoldiersIndices(const std::vector<int>& soldierIds);  // in squad order

    Request<model::SkillOperationEventArgs> SellArsenalSkill(int slotIndex);
    Request<model::SkillOperationEventArgs> LevelUpArsenalSkill(int slotIndex);
    Request<model::SkillOperationEventArgs> ArsenalSkillEvolution(int slotIndex);
    Request<model::ArmyEventArgs> StartArsenalSkillEvolution(int slotIndex);
    Request<model::PlayerProfile> UnlockArsenalExtraSlots();
    Request<EventArgs> SynchronizeSkills(int soldierId, const model::SkillSlots& soldierSlots,
                                         const model::SkillSlots& arsenalSlots);
    Request<std::shared_ptr<model::SkillSlot>> CollectArsenalTemporarySkill(int index);

private:
    ServerAccess& server_;
};

/// Creates the requests about a single soldier. The caller sends them.
class SoldierComponent {
public:
    using Distribution = Dictionary<BaseParameter, int>;
    explicit SoldierComponent(ServerAccess& server) : server_(server) {}

    Request<EventArgs> ChangeSoldierFighterStatus(int soldierId, bool isFighter);
    Request<model::SoldierOperationEventArgs> TrainSoldier(int soldierId, const Distribution& distribution);
    Request<model::SoldierOperationEventArgs> UseSoldierFreeTraining(int soldierId,
                                                                     const Distribution& distribution);
    Request<model::SoldierOperationEventArgs> CompleteSoldierTraining(int soldierId);
    Request<model::SoldierOperationEventArgs> SynchronizeSoldierTraining(int soldierId);
    Request<model::SoldierOperationEventArgs> CompleteSoldierHealing(int soldierId);
    Request<model::SoldierOperationEventArgs> SynchronizeSoldierHealing(int soldierId);

    Request<model::SkillOperationEventArgs> BuySoldierSkill(int soldierId, int slotIndex);
    Request<model::SkillOperationEventArgs> SellSoldierSkill(int soldierId, int slotIndex);
    Request<model::SkillOperationEventArgs> LevelUpSoldierSkill(int soldierId, int slotIndex);
    Request<model::SkillOperationEventArgs> UpSkillGrade(int soldierId, int slotIndex);
    Request<model::ArmyEventArgs> StartSkillEvolution(int soldierId, int slotIndex);

private:
    using Maker = std::source_location;
    Request<model::SoldierOperationEventArgs> MakeSoldierRequest(std::string_view path, int soldierId,
                                                                 std::string body = {},
                                                                 const Maker& maker = Maker::current());
    Request<model::SkillOperationEventArgs> MakeSkillRequest(std::string_view path, int soldierId,
                                                             int slotIndex,
                                                             const Maker& maker = Maker::current());

    ServerAccess& server_;
};

}  // namespace kestrova::networking
