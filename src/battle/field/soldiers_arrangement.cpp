#include "battle/field/soldiers_arrangement.h"

#include "battle/field/custom_multiwave_arrangement.h"
#include "engine/templates/register_component.h"
#include "foundation/asset_names.h"
#include "foundation/logger.h"

namespace kestrova::battle {

REGISTER_COMPONENT(SoldiersArrangement)

using Soldier = Handle<BattleSoldierView>;

void SoldiersArrangement::StartSquadCreation(const BattleSquad& squad) {
    StartRoutine(CreateSquad(squad.AliveSoldiers(), squad.Camp));
}

Routine SoldiersArrangement::CreateSquad(BattleSquad::Soldiers soldiers, Camp camp) {
    constexpr double creationDelay = 0.1;
    BattleGrid::Soldiers created;
    for (const auto& each : soldiers) {
        co_await Seconds(creationDelay);
        created.push_back(CreateSoldier(each));
    }
    co_await Seconds(creationDelay);
    SquadCreated.Raise(camp);
    StartArrangement(created);
}

Soldier SoldiersArrangement::CreateSoldier(const std::shared_ptr<BattleSoldier>& soldier) {
    BattleGrid& grid = *BattleGrid::Instance();
    const float side = soldier->Identity.Camp == Camp::Attacker ? -1.f : 1.f;
    const Transform& field = grid.Object().World();
    const glm::vec3 cell = field.Relative({grid.GetCellPosition(soldier->InitialPosition)}).Position;
    glm::vec3 entry = field.TransformPoint({side * EntryDistance, 0, cell.z});
    if (const auto special = CustomMultiwaveArrangement::OfThisWave(); special && side > 0)
        entry = special->Object().World().TransformPoint(
            {0.3f * float(soldier->InitialPosition.Y % 3 - 1), 0, 0});
    const Soldier view =
        Figure.CreateAt({entry, LookAlong({-side, 0, 0})}, Object())->Get<BattleSoldierView>();
    view->Object().Tag = Constants::Tags::BATTLE_SOLDIER_TAG;
    view->Initialize(soldier);
    grid.AddSoldier(*view);
    return view;
}

void SoldiersArrangement::StartArrangement(const BattleGrid::Soldiers& soldiers) {
    // Seconds that the camera takes to the next battlefield if all soldiers have fallen. They can be revived there.
    constexpr float secondsAlone = 3;
    if (soldiers.empty()) {
        Logger::LogWarning("You must specify at least one soldier for his arrangement on the battle grid.");
        return PlayerArmyStartedMovement.Raise(secondsAlone);
    }
    attackersToStart_ += int(std::ranges::count_if(
        soldiers, [](const auto& each) { return each->Identity().Camp == Camp::Attacker; }));
    std::erase_if(runs_, [](const RoutineHandle& each) { return !each.IsRunning(); });
    arranging_.insert(arranging_.end(), soldiers.begin(), soldiers.end());
    for (const auto& each : soldiers) runs_.push_back(StartRoutine(Arrange(each)));
}

void SoldiersArrangement::AttackerStarted(float seconds) {
    longestRun_ = std::max(longestRun_, seconds);
    if (--attackersToStart_ == 0) PlayerArmyStartedMovement.Raise(std::exchange(longestRun_, 0.f));
}

Routine SoldiersArrangement::Arrange(Soldier soldier) {
    constexpr float shortestWait = 0.1f, longestWait = 1;
    const auto special = CustomMultiwaveArrangement::OfThisWave();
    const bool isAttacker = soldier->Identity().Camp == Camp::Attacker;
    co_await Seconds(special ? special->CustomArrangementDelay : Random.Range(shortestWait, longestWait));
    if (soldier && soldier->IsAlive()) {
        soldier->Effects.DiscardAll();
        const glm::vec3 cell = soldier->ReturnToStart();
        std::vector<glm::vec3> path{soldier->Object().World().Position, cell};
        if (special && !isAttacker)
            path.insert(path.begin() + 1, special->IntermediateArrangementPoint->World().Position);
        Raised<> arrived(soldier->MoveEnded);
        const float seconds = soldier->Run(path, AnimatedSoldier::Way::Forward, SpeedFactor);
        if (isAttacker) AttackerStarted(seconds);
        co_await arrived;
        const glm::vec3 ahead(isAttacker ? 1 : -1, 0, 0);
        soldier->LookAt(cell + ahead, Constants::Animation::SOLDIER_ROTATION_TIME);
    } else if (isAttacker) AttackerStarted(0);  // a dead soldier must not delay PlayerArmyStartedMovement
    Arrived(soldier);
}

void SoldiersArrangement::Arrived(const Soldier& soldier) {
    std::erase(arranging_, soldier);
    if (!arranging_.empty()) return;
    SoldiersArranged.Raise();
    BattleGrid::Instance()->ClearDead();
}

void SoldiersArrangement::DiscardArrangement() {
    for (const RoutineHandle& each : std::exchange(runs_, {})) each.Stop();
    attackersToStart_ = 0;
    longestRun_ = 0;
    for (const auto& each : std::exchange(arranging_, {}))
        if (each) BattleGrid::Instance()->RemoveSoldier(*each, BattleGrid::Body::Goes);
}

void SoldiersArrangement::SyncWithSquad(const BattleSquad& squad) {
    BattleGrid& grid = *BattleGrid::Instance();
    const auto isGone = [&](const Soldier& each) {
        return each->Identity().Camp == squad.Camp && !each->IsAlive();
    };
    if (std::ranges::any_of(arranging_, isGone)) DiscardArrangement();
    for (const Soldier& each : grid.AliveSoldiers())
        if (isGone(each)) grid.RemoveSoldier(*each, BattleGrid::Body::Goes);
    BattleGrid::Soldiers missing;
    for (const auto& each : squad.AliveSoldiers())
        if (!grid.GetAliveSoldier(each->Identity)) missing.push_back(CreateSoldier(each));
    if (!missing.empty()) StartArrangement(missing);
}

}  // namespace kestrova::battle
