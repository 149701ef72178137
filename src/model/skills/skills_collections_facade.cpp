#include "model/skills/skills_collections_facade.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "model/player/player_resources.h"

namespace kestrova::model {

SkillsCollectionsFacade::SkillsCollectionsFacade(ISkillsCollectionOwner& soldier, const SoldierFacts& facts,
                                                 ISkillsCollectionOwner& arsenal, PlayerResources& resources,
                                                 std::function<void(int)> synchronize)
    : Soldier(facts),
      soldier_(soldier),
      arsenal_(arsenal),
      resources_(resources),
      synchronize_(std::move(synchronize)) {
    Listen(soldier_);
    Listen(arsenal_);
    links_ += soldier_.SkillsCollection.Changed.Connect([this] { SoldiersSkillsCollectionChanged.Raise(); });
    links_ += arsenal_.SkillsCollection.Changed.Connect([this] { ArsenalSkillsCollectionChanged.Raise(); });
}

SkillsCollectionsFacade::~SkillsCollectionsFacade() {
    links_.Disconnect();
    synchronize_(Soldier.Id);
}

void SkillsCollectionsFacade::Listen(ISkillsCollectionOwner& owner) {
    links_ += owner.LevelUpSkillSucceded.Connect(this, &SkillsCollectionsFacade::LevelUpSkill_Succeeded);
    links_ += owner.SkillEvolutionSucceeded.Connect([this](const SkillOperationEventArgs& result) {
        resources_.SetResources(result);
        SkillEvolutionSucceded.Raise(result);
    });
    links_ += owner.SkillPurchased.Connect([this](const SkillSlot& slot) { SkillPurchased.Raise(slot); });
    links_ += owner.SkillSold.Connect([this] { SkillSold.Raise(); });
}

void SkillsCollectionsFacade::LevelUpSkill_Succeeded(const SkillOperationEventArgs& result) {
    using namespace AnalyticLogger;
    const int spent = resources_.SkillPoints() - result.SkillPoints;
    const Skill& card = *result.SkillSlot->Skill();
    LogStarsSpent(StarsSpentReason::SkillLevelUp, spent);
    LogStarCurrency(EnumName(CurrencySourceItemId::SkillLevelUp), -spent, CurrencySourceCategory::Skill,
                    GetScreenContext());
    AnalyticLogger::LogSkillLevelUp(card.Grade(), card.Name(), spent);
    LogEquipmentUpgrade(card.Grade(), card.Name(), card.Level(), false);
    resources_.SetResources(result);
    LevelUpSkillSucceded.Raise(result);
}

bool SkillsCollectionsFacade::IsSoldierSlot(int index) { return index < Constants::ArsenalSlotsStartIndex; }
SkillSlot& SkillsCollectionsFacade::GetSlot(int index) const {
    return OwnerOf(index).SkillsCollection.GetSlot(index);
}
bool SkillsCollectionsFacade::IsSlotEmpty(int index) const {
    return OwnerOf(index).SkillsCollection.IsSlotEmpty(index);
}
std::vector<int> SkillsCollectionsFacade::GetSlotsWaitingForSkills() const {
    std::vector<int> waiting = soldier_.SkillsCollection.SlotsWaitingForSkill();
    const auto& others = arsenal_.SkillsCollection.SlotsWaitingForSkill();
    waiting.insert(waiting.end(), others.begin(), others.end());
    return waiting;
}

bool SkillsCollectionsFacade::CanMoveSkill(const SkillPointer& skill, int destinationIndex) const {
    return !skill || !IsSoldierSlot(destinationIndex) ||
           GameConfigProvider().CanAssignSkill(Soldier.Class, Soldier.Level, skill->Name());
}
bool SkillsCollectionsFacade::CanSwapSkills(const SkillSlot& first, const SkillSlot& second) const {
    return CanMoveSkill(first.Skill(), second.Index) && CanMoveSkill(second.Skill(), first.Index);
}

// Calls TryMoveSkill of the soldier's collection even if both slots are in the arsenal: this sets its IsStateChanged,
// so that the change is sent to the server.
SkillMoveResult SkillsCollectionsFacade::TryMoveSkill(int sourceIndex, int destinationIndex) {
    SkillSlot& source = GetSlot(sourceIndex);
    if (!CanMoveSkill(source.Skill(), destinationIndex)) return SkillMoveResult::Rejected;
    return soldier_.SkillsCollection.TryMoveSkill(source, GetSlot(destinationIndex))
               ? SkillMoveResult::Moved
               : SkillMoveResult::Failed;
}
bool SkillsCollectionsFacade::TrySwapSkills(int firstIndex, int secondIndex) {
    SkillSlot& first = GetSlot(firstIndex);
    SkillSlot& second = GetSlot(secondIndex);
    if (!CanSwapSkills(first, second)) return false;
    soldier_.SkillsCollection.SwapSkills(first, second);
    return true;
}
SkillsMergeResult SkillsCollectionsFacade::Merge(int sourceIndex, int destinationIndex) {
    SkillSlot& source = GetSlot(sourceIndex);
    SkillSlot& destination = GetSlot(destinationIndex);
    if (CanSwapSkills(source, destination)) return soldier_.SkillsCollection.Merge(source, destination);
    return {.Type = SkillsMergeResultType::Rejected,
            .SourceSlotPreviousState = source.Clone(),
            .DestinationSlotPreviousState = destination.Clone()};
}

ISkillsCollectionOwner& SkillsCollectionsFacade::SynchronizedOwnerOf(int index) const {
    synchronize_(Soldier.Id);
    return OwnerOf(index);
}
void SkillsCollectionsFacade::LevelUpSkill(int index) {
    SynchronizedOwnerOf(index).LevelUpSkillRequest(index);
}
void SkillsCollectionsFacade::SkillInstantEvolutionRequest(int index) {
    SynchronizedOwnerOf(index).InstantSkillEvolutionRequest(index);
}
void SkillsCollectionsFacade::StartSkillEvolution(int index) {
    SynchronizedOwnerOf(index).StartSkillEvolution(index);
}
void SkillsCollectionsFacade::SellSkillRequest(int index) {
    SynchronizedOwnerOf(index).SendSellSkillRequest(index);
}
bool SkillsCollectionsFacade::TrySendBySkillRequest(int index) {
    return SynchronizedOwnerOf(index).TrySendBuySkillRequest(index);
}

}  // namespace kestrova::model
