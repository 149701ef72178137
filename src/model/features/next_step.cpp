#include "model/features/next_step.h"

#include "configuration/game_config_provider.h"
#include "foundation/constants.h"
#include "model/features/feature_state_receiver.h"
#include "model/player/player.h"

namespace kestrova::model {

constexpr int squadSize = Constants::Common::MAX_SOLDIERS_IN_FIGHTING_SQUAD;

/// Whether the player can add this soldier to the squad now, perhaps after paying for his healing. Soldiers in training
/// don't count.
static bool CanJoinSquad(const Soldier& soldier) {
    return soldier.State() == SoldierState::NotBusy ||
           (soldier.State() == SoldierState::Healing &&
            ThePlayer().Resources.CanCoverPrice(soldier.Data().Wound->PriceToComplete()));
}

/// Whether HealFightersForFree heals the soldier. The player hasn't asked for it, so it must not cost him 1 gold if the
/// server's clock is behind.
static bool IsHealedForFree(const Soldier& soldier) {
    constexpr TimeSpan longestRequest = TimeSpan::Seconds(20);  // the clocks can't differ more
    return soldier.Data().IsFighter && soldier.State() == SoldierState::Healing &&
           GameConfigProvider()
               .GetTimerPriceToComplete(soldier.Data().Wound->TimeRemaining() + longestRequest)
               .IsZero();
}

void HealFightersForFree() {
    for (const auto& each : ThePlayer().Army.GetSoldiers(IsHealedForFree)) each->SendCompleteHealingRequest();
}

/// The number of soldiers who can fight in the next battle.
static int CountFighters() {
    const Army& army = ThePlayer().Army;
    return int(army.ReadyFighters().size() + army.GetSoldiers(IsHealedForFree).size());
}

bool HasFightersForNextBattle() { return CountFighters() > 0; }

/// Whether less than half of the squad can fight although other soldiers could join it.
static bool NeedsFighters() {
    const Army& army = ThePlayer().Army;
    return CountFighters() < squadSize / 2 &&
           FeatureStateReceiver().GetTrooperListState() == FeatureState::Available &&
           !army.GetSoldiers(CanJoinSquad).empty();
}

bool CanHireForSquad() {
    const Player& player = ThePlayer();
    // Wounded soldiers count, since they return to their places in the squad.
    const int soldiers = int(player.Army.Soldiers().size());
    const auto isAffordable = [&](const SoldierRecruitmentData& recruit) {
        return !recruit.IsOffer && recruit.RecruitPrice.Type == PriceType::Cash &&
               player.Resources.CanCoverPrice(recruit.RecruitPrice);
    };
    return IsMainTutorialCompleted(player) && soldiers < squadSize &&
           soldiers < player.MilitaryBase.GetCapacity(RoomName::Warehouse) &&
           std::ranges::any_of(player.RecruitmentField.GetSoldiersCreationData(), isAffordable);
}

NextStep GetNextStep() {
    if (NeedsFighters()) return NextStep::Army;
    // Without ready soldiers, recruits can also be paid with gold.
    return CanHireForSquad() || !HasFightersForNextBattle() ? NextStep::Recruits : NextStep::Battle;
}

}  // namespace kestrova::model
