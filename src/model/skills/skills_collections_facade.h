#pragma once

#include "foundation/game/soldier_class.h"
#include "records/army_results.h"
#include "model/skills/skills_collection.h"

#include <functional>

namespace kestrova::model {

class PlayerResources;

ENUM(SkillMoveResult, Moved = 1, Failed, Rejected)

/// The owner of cards: a soldier or the arsenal. It sends the requests that change the cards.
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

/// Combines the cards of a soldier and of the arsenal, for screens where the player drags cards between them.
class SkillsCollectionsFacade {
public:
    struct SoldierFacts {
        int Id;
        kestrova::SoldierClass Class;
        int Level;
    };
    /// `synchronize` must tell the server in which slots the cards of the soldier and the arsenal are now.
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

    /// False if the destination is a slot of the soldier, and his class or level does not allow the card.
    bool CanMoveSkill(const SkillPointer& skill, int destinationIndex) const;
    bool CanSwapSkills(const SkillSlot& first, const SkillSlot& second) const;
    SkillMoveResult TryMoveSkill(int sourceIndex, int destinationIndex);
    bool TrySwapSkills(int firstIndex, int secondIndex);
    SkillsMergeResult Merge(int sourceIndex, int destinationIndex);

    /// Tells the server in which slots the cards are now.
    void Synchronize() const { synchronize_(Soldier.Id); }
    // Requests to the server. Each first calls Synchronize, so that the server finds the card in the slot `index`.
    void LevelUpSkill(int index);
    void SkillInstantEvolutionRequest(int index);
    void StartSkillEvolution(int index);
    void SellSkillRequest(int index);
    bool TrySendBySkillRequest(int index);

private:
    ISkillsCollectionOwner& OwnerOf(int index) const { return IsSoldierSlot(index) ? soldier_ : arsenal_; }
    ISkillsCollectionOwner& SynchronizedOwnerOf(int index) const;
    void Listen(ISkillsCollectionOwner& owner);
    void LevelUpSkill_Succeeded(const SkillOperationEventArgs& result);

    ISkillsCollectionOwner& soldier_;
    ISkillsCollectionOwner& arsenal_;
    PlayerResources& resources_;
    std::function<void(int)> synchronize_;
    Connection links_;
};

}  // namespace kestrova::model
