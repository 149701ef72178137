#pragma once

#include <functional>

namespace kestrova::model {
struct MissionKey;
}

/// The ways to whatever can be fought. The one to the map itself stands in places.h.
namespace kestrova::ui {

/// Where the player chooses whom to fight, for somebody who is at the map already.
void ShowOpponentSelection();
/// What waits in a mission, and the button to attack.
void ShowBriefing(const model::MissionKey& mission);
void ShowCampaign();
void ShowVipCampaign();
/// The island that opened today. `onGone` is called when the player goes there.
void ShowCurrentVipCampaignStage(std::function<void()> onGone);
/// The battles with other players: who attacked the base, and whom the player attacked.
void ShowBattleReports();

}  // namespace kestrova::ui
