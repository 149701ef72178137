#pragma once

#include <functional>
#include <string>

namespace kestrova {
struct PlayerReward;
}
namespace kestrova::model {
struct MissionKey;
}

/// Opens the screens of missions and battles. GoToMap, which moves the camera to the map, is in places.h.
namespace kestrova::ui {

/// Opens the screen where the player chooses an opponent. The camera must already be at the map.
void ShowOpponentSelection();
/// Opens the briefing of a mission, with the button to attack.
void ShowBriefing(const model::MissionKey& mission);
void ShowCampaign();
void ShowVipCampaign();
/// Presents today's island of the VIP campaign. `onGone` is called when the player goes to this island.
void ShowCurrentVipCampaignStage(std::function<void()> onGone);
/// Opens the reports on battles with other players: attacks on the player's base, and his own attacks.
void ShowBattleReports();
/// Opens the ranking of a league and its prizes.
void ShowLadderBoard(const std::string& ladderId);
/// Shows the player's final position in a league. `onCollect` is called when he collects the reward, and returns false
/// if there was no reward.
void ShowLadderResult(int position, int awardedGroupIndex, const PlayerReward& reward,
                      std::function<bool()> onCollect);

}  // namespace kestrova::ui
