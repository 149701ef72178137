#pragma once

#include "model/army/arsenal.h"
#include "model/army/skill_temporary_storage.h"
#include "model/army/soldier.h"

namespace kestrova::networking {
class ArmyComponent;
}

namespace kestrova::model {

/// The player's soldiers, their arsenal and the running evolution.
class Army {
public:
    using SoldierPointers = std::vector<std::shared_ptr<Soldier>>;

    Army(Player& player, networking::ArmyComponent& armyComponent,
         networking::SoldierComponent& soldierComponent);

    Event<Soldier&> SoldierRecruited;
    Event<> SoldierDeleted;  // raised only once if several soldiers are deleted together
    Event<> Updated;
    Event<Soldier&, SoldierState> SoldierStatusChanged;  // with the previous state
    Event<> AvatarParametersChanged;
    Event<Soldier&> SoldierTrainingsReseted;
    Event<Soldier&> LevelUpSucceded;
    Event<Soldier&> GradeUpSucceded;
    Event<> EvolutionUpdated;

    model::Arsenal Arsenal;
    model::SkillTemporaryStorage SkillTemporaryStorage;

    const SoldierPointers& Soldiers() const { return soldiers_; }
    bool IsEmpty() const { return soldiers_.empty(); }
    std::shared_ptr<Soldier> GetSoldier(int id) const;                                 // or null
    std::shared_ptr<Soldier> GetFirstSoldierOfClass(SoldierClass soldierClass) const;  // or null
    SoldierPointers GetSoldiers(const std::function<bool(const Soldier&)>& condition) const;
    SoldierPointers ReadyFighters() const;  // in squad order
    std::vector<SkillPointer> ReadyFightersActiveSkills() const;
    bool HasFighters() const { return !ReadyFighters().empty(); }
    bool IsSquadFull() const;
    int TraineesCount() const;
    int SuperstarsCount() const;              // number of legendary soldiers
    int GetMaxSoldierLevel() const;           // 0 for an empty army
    int GetMaxSoldierTrainingsCount() const;  // 0 for an empty army
    std::vector<AvatarImageParameters> GetAvatarImagesData() const;

    bool IsArsenalExtraSlotsUnlocked() const { return isArsenalExtraSlotsUnlocked_; }
    int FreeTrainingResetsCount() const { return freeTrainingResetsCount_; }
    Price GetTrainingsResetPrice(int soldierId) const;
    /// Null before the first profile
    const std::shared_ptr<model::Evolution>& Evolution() const { return evolution_; }
    Runnables GetRunnables() const;

    /// If `isAnotherPlayer` is true, all Soldier objects are replaced, even those with the same id.
    void UpdateArmyAndArsenalData(const ArmyData& data, bool isAnotherPlayer);
    void UpdateArmyData(const ArmyData& data, bool isAnotherPlayer = false);
    void UpdateCards(const ArsenalData& arsenal, const TemporarySkills& waiting,
                     bool isAnotherPlayer = false);
    /// Updates the army and the arsenal, but not the player's balances
    void Apply(const ArmyEventArgs& answer);

    std::shared_ptr<Soldier> RecruitSoldier(const SoldierData& data);
    void GreetNewSoldier(Soldier& soldier) { SoldierRecruited.Raise(soldier); }  // call it after a purchase
    void SellSoldier(int soldierId);
    void Synchronize();                     // loads the army from the server
    void SynchronizeSkills(int soldierId);  // sends the cards' slots if the player has moved cards
    void SynchronizeSoldiersIndices();
    /// Until the request `order` is answered, the squad keeps its present order, even if a profile arrives with another
    /// one.
    void KeepSquadOrderUntil(const Pending& order);
    void ResetSoldiersTraining(int soldierId);
    void LevelUpSoldier(int soldierId);
    void InstantlyGradeUpSoldier(int soldierId);
    void StartSoldierEvolution(int soldierId);
    void CompleteEvolution();  // at once, for gold

private:
    void AddSoldier(const SoldierData& data);
    void ReconcileSoldiers(const std::vector<SoldierData>& data);
    void RenumberSquad();
    void SetupEvolution(const EvolutionData& data);
    void Soldier_StatusChanged(Soldier& soldier, SoldierState previousState);
    void Evolution_Complete();
    void FinishEvolution(const ArmyEventArgs& answer, bool isPaid);

    Player& player_;
    networking::ArmyComponent& armyComponent_;
    networking::SoldierComponent& soldierComponent_;
    SoldierPointers soldiers_;
    std::shared_ptr<model::Evolution> evolution_;
    bool isArsenalExtraSlotsUnlocked_ = false;
    int freeTrainingResetsCount_ = 0;
    Connection statuses_, completed_, answers_, outOfSync_;
};

}  // namespace kestrova::model
