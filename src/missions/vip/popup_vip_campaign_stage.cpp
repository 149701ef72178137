#include "missions/vip/popup_vip_campaign_stage.h"

#include "engine/templates/register_component.h"
#include "missions/vip/vip_campaign_screen.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/missions.h"

namespace kestrova::missions {

REGISTER_COMPONENT(PopupVipCampaignStage)

void PopupVipCampaignStage::Created() {
    Popup::Created();
    Listen(ShowMapButton->Click, &PopupVipCampaignStage::GoToMap);
}

void PopupVipCampaignStage::Setup(std::function<void()> onGone) {
    onGone_ = std::move(onGone);
    const model::VipCampaignChain& chain = model::ThePlayer().VipCampaignChain;
    const model::VipCampaign* campaign = chain.CurrentCampaign();
    if (!campaign) throw InvalidOperationError("Cannot determine index of current VIP campaign stage.");
    const int stage = campaign->CurrentStageIndex();
    Island->Shape =
        Assets::Load<Mesh>(Format("VipCampaign/Stage_{0}_{1}", chain.CurrentCampaignIndex(), stage));
    const VipIsland island = GetVipIslands(chain, *campaign).at(std::size_t(stage));
    for (std::size_t i = 0; i < Missions.size(); ++i) {
        const bool isThere = i < island.Missions.size() && island.Missions[i];
        Missions[i]->SetActive(isThere);
        if (isThere) Missions[i]->GetBelow<Label>(Inactive::Included)->Text = island.Missions[i]->Name;
    }
    Chest->Image = GetChestPicture(island.Stage);
}

void PopupVipCampaignStage::ShowExample() {
    Setup({});
    Show();
}

void PopupVipCampaignStage::GoToMap() {
    Hide();
    if (const auto onGone = std::exchange(onGone_, {})) onGone();
    ui::MenuScreensController::ShowScreen<VipCampaignScreen>();
    // The base's camera moves to the map, too, because the player sees it when he leaves the VIP campaign's screen.
    scene::MilitaryBaseCameraManager::Instance()->NavigateTo(scene::MilitaryBaseCameraAnchorId::Map);
}

}  // namespace kestrova::missions

namespace kestrova::ui {

void ShowCurrentVipCampaignStage(std::function<void()> onGone) {
    const auto popup = PopupManager::GetPopup<missions::PopupVipCampaignStage>();
    popup->Setup(std::move(onGone));
    // If the next island opens today, the popup would still show the completed one. The map loads the next island.
    if (missions::IsNextIslandDue()) popup->GoToMap();
    else popup->Show();
}

}  // namespace kestrova::ui
