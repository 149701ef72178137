#include "missions/vip/vip_island_signs.h"

#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "foundation/game/soldier_classes.h"
#include "missions/campaign/story_cutscene_replay_button.h"
#include "missions/vip/popup_vip_campaign_stage_reward.h"
#include "model/player/player.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/dialogs.h"
#include "ui/show/story.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::missions {

REGISTER_COMPONENT(StageRewardView)
REGISTER_COMPONENT(RavoltSign)

using ui::Loc::GetTranslation;

void StageRewardView::Created() {
    Listen(Touch->Click,
           [this] { ui::ShowPopup<PopupVipCampaignStageReward>([&](auto& popup) { popup.Setup(stage_); }); });
}

void StageRewardView::Show(const VipIsland& island, glm::vec3 place) {
    stage_ = island.Stage;
    Object().Get<WorldMark>()->Place = place;
    Chest->Image = island.Chest;
    Glow->SetActive(island.IsChestReady);
    if (island.IsChestReady) ChestAnimation->Play();
    else ChestAnimation->Stop();
}

static void ShowRavoltInfo() {
    ui::ShowInfoMessage(GetTranslation("PopupConfirm", "RavoltInfoTitle"), ui::GetRavoltUnlockDescription(),
                        GetTranslation("PopupConfirm", "DefaultConfirmButton"), "RavoltCharacter");
}

void RavoltSign::Created() {
    Listen(Touch->Click, [this] {
        if (!isFound_) return ShowRavoltInfo();
        AskToReplayCutscene(ui::GetSoldierClassName(SoldierClass::Ravolt),
                            [] { ui::ShowRavoltRevealCutscene(); });
    });
}

void RavoltSign::Show(const VipIsland& island, glm::vec3 place) {
    const model::VipCampaignStage* stage = FindStage(model::ThePlayer().VipCampaignChain, island.Stage);
    isFound_ = stage && stage->IsCompleted();
    Object().Get<WorldMark>()->Place = place;
    ReplayMark->SetActive(isFound_);
}

}  // namespace kestrova::missions
