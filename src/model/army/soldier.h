#pragma once

#include "records/army_results.h"
#include "model/skills/skills_collections_facade.h"

namespace kestrova::networking {
class SoldierComponent;
}

namespace kestrova::model {

class Player;

/// A soldier of the player's army. Keep his id, not a pointer: a new profile may replace him.
class Soldier : public ISkillsCollectionOwner {
public:
    Soldier(const SoldierData& data, Player& player, networking::SoldierComponent& component);

    Event<WeaponName> WeaponEquipped;
    Event<Soldier&, SoldierState> StatusChanged;  // with the previous state
    Event<Soldier&> Updated;
    Event<Soldier&> FreeTrainingUsed;

    const SoldierData& Data() const { return data_; }
    int Id() const { return data_.Id; }
    SoldierState State() const;
    WeaponName EquippedWeapon() const { return equippedWeapon_; }
    bool HasFreeTrainings() const { return data_.FreeTrainingsCount > 0; }
    bool IsTrainingMaxLevel() const;
    Runnables GetRunnables() const;

    /// Applies the server's data. Data of another soldier are an ArgumentError.
    void Update(const SoldierData& data);
    void SetFightingSquadIndex(int index) { data_.FightingSquadIndex = index; }
    void KeepSquadIndexUntil(const Pending& order);  // see Army::KeepSquadOrderUntil

    // The soldier joins or leaves the squad at once, before the server answers.
    void SendChangeFighterStatusRequest(bool isFighter);
    void SendChangeFighterStatusRequest() { SendChangeFighterStatusRequest(!data_.IsFighter); }
    /// A free training adds its points at once. A paid one adds them when its timer ends.
    void TrainSoldier(const Dictionary<BaseParameter, int>& parametersDistribution);
    void SendCompleteTrainingRequest();  // for gold
    void SendCompleteHealingRequest();   // for gold

    /// False: the slot has a card, or the request queue is full.
    bool TrySendBuySkillRequest(int slotIndex) override;
    void SendSellSkillRequest(int slotIndex) override;
    void LevelUpSkillRequest(int slotIndex) override;
    void InstantSkillEvolutionRequest(int slotIndex) override;
    void StartSkillEvolution(int slotIndex) override;

private:
    void CheckId(const SoldierData& data) const;
    void SetExperience(int experience);
    void UpdateStatus(SoldierData data);
    void HandleSoldierStatusUpdate(const SoldierOperationEventArgs& answer);
    void ApplyFreeTrainingAttempt(const Dictionary<BaseParameter, int>& distribution, const Pending& order);
    void Wound_Healed();
    void Training_Finished();
    void RefreshWeapon();

    Player& player_;
    networking::SoldierComponent& component_;
    SoldierData data_;
    PendingChanges<SoldierData> pending_;
    WeaponName equippedWeapon_ = WeaponName::None;
    Connection processes_, links_, answers_;
};

}  // namespace kestrova::model
