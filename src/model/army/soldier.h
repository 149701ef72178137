#pragma once

#include "records/army_results.h"
#include "model/skills/skills_collections_facade.h"

namespace kestrova::networking {
class SoldierComponent;
}

namespace kestrova::model {

class Player;

/// A soldier of the player's army. Store his id instead of a pointer, because a new profile may replace the object.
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

    /// Applies the server's data. Throws ArgumentError if they belong to another soldier.
    void Update(const SoldierData& data);
    void SetFightingSquadIndex(int index) { data_.FightingSquadIndex = index; }
    void KeepSquadIndexUntil(const Pending& order);  // see Army::KeepSquadOrderUntil

    // Moves the soldier into or out of the squad immediately, before the server's answer.
    void SendChangeFighterStatusRequest(bool isFighter);
    void SendChangeFighterStatusRequest() { SendChangeFighterStatusRequest(!data_.IsFighter); }
    /// Starts a training. A free one adds its points immediately, a paid one when its timer ends.
    void TrainSoldier(const Dictionary<BaseParameter, int>& parametersDistribution);
    void SendCompleteTrainingRequest();  // completes the training at once, for gold
    void SendCompleteHealingRequest();   // heals him at once, for gold

    /// Buys a random card for the slot. Returns false if the slot already has a card or the request queue is full.
    bool TrySendBuySkillRequest(int slotIndex) override;
    void SendSellSkillRequest(int slotIndex) override;
    void LevelUpSkillRequest(int slotIndex) override;
    void InstantSkillEvolutionRequest(int slotIndex) override;
    void StartSkillEvolution(int slotIndex) override;

private:
    void CheckId(const SoldierData& data) const;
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
    WeaponName equippedWeapon_ = noWeapon;
    Connection processes_, links_, answers_;
};

}  // namespace kestrova::model
