#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"

namespace kestrova::ui {

/// To what is open today, with arrows to the other missions of the day.
void ShowVipCampaign() {
    if (const auto* stage = GameContext::Get<model::Player>().VipCampaignChain.CurrentStage())
        for (const model::VipCampaignMission& mission : stage->Missions)
            if (!mission.IsCompleted && mission.MissionSummary)
                return ShowBriefing({BattleType::VipCampaignMission, mission.Id});
    ShowHint("VipCampaignUpcomingMission");
}

}  // namespace kestrova::ui
