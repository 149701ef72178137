#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/timers/runnable.h"
#include "records/missions_data.h"

namespace kestrova::model {
class Army;
class Player;
}  // namespace kestrova::model

namespace kestrova::missions {

/// What the player is told about a mission before he attacks. Used for all kinds of missions.
struct Briefing {
    model::MissionKey Mission;
    std::string MissionId{};  // key for what a victory unlocks; empty for raids
    std::string Name{}, Icon{};
    std::string IconLevel{};     // level of a league, shown on its icon
    std::optional<int> Level{};  // empty for another player's army
    /// Where the battle is fought.
    BattleLocationName Place = BattleLocationName::MultiwaveDesert;
    std::vector<model::MissionEnemySummary> Enemies{};
    PlayerReward Reward{};
    model::InitMissionCondition Condition{};
    std::shared_ptr<const ITimer> Timer{};         // until the mission disappears; may be null
    std::vector<model::MissionKey> AllMissions{};  // missions that the arrows lead to, including this one
    std::string Obstacle{};  // text that says why the mission is closed; empty if it isn't
};

/// Empty if the mission doesn't exist any more.
std::optional<Briefing> GetBriefing(const model::Player& player, const model::MissionKey& mission);

/// A text that tells the player why his squad can't fight this mission. Empty if it can.
std::string GetRefusal(const model::Player& player, const Briefing& briefing);
/// False if the player needs a VIP subscription for the mission: without one he can win only one VIP mission a day.
bool CheckVipCondition(const model::Player& player, const model::MissionKey& mission);
std::vector<SoldierClass> GetSquadClasses(const model::Army& army);

/// A part of a briefing's screen, which finds all parts among its child objects. A part that isn't needed for a mission
/// hides its object.
class BriefingPart : public Component {
    COMPONENT(BriefingPart, Component)
    virtual void Show(const Briefing&) {}
};

}  // namespace kestrova::missions
