#pragma once

#include "configuration/game_config_provider.h"
#include "networking/dto/mission_dto.h"
#include "networking/dto/social_dto.h"

namespace kestrova::local_server {

// The other players: rivals and friends. They are not stored, but generated from their ids.

/// Makes an army's name from a number. 90 consecutive numbers have 90 different names, and none of them is `taken`.
std::string ArmyName(std::uint32_t number, std::string_view taken = {});
/// Whether the names of two persons' armies share a word, such as Mad Bears and Cold Bears.
bool AreAlike(std::string_view personId, std::string_view otherId);
/// Makes the soldiers of a person's army, which match its name. Armies with the same name consist of the same people.
std::vector<Ref<networking::SoldierDTO>> MakeArmy(std::string_view personId, int level, int count,
                                                  const GameConfigProvider& rules);

/// A rival's id, which contains his strength: "Rival_71_250_12" has the rating 250 and soldiers of level 12. For raids
/// it ends with the rating that the player gains by a victory: "Rival_71_250_12_14".
std::string RivalId(int number, int gameRating, int level, int prize = 0);
Ref<networking::RaidOpponentDTO> MakeRival(const std::string& id, const GameConfigProvider& rules);

struct Friend {
    std::string Id;
    int Level;
    int GameRating;
};
/// The player's friends, always the same eight.
const std::vector<Friend>& Friends();
networking::PlayerStatsDTO StatsOf(const std::string& personId, int gameRating);

}  // namespace kestrova::local_server
