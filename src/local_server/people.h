#pragma once

#include "configuration/game_config_provider.h"
#include "networking/dto/mission_dto.h"
#include "networking/dto/social_dto.h"

namespace kestrova::local_server {

// Everybody else in the world. What a person is follows from his id.

/// Ninety numbers in a row have ninety names, and none has the one that is taken.
std::string ArmyName(std::uint32_t number, std::string_view taken = {});
std::vector<Ref<networking::SoldierDTO>> DrawArmy(std::string_view personId, int level, int count,
                                                  const GameConfigProvider& rules);

/// An id says how strong the rival is: "Rival_71_250_12" has the rating 250 and soldiers of level 12. Whoever is offered
/// for a raid also has what a victory brings to the player's rating: "Rival_71_250_12_14".
std::string RivalId(int number, int gameRating, int level, int prize = 0);
Ref<networking::RaidOpponentDTO> DrawRival(const std::string& id, const GameConfigProvider& rules);

struct Friend {
    std::string Id;
    int Level;
    int GameRating;
};
/// Always the same eight.
const std::vector<Friend>& Friends();
networking::PlayerStatsDTO StatsOf(const std::string& personId, int gameRating);

}  // namespace kestrova::local_server
