#pragma once

#include "model/skills/skills_collections_facade.h"

namespace kestrova::networking {
class ArmyComponent;
}

namespace kestrova::model {

class Player;

struct ArsenalExtraSlotsUnlockedEventArgs {
    int PreviousArsenalLevel, CurrentArsenalLevel;
    bool IsArsenalUpgraded() const { return CurrentArsenalLevel > PreviousArsenalLevel; }
};

/// The cards that no soldier carries, in slots numbered from 200.
class Arsenal : public ISkillsCollectionOwner {
public:
    Arsenal(Player& player, networking::ArmyComponent& component) : player_(player), component_(component) {}

    Event<> Updated;
    Event<> NewSkillsCountChanged;
    Event<const ArsenalExtraSlotsUnlockedEventArgs&> ArsenalExtraSlotsUnlocked;

    int Level() const;
    int MaxLevel() const;
    bool IsLocked() const;
    bool IsUpgradeRequirementSatisfied() const;
    bool CanGrow() const;  // whether an upgrade or the extra slots are still available
    int UnlockedSlotsCount() const { return int(SkillsCollection.SkillSlots().size()); }
    int FreeSlotsCount() const { return freeSlotsCount_; }
    bool HasEmptySlots() const;
    int GetFirstEmptySlotIndex() const;        // throws InvalidOperationError if all are occupied
    int GetSlotCountAtLevel(int level) const;  // the number of slots that this level adds

    /// The slot indices of cards that the player has not looked at yet.
    std::vector<int> NewSkills() const;
    void ResetNewSkills() { StoreNewSkills({}); }

    /// If `isAnotherPlayer` is true, no card is marked as new.
    void UpdateData(const ArsenalData& data, bool isAnotherPlayer = false);
    void Put(const SkillPointer& card, const Pending& order);  // moves a card here from the temporary storage
    bool UnlockArsenalExtraSlots();                            // returns false if the request queue is full

    bool TrySendBuySkillRequest(int) override { return false; }  // cards are bought only for soldiers
    void SendSellSkillRequest(int slotIndex) override;
    void LevelUpSkillRequest(int slotIndex) override;
    void InstantSkillEvolutionRequest(int slotIndex) override;
    void StartSkillEvolution(int slotIndex) override;

private:
    void MarkNewSkills(const SkillSlots& before);
    void StoreNewSkills(const std::vector<int>& slots);

    Player& player_;
    networking::ArmyComponent& component_;
    bool isInitialized_ = false;
    int freeSlotsCount_ = 0;
    Connection answers_;
};

}  // namespace kestrova::model
