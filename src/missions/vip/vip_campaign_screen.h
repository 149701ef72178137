#pragma once

#include "engine/templates/templates.h"
#include "missions/vip/vip_campaign_map.h"
#include "missions/vip/vip_campaign_optional_reward.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::missions {

/// Shows the islands of a VIP campaign with their missions and chests. Each island is a stage, and opens on the day
/// after the previous one was won.
class VipCampaignScreen : public ui::MenuScreen {
    COMPONENT(VipCampaignScreen, MenuScreen)
    FIELD(Handle<Label>, CampaignName)
    FIELD(Handle<SceneObject>, ClosedPlate)
    FIELD(Handle<Label>, ClosedReason)
    FIELD(Handle<ui::StringSwitcher>, CampaignSelector)
    FIELD(std::vector<Handle<SceneObject>>, Missions)  // parents of the pins, one for each place on an island
    FIELD(std::vector<Template>, Pins)                 // one for each place, so that the names don't overlap
    FIELD(Handle<SceneObject>, Locks)                  // on islands whose missions are not known yet
    FIELD(Handle<SceneObject>, Chests)
    FIELD(Template, Chest, "vip_stage_chest")
    FIELD(Handle<SceneObject>, Heroes)
    FIELD(Template, Hero, "ravolt_sign")
    FIELD(Handle<VipCampaignOptionalRewardInteractiveView>, OptionalReward)
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;

    /// The current campaign slides in when the screen is shown next.
    void SlideInNextTime() { isSlidingIn_ = true; }

private:
    Routine LogInForNextIsland();
    void Setup();
    void SelectCampaign(int campaign);
    void ShowIslands();
    void ShowName();
    struct PlacedIsland {
        VipIsland Island;
        Handle<VipCampaignStageView> Ground;
    };
    void ShowSigns(const std::vector<PlacedIsland>& islands);

    bool isSlidingIn_ = false;
    int campaign_ = 0;
    int before_ = 0;  // the previous campaign, visible while the camera moves on
    RoutineHandle news_;
};

}  // namespace kestrova::missions
