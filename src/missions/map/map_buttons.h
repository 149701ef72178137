#pragma once

#include "records/missions_data.h"

namespace kestrova {
class ITimer;
}
namespace kestrova::model {
class Player;
}

namespace kestrova::missions {

/// Open: can be tapped to play. Awaited: new missions will appear later. ComingSoon: a mission of the campaign must be
/// won first.
ENUM(MapButtonState, Open, Awaited, ComingSoon)

/// What a button on the world map shows: a mission, or a whole kind of missions.
struct MissionButtonSettings {
    MissionType Type{};
    MapButtonState State = MapButtonState::Open;
    model::MissionKey Mission{};  // without an id, the button stands for the whole kind
    std::string Name{}, Icon{};
    std::string Level{};  // level of a league
    std::string Note{};   // e.g. "9/18"; with a timer, the format of the remaining time: "Leaves in {0}"
    std::shared_ptr<const ITimer> Timer{};
    std::string EndNote{};  // replaces the note when the timer has ended
    std::optional<float> Progress{};
    int Rewards = 0;  // number of rewards that the player can collect
    bool IsShaded = false, IsBlinking = true;
    bool IsWon = false;  // whether nothing is left to win there
};

/// The map's buttons for all missions of the `visible` kinds, in the order in which new missions get their places on
/// the map. `today`: the date in the player's time zone.
std::vector<MissionButtonSettings> GetMapButtons(const model::Player& player, MissionType visible,
                                                 DateTime today);

/// The number of the player's current stage and of all stages, over all VIP campaigns.
std::pair<int, int> GetVipCampaignProgress(const model::Player& player);

}  // namespace kestrova::missions
