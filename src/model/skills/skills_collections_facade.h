#pragma once

#include "foundation/game/soldier_class.h"
#include "records/army_results.h"
#include "model/skills/skills_collection.h"

#include <functional>

namespace kestrova::model {

class PlayerResources;

ENUM(SkillMoveResult, Moved = 1, Failed, Rejected)

/// A soldier or the arsenal: whoever has cards and asks the server to change them.
class ISkillsCollectionOwner {
public:
    virtual ~ISkillsCollectionOwner() = default;

    Event<const SkillSlot&> SkillPurchased;
    Event<> SkillSold;
    Event<const SkillOperationEventArgs&> LevelUpSkillSucceded;
    Event<const SkillOperationEventArgs&> SkillEvolutionSucceeded;

    model::SkillsCollection SkillsCollection;

    virtual bool TrySendBuySkillRequest(int slotIndex) = 0;
    virtual void SendSellSkillRequest(int slotIndex) = 0;
    virtual void LevelUpSkillRequest(int slotIndex) = 0;
    virtual void InstantSkillEvolutionRequest(int slotIndex) = 0;
    virtual void StartSkillEvolution(int slotIndex) = 0;
};

/// The cards of one soldier and those of the arsenal as one set, for the screens where they are dragged about.
class SkillsCollectionsFacade {
public:
    struct SoldierFacts {
        int Id;
        kestrova::SoldierClass Class;
        int Level;
    };
    /// `synchronize` tells the server how this soldier's cards and the arsenal's lie now.
    SkillsCollectionsFacade(ISkillsCollectionOwner& soldier, const SoldierFacts& facts,
                            ISkillsCollectionOwner& arsenal, PlayerResources& resources,
                            std::function<void(int soldierId)> synchronize);
    SkillsCollectionsFacade(const SkillsCollectionsFacade&) = delete;
    SkillsCollectionsFacade& operator=(const SkillsCollectionsFacade&) = delete;
    ~SkillsCollectionsFacade();

    Event<const SkillOperationEventArgs&> LevelUpSkillSucceded;
    Event<const SkillOperationEventArgs&> SkillEvolutionSucceded;
    Event<const SkillSlot&> SkillPurchased;
    Event<> SkillSold;
    Event<> ArsenalSkillsCollectionChanged, SoldiersSkillsCollectionChanged;

    const SoldierFacts Soldier;

    static bool IsSoldierSlot(int index);
    SkillSlot& GetSlot(int index) const;
    bool IsSlotEmpty(int index) const;
    std::vector<int> GetSlotsWaitingForSkills() const;

    /// A soldier carries only what his class and level allow.
    bool CanMoveSkill(const SkillPointer& skill, int destinationIndex) const;
    bool CanSwapSkills(const SkillSlot& first, const SkillSlot& second) const;
    SkillMoveResult TryMoveSkill(int sourceIndex, int destinationIndex);
    bool TrySwapSkills(int firstIndex, int secondIndex);
    SkillsMergeResult Merge(int sourceIndex, int destinationIndex);

    void Synchronize() const { synchronize_(Soldier.Id); }  // tells the server how the cards lie
    // Requests; the server first learns how the cards lie.
    void LevelUpSkill(int index);
    void SkillInstantEvolutionRequest(int index);
    void StartSkillEvolution(int index);
    void SellSkillRequest(int index);
    bool TrySendBySkillRequest(int index);

private:
    ISkillsCollectionOwner& OwnerOf(int index) const { return IsSoldierSlot(index) ? soldier_ : arsenal_; }
    ISkillsCollectionOwner& Synchronized(int index) const;
    void Listen(ISkillsCollectionOwner& owner);
    void LevelUpSkill_Succeeded(const SkillOperationEventArgs& result);

    ISkillsCollectionOwner& soldier_;
    ISkillsCollectionOwner& arsenal_;
    PlayerResources& resources_;
    std::function<void(int)> synchronize_;
    Connection links_;
};

}  // namespace kestrova::model
