#include "model/army/army.h"

#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "model/army/army_analytics.h"
#include "model/ask.h"
#include "model/player/player.h"
#include "networking/components/army_component.h"

#include <algorithm>

namespace kestrova::model {

Army::Army(Player& player, networking::ArmyComponent& armyComponent,
           networking::SoldierComponent& soldierComponent)
    : Arsenal(player, armyComponent),
      SkillTemporaryStorage(Arsenal, armyComponent),
      player_(player),
      armyComponent_(armyComponent),
      soldierComponent_(soldierComponent),
      outOfSync_(SkillTemporaryStorage.OutOfSync.Connect([this] { Synchronize(); })) {}

std::shared_ptr<Soldier> Army::GetSoldier(int id) const {
    const auto found = std::ranges::find(soldiers_, id, [](const auto& each) { return each->Id(); });
    return found == soldiers_.end() ? nullptr : *found;
}
std::shared_ptr<Soldier> Army::GetFirstSoldierOfClass(SoldierClass soldierClass) const {
    const auto found =
        std::ranges::find(soldiers_, soldierClass, [](const auto& each) { return each->Data().Class; });
    return found == soldiers_.end() ? nullptr : *found;
}
Army::SoldierPointers Army::GetSoldiers(const std::function<bool(const Soldier&)>& condition) const {
    SoldierPointers selected;
    for (const auto& soldier : soldiers_)
        if (condition(*soldier)) selected.push_back(soldier);
    return selected;
}
Army::SoldierPointers Army::ReadyFighters() const {
    SoldierPointers fighters =
        GetSoldiers([](const Soldier& each) { return each.State() == SoldierState::InSquad; });
    std::ranges::stable_sort(fighters, {}, [](const auto& each) { return each->Data().FightingSquadIndex; });
    return fighters;
}
std::vector<SkillPointer> Army::ReadyFightersActiveSkills() const {
    std::vector<SkillPointer> skills;
    for (const auto& fighter : ReadyFighters())
        for (auto& skill : fighter->Data().ActiveSkills()) skills.push_back(std::move(skill));
    return skills;
}
bool Army::IsSquadFull() const {
    return int(ReadyFighters().size()) >= Constants::Common::MAX_SOLDIERS_IN_FIGHTING_SQUAD;
}
int Army::TraineesCount() const {
    return int(std::ranges::count(soldiers_, SoldierState::Training, &Soldier::State));
}
int Army::SuperstarsCount() const {
    return int(std::ranges::count_if(
        soldiers_, [](const auto& each) { return IsLegendarySoldier(each->Data().Class); }));
}
int Army::GetMaxSoldierLevel() const {
    int most = 0;
    for (const auto& soldier : soldiers_) most = std::max(most, soldier->Data().Level);
    return most;
}
int Army::GetMaxSoldierTrainingsCount() const {
    int most = 0;
    for (const auto& soldier : soldiers_)
        most = std::max(most, soldier->Data().Training->CurrentTrainingLevel);
    return most;
}
std::vector<AvatarImageParameters> Army::GetAvatarImagesData() const {
    std::vector<AvatarImageParameters> avatars;
    for (const auto& soldier : soldiers_) {
        const SoldierData& data = soldier->Data();
        avatars.push_back({data.Id, data.Class, data.Genome, data.Grade});
    }
    return avatars;
}
Price Army::GetTrainingsResetPrice(int soldierId) const {
    const auto soldier = GetSoldier(soldierId);
    if (!soldier || freeTrainingResetsCount_ > 0 || soldier->Data().FreeTrainingResetsCount > 0) return {};
    return GameConfigProvider().GetTrainingResetPrice(soldier->Data().Training->CurrentTrainingLevel);
}
Runnables Army::GetRunnables() const {
    Runnables runnables = SkillTemporaryStorage.GetRunnables();
    if (evolution_ && evolution_->IsActive()) runnables.push_back(evolution_);
    return runnables;
}

void Army::UpdateArmyAndArsenalData(const ArmyData& data, bool isAnotherPlayer) {
    UpdateCards(data.Arsenal, data.SkillTemporaryItems, isAnotherPlayer);
    UpdateArmyData(data, isAnotherPlayer);
}
void Army::UpdateCards(const ArsenalData& arsenal, const TemporarySkills& waiting, bool isAnotherPlayer) {
    Arsenal.UpdateData(arsenal, isAnotherPlayer);
    SkillTemporaryStorage.UpdateCollection(waiting);
}
void Army::Apply(const ArmyEventArgs& answer) {
    UpdateArmyData(answer.Army);
    Arsenal.UpdateData(answer.Arsenal);
}
void Army::UpdateArmyData(const ArmyData& data, bool isAnotherPlayer) {
    isArsenalExtraSlotsUnlocked_ = data.IsArsenalExtraSlotsUnlocked;
    freeTrainingResetsCount_ = data.FreeTrainingResetsCount;
    if (isAnotherPlayer) {
        statuses_.Disconnect();
        soldiers_.clear();
    }
    ReconcileSoldiers(data.Soldiers);
    SetupEvolution(data.Evolution);
    Updated.Raise();
    AvatarParametersChanged.Raise();
    EvolutionUpdated.Raise();
}

void Army::AddSoldier(const SoldierData& data) {
    auto soldier = std::make_shared<Soldier>(data, player_, soldierComponent_);
    statuses_ += soldier->StatusChanged.Connect(this, &Army::Soldier_StatusChanged);
    soldiers_.push_back(std::move(soldier));
}

/// Removes soldiers who are missing in `data`, updates the others in place, and appends new soldiers.
void Army::ReconcileSoldiers(const std::vector<SoldierData>& data) {
    const auto hasGone = [&](const std::shared_ptr<Soldier>& soldier) {
        return std::ranges::find(data, soldier->Id(), &SoldierData::Id) == data.end();
    };
    const bool areSomeGone = std::erase_if(soldiers_, hasGone) > 0;
    for (const SoldierData& each : data) {
        if (const auto soldier = GetSoldier(each.Id)) soldier->Update(each);
        else AddSoldier(each);
    }
    RenumberSquad();
    if (!areSomeGone) return;
    SoldierDeleted.Raise();
    Updated.Raise();
    AvatarParametersChanged.Raise();
}

void Army::SetupEvolution(const EvolutionData& data) {
    if (data.SoldierId) evolution_ = std::make_shared<SoldierGradeEvolution>(data.Timer, *data.SoldierId);
    else evolution_ = std::make_shared<model::Evolution>(data.Timer);
    completed_ = evolution_->ProcessCompleted.Connect([this] { Evolution_Complete(); });
}

/// Numbers the squad's soldiers from 0 again, for example after one of them has left.
void Army::RenumberSquad() {
    const SoldierPointers fighters = ReadyFighters();
    for (const auto& each : soldiers_) {
        const auto place = std::ranges::find(fighters, each);
        each->SetFightingSquadIndex(place == fighters.end() ? Constants::NotInFightingSquadIndex
                                                            : int(place - fighters.begin()));
    }
}
void Army::KeepSquadOrderUntil(const Pending& order) {
    for (const auto& each : soldiers_) each->KeepSquadIndexUntil(order);
}
void Army::Soldier_StatusChanged(Soldier& soldier, SoldierState previousState) {
    if (GetSoldier(soldier.Id()).get() != &soldier) return;  // no longer in the army
    soldier.SetFightingSquadIndex(int(soldiers_.size()));    // a new fighter comes last
    RenumberSquad();
    SoldierStatusChanged.Raise(soldier, previousState);
}

std::shared_ptr<Soldier> Army::RecruitSoldier(const SoldierData& data) {
    // A login may have brought the soldier before this answer
    if (const auto known = GetSoldier(data.Id)) known->Update(data);
    else AddSoldier(data);
    // The server may have given the recruit an index that another soldier has taken meanwhile
    RenumberSquad();
    const std::shared_ptr<Soldier> soldier = GetSoldier(data.Id);
    SoldierRecruited.Raise(*soldier);
    AvatarParametersChanged.Raise();
    return soldier;
}

void Army::Synchronize() {
    Ask(answers_, armyComponent_.SynchronizeEvolution(), [this](const ArmyEventArgs& answer) {
        player_.Resources.SetResources(answer);
        SkillTemporaryStorage.UpdateCollection(answer.Army.SkillTemporaryItems);
        Apply(answer);
    });
}

void Army::SynchronizeSkills(int soldierId) {
    const auto soldier = GetSoldier(soldierId);
    if (!soldier) return;
    SkillsCollection& own = soldier->SkillsCollection;
    SkillsCollection& shared = Arsenal.SkillsCollection;
    if (!own.IsStateChanged && !shared.IsStateChanged) return;
    const Pending order =
        Ask(armyComponent_.SynchronizeSkills(soldierId, own.SkillSlots(), shared.SkillSlots()));
    if (!order) return;
    own.KeepArrangementUntil(order);
    shared.KeepArrangementUntil(order);
    // The evolution is over, but the present cards don't contain its result yet: load it.
    if (evolution_ && evolution_->IsActive() && !evolution_->IsInProgress()) Synchronize();
}

void Army::SynchronizeSoldiersIndices() {
    RenumberSquad();  // a soldier who has just joined on another device may have the same number as another one
    std::vector<int> ids;
    for (const auto& fighter : ReadyFighters()) ids.push_back(fighter->Id());
    KeepSquadOrderUntil(Ask(armyComponent_.SynchronizeSoldiersIndices(ids)));
}

void Army::SellSoldier(int soldierId) {
    SynchronizeSkills(soldierId);
    Ask(answers_, armyComponent_.SellSoldier(soldierId), [this, soldierId](const ArmyEventArgs& answer) {
        if (const auto sold = GetSoldier(soldierId))
            ArmyAnalytics::LogSold(*sold, answer.Money - player_.Resources.Money());
        player_.Resources.SetMoney(answer.Money);
        Apply(answer);
    });
}

void Army::ResetSoldiersTraining(int soldierId) {
    Ask(answers_, armyComponent_.ResetSoldierTraining(soldierId),
        [this, soldierId](const ResetTrainingsOperationEventArgs& answer) {
            const int gold = (answer.Money - player_.Resources.Money()).Real;
            player_.Resources.SetResources(answer);
            freeTrainingResetsCount_ = answer.ArmyFreeTrainingResetsCount;
            const auto soldier = GetSoldier(soldierId);
            if (!soldier) return;
            ArmyAnalytics::LogTrainingsReset(*soldier, gold);
            soldier->Update(answer.SoldierData);
            SoldierTrainingsReseted.Raise(*soldier);
        });
}

void Army::LevelUpSoldier(int soldierId) {
    Ask(answers_, armyComponent_.LevelUpSoldier(soldierId),
        [this, soldierId](const SoldierOperationEventArgs& answer) {
            const int experience = answer.SoldierExperience - player_.Resources.SoldierExperience();
            player_.Resources.SetResources(answer);
            const auto soldier = GetSoldier(soldierId);
            if (!soldier) return;
            soldier->Update(answer.SoldierData);
            ArmyAnalytics::LogLevelUp(*soldier, experience);
            LevelUpSucceded.Raise(*soldier);
        });
}

void Army::InstantlyGradeUpSoldier(int soldierId) {
    Ask(answers_, armyComponent_.GradeUpSoldier(soldierId),
        [this, soldierId](const SoldierOperationEventArgs& answer) {
            const auto soldier = GetSoldier(soldierId);
            if (soldier)
                ArmyAnalytics::LogGradeUp(*this, *soldier, (answer.Money - player_.Resources.Money()).Real);
            player_.Resources.SetResources(answer);
            if (!soldier) return;
            soldier->Update(answer.SoldierData);
            GradeUpSucceded.Raise(*soldier);
        });
}

void Army::StartSoldierEvolution(int soldierId) {
    Ask(answers_, armyComponent_.StartSoldierEvolution(soldierId), [this](const EvolutionData& answer) {
        SetupEvolution(answer);
        EvolutionUpdated.Raise();
    });
}

void Army::FinishEvolution(const ArmyEventArgs& answer, bool isPaid) {
    ArmyAnalytics::LogEvolutionFinished(*this, (answer.Money - player_.Resources.Money()).Real, isPaid);
    player_.Resources.SetMoney(answer.Money);
    Apply(answer);
}
void Army::Evolution_Complete() {
    Ask(answers_, armyComponent_.SynchronizeEvolution(),
        [this](const ArmyEventArgs& answer) { FinishEvolution(answer, false); });
}
void Army::CompleteEvolution() {
    Ask(answers_, armyComponent_.CompleteEvolution(), [this](const ArmyEventArgs& answer) {
        FinishEvolution(answer, true);
        EvolutionUpdated.Raise();
    });
}

}  // namespace kestrova::model
