#pragma once

#include "local_server/call.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

/// The battle that the player has begun. Throws a Refusal with the code `refusal` if there is none.
Ref<networking::BattlePreparingStateDTO> CurrentBattle(const Call& call, networking::ApiErrorCode refusal);

/// Begins a mission: puts the player's squad and the enemies of the first wave into a new battle.
Ref<networking::BattlePreparingStateDTO> PrepareMission(Call& call, const std::string& id, BattleType type);
/// Begins a battle that has no opponents yet. The squad brings the healings, resurrections and air strikes of the
/// player's base. If `lent` has more healings or air strikes, it brings that many. Soldiers of the classes in `barred`
/// do not take part.
Ref<networking::BattlePreparingStateDTO> PrepareBattle(Call& call, BattleType type,
                                                       const std::string& missionId, int wavesCount,
                                                       const BattleLocationBack& place,
                                                       const BattleConsumableActionsData& lent = {},
                                                       const std::vector<SoldierClass>& barred = {});
/// Starts the timer for the player's preparations before a wave.
Ref<QuickTimer> StartPreparing(DateTime now);
/// The healings, resurrections and air strikes that the player's base provides for a battle.
BattleConsumableActionsData BaseConsumables(const Call& call);
/// The damage and area of an air strike, by the level of the player's base.
AirStrikeInfo BaseAirStrike(const Call& call);
void PlaceOpponents(BattleInfo& info, const std::string& name, int level,
                    const SquadInfo::Soldiers& soldiers);

/// Simulates a wave and returns its log, which the client plays back. `own` is the player's camp.
networking::PlayerBattleDTO SimulateWave(const Call& call, const Ref<BattleInfo>& info, Camp own,
                                         std::uint32_t seed);
/// Simulates the prepared wave. Then prepares the next one or ends the battle.
networking::PlayerBattleDTO FightPreparedWave(Call& call, const networking::ContinueBattleRequestDTO& request,
                                              BattleType type);
template <BattleType Type>
networking::PlayerBattleDTO ContinueBattle(Call& call, const networking::ContinueBattleRequestDTO& request) {
    return FightPreparedWave(call, request, Type);
}
/// How the player's rating changes after his raid on a rival (RatingChangeByAttack), or after a rival's raid on his
/// base (RatingChangeByDefence). With a VIP subscription he gains more and loses less.
int RatingChangeByAttack(const Call& call, const networking::RaidOpponentDTO& rival, bool isWon);
int RatingChangeByDefence(const Call& call, bool isWon);
/// Updates the army's soldiers after a battle: kills, experience and level. Dead soldiers get a wound, all others are
/// healthy.
void ReturnSquad(Call& call, const SquadInfo& squad);

/// Ends a battle: updates the army, the statistics and the missions, and unlocks new missions.
void EndBattle(Call& call, const networking::BattlePreparingStateDTO& battle, bool isWon);

}  // namespace kestrova::local_server
