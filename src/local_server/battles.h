#pragma once

#include "local_server/call.h"
#include "local_server/missions.h"

namespace kestrova::local_server {

/// The battle that waits for this player, of one of these kinds; else the request is refused with the code.
Ref<networking::BattlePreparingStateDTO> CurrentBattle(const Call& call, networking::ApiErrorCode refusal);

/// The player's squad against the first wave of the mission.
Ref<networking::BattlePreparingStateDTO> PrepareMission(Call& call, const std::string& id, BattleType type);
/// The same without opponents yet. He brings everything that he may use. `lent`: at least so much of each. `barred`: who
/// stays at home.
Ref<networking::BattlePreparingStateDTO> PrepareBattle(Call& call, BattleType type,
                                                       const std::string& missionId, int wavesCount,
                                                       const BattleLocationBack& place,
                                                       const BattleConsumableActionsData& lent = {},
                                                       const std::vector<SoldierClass>& barred = {});
/// How long he may put his squad in order before a wave.
Ref<QuickTimer> StartPreparing(DateTime now);
/// What his base gives him for each battle, and what its planes drop.
BattleConsumableActionsData HelpOf(const Call& call);
AirStrikeInfo StrikeOf(const Call& call);
void PlaceOpponents(BattleInfo& info, const std::string& name, int level,
                    const SquadInfo::Soldiers& soldiers);

/// Fights a wave for the player, who stands in this camp; his client plays it back.
networking::PlayerBattleDTO FightFor(const Call& call, const Ref<BattleInfo>& info, Camp own,
                                     std::uint32_t seed);
/// Fights the prepared wave and prepares the next one, or ends the battle.
networking::PlayerBattleDTO FightPreparedWave(Call& call, const networking::ContinueBattleRequestDTO& request,
                                              BattleType type);
template <BattleType Type>
networking::PlayerBattleDTO ContinueBattle(Call& call, const networking::ContinueBattleRequestDTO& request) {
    return FightPreparedWave(call, request, Type);
}
/// What a raid on others, or one on his own base, does to the player's rating. VIPs win more and lose less.
int AttackRating(const Call& call, const networking::RaidOpponentDTO& rival, bool isWon);
int DefenceRating(const Call& call, bool isWon);
/// The fallen return with a wound, all others unhurt.
void ReturnSquad(Call& call, const SquadInfo& squad);

/// Everything that the end of a battle changes.
void EndBattle(Call& call, const networking::BattlePreparingStateDTO& battle, bool isWon);

}  // namespace kestrova::local_server
