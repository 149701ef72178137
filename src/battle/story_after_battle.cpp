#include "battle/story_after_battle.h"

#include "battle/battle.h"
#include "configuration/game_config_provider.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "ui/show/story.h"

namespace kestrova::battle {

/// Whether the mission that was just won unlocks the soldier class Ravolt.
static bool HasWonRavolt(const model::VipCampaignChain& chain) {
    const model::VipCampaignStage* const stage = chain.IsInitialized() ? chain.CurrentStage() : nullptr;
    return stage && std::ranges::count(stage->Missions, true, &model::VipCampaignMission::IsCompleted) == 1 &&
           GameConfigProvider().IsVipCampaignUnlockRavolt(chain.CurrentCampaign()->Id, stage->Id,
                                                          chain.Count());
}

std::function<void()> FindCutscene(const Battle& battle) {
    const BattleSettings& settings = battle.Settings();
    const auto* const player = GameContext::Find<model::Player>();
    const ui::StorySquad& squad = battle.PlayerSquad().AllSoldiers();
    const std::string cutscene = GameConfigProvider().GetCampaignCutsceneId(settings.MissionId);
    if (settings.BattleType == BattleType::CampaignMission && !cutscene.empty())
        return [=] { ui::ShowCampaignCutscene(cutscene, squad); };
    if (settings.BattleType == BattleType::VipCampaignMission && player &&
        HasWonRavolt(player->VipCampaignChain))
        return [=] { ui::ShowRavoltRevealCutscene(squad); };
    return {};
}

}  // namespace kestrova::battle
