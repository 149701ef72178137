#pragma once

#include <functional>
#include <string>

namespace kestrova {
struct PlayerReward;
}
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
/// Who stands where in a league, and what the places are worth.
void ShowLadderBoard(const std::string& ladderId);
/// How a league has ended for the player. `onCollect` is called once, and answers whether there was a reward to collect.
void ShowLadderResult(int position, int awardedGroupIndex, const PlayerReward& reward,
                      std::function<bool()> onCollect);

}  // namespace kestrova::ui
