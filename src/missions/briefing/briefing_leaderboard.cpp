#include "missions/briefing/briefing_leaderboard.h"

#include "engine/templates/register_component.h"
#include "ui/show/missions.h"

namespace kestrova::missions {

REGISTER_COMPONENT(BriefingLeaderboard)

void BriefingLeaderboard::Created() {
    Listen(LeaderboardButton->Click, [this] { ui::ShowLadderBoard(ladderId_); });
}

void BriefingLeaderboard::Show(const Briefing& briefing) {
    ladderId_ = briefing.Mission.Id;
    Object().SetActive(briefing.Mission.Kind == BattleType::LadderMission);
}

}  // namespace kestrova::missions
