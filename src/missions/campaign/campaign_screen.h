#pragma once

#include "engine/templates/templates.h"
#include "missions/stage_button.h"
#include "ui/controls/ui_sliced_counter.h"
#include "ui/motion/ui_control_animation.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::missions {

/// Shows a stage of the campaign: its missions on the map, and the chest that the player gets for winning them all.
class CampaignScreen : public ui::MenuScreen {
    COMPONENT(CampaignScreen, MenuScreen)
    FIELD(Handle<Label>, CampaignName)
    FIELD(Handle<SceneObject>, Missions)
    FIELD(Template, Pin, "mission_summary")
    FIELD(Handle<SceneObject>, Friends)  // their pictures, above the missions that they have reached
    FIELD(Template, Friend, "friend_on_map")
    FIELD(std::vector<Handle<StageButton>>, Stages)
    FIELD(std::vector<Handle<Sprite>>, Connectors)
    FIELD(Handle<SceneObject>, CampaignStoryButtons)  // has the buttons to replay cutscenes
    FIELD(Handle<Button>, ChestButton)
    FIELD(Handle<Sprite>, Chest)
    FIELD(Handle<SceneObject>, ChestGlow)
    FIELD(Handle<ui::UIControlAnimation>, ChestAnimation)
    FIELD(Handle<ui::UISlicedCounter>, ChestCounter)  // shows 1 when the chest can be collected
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, AttackButton)

    void Created() override;
    void Show() override;
    void Hide() override;
    void Back() override;

private:
    void SelectStage(int stage);
    void ShowStage();
    void ShowFriends();
    void ShowStageButtons();
    void ShowChest();
    void UpdateAttackButton();
    void Attack();
    void SetMissionsVisible(bool areVisible);
    void TakeChest();

    int selectedStage_ = 0;
    std::optional<int> stageToReturnTo_;
};

}  // namespace kestrova::missions
