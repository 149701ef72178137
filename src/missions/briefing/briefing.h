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

/// All that a player should know before he attacks, whatever the kind of mission.
struct Briefing {
    model::MissionKey Mission;
    std::string MissionId{};  // what a victory opens is known by it; raids have none
    std::string Name{}, Icon{};
    std::string IconLevel{};     // a league's, as its button on the map shows it
    std::optional<int> Level{};  // none: another player's army
    std::vector<model::MissionEnemySummary> Enemies{};
    PlayerReward Reward{};
    model::InitMissionCondition Condition{};
    std::shared_ptr<const ITimer> Timer{};    // until the mission is gone
    std::vector<model::MissionKey> Others{};  // where the arrows lead, this one among them
    std::string Obstacle{};                   // why it is closed for now, to read
};

/// None: there is no such mission any more.
std::optional<Briefing> GetBriefing(const model::Player& player, const model::MissionKey& mission);

/// Why the player's squad may not go, to read. Empty: go.
std::string GetRefusal(const model::Player& player, const Briefing& briefing);
/// VIP missions ask for a subscription once the day's one is won.
bool CheckVipCondition(const model::Player& player, const model::MissionKey& mission);
std::vector<SoldierClass> GetSquadClasses(const model::Army& army);

/// A part of the briefing's screen, found anywhere below it. One that has nothing to say switches its object off.
class BriefingPart : public Component {
    COMPONENT(BriefingPart, Component)
    virtual void Show(const Briefing&) {}
};

}  // namespace kestrova::missions
