#include "model/army/soldier.h"

#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/errors.h"
#include "model/army/soldier_analytics.h"
#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/army_component.h"

namespace kestrova::model {

Soldier::Soldier(const SoldierData& data, Player& player, networking::SoldierComponent& component)
    : player_(player), component_(component) {
    links_ = SkillsCollection.Changed.Connect([this] { RefreshWeapon(); });
    data_.Id = data.Id;
    Update(data);
}

SoldierState Soldier::State() const {
    switch (data_.Status) {
        case SoldierStatus::Training: return SoldierState::Training;
        case SoldierStatus::Healing: return SoldierState::Healing;
        case SoldierStatus::Ready: return data_.IsFighter ? SoldierState::InSquad : SoldierState::NotBusy;
    }
    return SoldierState::NotBusy;
}

bool Soldier::IsTrainingMaxLevel() const {
    return data_.Training->CurrentTrainingLevel >= GameConfigProvider().GetMaxTrainingNumber(data_.Level);
}

Runnables Soldier::GetRunnables() const {
    Runnables runnables;
    if (data_.Wound->Name() != WoundName::None) runnables.push_back(data_.Wound);
    if (data_.Training->IsActive()) runnables.push_back(data_.Training);
    return runnables;
}

void Soldier::CheckId(const SoldierData& data) const {
    if (data.Id != data_.Id) throw ArgumentError("Wrong data provided for soldier update.");
}

void Soldier::Update(const SoldierData& data) {
    CheckId(data);
    const int levelBefore = data_.Level;  // 0 at the first update
    data_ = data;
    data_.Level = GameConfigProvider().GetLevel(data.Experience);
    if (levelBefore > 0 && levelBefore < data_.Level) AnalyticLogger::LogLevelUp(data_.Class, data_.Level);
    UpdateStatus(data);
    SkillsCollection.Update(data_.SkillSlots);
    Updated.Raise(*this);
}

/// Takes only what trainings, wounds and the squad change. The soldier keeps his experience and cards.
void Soldier::UpdateStatus(SoldierData data) {
    CheckId(data);
    pending_.ApplyTo(data);
    static_cast<SoldierParameters&>(data_) = data;
    static_cast<SoldierActivity&>(data_) = data;
    processes_ = data_.Wound->ProcessCompleted.Connect([this] { Wound_Healed(); });
    processes_ += data_.Training->ProcessCompleted.Connect([this] { Training_Finished(); });
}

void Soldier::HandleSoldierStatusUpdate(const SoldierOperationEventArgs& answer) {
    const SoldierState before = State();
    player_.Resources.SetResources(answer);
    UpdateStatus(answer.SoldierData);
    StatusChanged.Raise(*this, before);
}

void Soldier::RefreshWeapon() {
    const WeaponName weapon = data_.EquippedWeapon();
    if (weapon == equippedWeapon_) return;
    equippedWeapon_ = weapon;
    WeaponEquipped.Raise(weapon);
}

void Soldier::SendChangeFighterStatusRequest(bool isFighter) {
    const Pending order = Ask(component_.ChangeSoldierFighterStatus(Id(), isFighter));
    if (!order) return;
    const SoldierState before = State();
    Army& army = player_.Army;
    pending_.Apply(data_, order, [isFighter](SoldierData& soldier) { soldier.IsFighter = isFighter; });
    StatusChanged.Raise(*this, before);
    army.KeepSquadOrderUntil(order);
}
/// The index is not kept if a profile says that the soldier has joined or left the squad, for example on another
/// device.
void Soldier::KeepSquadIndexUntil(const Pending& order) {
    pending_.ReapplyUntil(
        order, [isFighter = data_.IsFighter, place = data_.FightingSquadIndex](SoldierData& soldier) {
            if (soldier.IsFighter == isFighter) soldier.FightingSquadIndex = place;
        });
}

void Soldier::ApplyFreeTrainingAttempt(const Dictionary<BaseParameter, int>& distribution,
                                       const Pending& order) {
    const auto added = [&](BaseParameter parameter) { return distribution.At(parameter); };
    const int health = added(BaseParameter::HealthPoints), attack = added(BaseParameter::Attack),
              accuracy = added(BaseParameter::Accuracy), defense = added(BaseParameter::Defense);
    const int before = data_.Training->CurrentTrainingLevel;
    pending_.Apply(data_, order, [=](SoldierData& soldier) {
        Training& training = *soldier.Training;
        if (training.CurrentTrainingLevel != before) return;  // this profile already contains the training
        soldier.HealthPoints += health;
        soldier.Attack += attack;
        soldier.Accuracy += accuracy;
        soldier.Defense += defense;
        --soldier.FreeTrainingsCount;
        training.ParametersDistribution = distribution;
        ++training.CurrentTrainingLevel;
        soldier.NextTrainingNumber = training.NextTrainingLevel();
    });
    FreeTrainingUsed.Raise(*this);
}

void Soldier::TrainSoldier(const Dictionary<BaseParameter, int>& parametersDistribution) {
    if (HasFreeTrainings()) {
        if (const Pending order = Ask(component_.UseSoldierFreeTraining(Id(), parametersDistribution)))
            ApplyFreeTrainingAttempt(parametersDistribution, order);
        return;
    }
    Ask(answers_, component_.TrainSoldier(Id(), parametersDistribution),
        [this](const SoldierOperationEventArgs& answer) {
            SoldierAnalytics::LogTrainingStarted(player_, *this, answer);
            HandleSoldierStatusUpdate(answer);
        });
}

void Soldier::SendCompleteTrainingRequest() {
    Ask(answers_, component_.CompleteSoldierTraining(Id()), [this](const SoldierOperationEventArgs& answer) {
        SoldierAnalytics::LogTrained(*this, (player_.Resources.Money() - answer.Money).Real);
        HandleSoldierStatusUpdate(answer);
    });
}
void Soldier::SendCompleteHealingRequest() {
    Ask(answers_, component_.CompleteSoldierHealing(Id()), [this](const SoldierOperationEventArgs& answer) {
        SoldierAnalytics::LogHealed(*this, (player_.Resources.Money() - answer.Money).Real);
        HandleSoldierStatusUpdate(answer);
    });
}
void Soldier::Wound_Healed() {
    SoldierAnalytics::LogHealed(*this);
    Ask(answers_, component_.SynchronizeSoldierHealing(Id()),
        [this](const SoldierOperationEventArgs& answer) { HandleSoldierStatusUpdate(answer); });
}
void Soldier::Training_Finished() {
    SoldierAnalytics::LogTrained(*this);
    Ask(answers_, component_.SynchronizeSoldierTraining(Id()),
        [this](const SoldierOperationEventArgs& answer) { HandleSoldierStatusUpdate(answer); });
}

bool Soldier::TrySendBuySkillRequest(int slotIndex) {
    if (!SkillsCollection.IsSlotEmpty(slotIndex)) return false;
    const int price = GameConfigProvider().NewSkillPrice();
    const Pending order = Ask(answers_, component_.BuySoldierSkill(Id(), slotIndex),
                              [this, price](const SkillOperationEventArgs& answer) {
                                  SoldierAnalytics::LogSkillBought(price);
                                  const SkillSlot& slot = SkillsCollection.UpdateSlot(*answer.SkillSlot);
                                  player_.Resources.SetResources(answer);
                                  SkillPurchased.Raise(slot);
                              });
    if (!order) return false;
    SkillsCollection.LockSlotWaitingForSkill(slotIndex, order);
    player_.Resources.Add({.SkillPoints = -price}, order);
    return true;
}

void Soldier::SendSellSkillRequest(int slotIndex) {
    Ask(answers_, component_.SellSoldierSkill(Id(), slotIndex),
        [this](const SkillOperationEventArgs& answer) {
            SkillsCollection.UpdateSlot(*answer.SkillSlot);
            player_.Resources.SetResources(answer);
            SkillSold.Raise();
        });
}

// The next two functions don't update the player's balances: SkillsCollectionsFacade does it when it receives their
// events.
void Soldier::LevelUpSkillRequest(int slotIndex) {
    Ask(answers_, component_.LevelUpSoldierSkill(Id(), slotIndex),
        [this](const SkillOperationEventArgs& answer) {
            SkillsCollection.UpdateSkill(*answer.SkillSlot);
            LevelUpSkillSucceded.Raise(answer);
        });
}
void Soldier::InstantSkillEvolutionRequest(int slotIndex) {
    Ask(answers_, component_.UpSkillGrade(Id(), slotIndex), [this](const SkillOperationEventArgs& answer) {
        SoldierAnalytics::LogSkillEvolved(player_, answer);
        SkillsCollection.UpdateSkill(*answer.SkillSlot);
        SkillEvolutionSucceeded.Raise(answer);
    });
}

void Soldier::StartSkillEvolution(int slotIndex) {
    Ask(answers_, component_.StartSkillEvolution(Id(), slotIndex),
        [&player = player_](const ArmyEventArgs& answer) { player.Army.Apply(answer); });
}

}  // namespace kestrova::model
