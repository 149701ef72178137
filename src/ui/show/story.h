#pragma once

#include <memory>
#include <string>
#include <vector>

namespace kestrova::battle {
class BattleSoldier;
}

/// The story: cutscenes with the player's own soldiers. Each of them leads to the base, or back to the map.
namespace kestrova::ui {

/// The squad that has just fought. Without one the most experienced soldiers of the army play.
using StorySquad = std::vector<std::shared_ptr<battle::BattleSoldier>>;

/// `cutsceneId`: of the mission, see GameConfigProvider::GetCampaignCutsceneId.
void ShowCampaignCutscene(const std::string& cutsceneId, const StorySquad& soldiers = {});
void ShowRavoltRevealCutscene(const StorySquad& soldiers = {});
void ReplayOpeningCutscene();
/// The player goes on elsewhere.
void StopCurrentStoryChapter();

}  // namespace kestrova::ui
