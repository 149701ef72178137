#pragma once

#include <memory>
#include <string>
#include <vector>

namespace kestrova::battle {
class BattleSoldier;
}

/// Plays the cutscenes of the story with the player's own soldiers. Afterwards, he returns to the base or to the map.
namespace kestrova::ui {

/// The soldiers who appear in a cutscene: the squad of the last battle. Empty: the most experienced ones of the army.
using StorySquad = std::vector<std::shared_ptr<battle::BattleSoldier>>;

/// `cutsceneId`: see GameConfigProvider::GetCampaignCutsceneId.
void ShowCampaignCutscene(const std::string& cutsceneId, const StorySquad& soldiers = {});
void ShowRavoltRevealCutscene(const StorySquad& soldiers = {});
void ReplayOpeningCutscene();
/// Ends a running cutscene, for a player who has left it for another scene.
void StopCurrentStoryChapter();

}  // namespace kestrova::ui
