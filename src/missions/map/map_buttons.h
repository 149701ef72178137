#pragma once

#include "records/missions_data.h"

namespace kestrova {
class ITimer;
}
namespace kestrova::model {
class Player;
}

namespace kestrova::missions {

/// Whether it can be played now, comes by itself, or needs a victory in the campaign first.
ENUM(MapButtonState, Open, Awaited, ComingSoon)

/// Something on the map that can be tapped.
struct MapButton {
    MissionType Type{};
    MapButtonState State = MapButtonState::Open;
    model::MissionKey Mission{};  // without an id: its whole kind
    std::string Name{}, Icon{};
    std::string Level{};  // of a league
    std::string Note{};   // "9/18"; with a timer what is said around the time: "Leaves in {0}"
    std::shared_ptr<const ITimer> Timer{};
    std::string EndNote{};  // in place of the note when the time is over
    std::optional<float> Progress{};
    int Rewards = 0;  // that wait for the player there
    bool IsShaded = false, IsBlinking = true;
};

/// What the map shows of these kinds, in the order in which they look for a place. `today` is the player's own date.
std::vector<MapButton> GetMapButtons(const model::Player& player, MissionType visible, DateTime today);

/// At which stage the VIP campaigns stand, and how many there are.
std::pair<int, int> GetVipCampaignProgress(const model::Player& player);

}  // namespace kestrova::missions
