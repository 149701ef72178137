#pragma once

namespace kestrova::model {

/// Where the player should go next: to the list of his soldiers, to the recruits, or into a battle.
enum class NextStep { Army, Recruits, Battle };

/// The next step of ThePlayer(). The base, the tutorial's hand and the end of a battle all show it.
NextStep GetNextStep();

/// Whether the squad has free places, and there are a bed and cash for a recruit. False during the main tutorial, which
/// hires the first recruits itself.
bool CanHireForSquad();

/// Heals all wounded soldiers of the squad whose healing is free. Called on each way from the base to a fight, because
/// players who don't heal them would fight with half of their squad.
void HealFightersForFree();

/// Whether any soldier can fight in the next battle: one who is ready, or whom HealFightersForFree heals.
bool HasFightersForNextBattle();

}  // namespace kestrova::model
