#include "missions/campaign/campaign_screen.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/game/conversions.h"
#include "missions/campaign/campaign_map.h"
#include "missions/campaign/friends_on_map.h"
#include "missions/campaign/popup_campaign_won.h"
#include "missions/campaign/story_cutscene_replay_button.h"
#include "missions/map/map_scanner.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/military_base_location_settings.h"
#include "ui/controls/game_colors.h"
#include "ui/rewards/chest.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::missions {

REGISTER_COMPONENT(CampaignScreen)

static model::Campaign& TheCampaign() { return model::ThePlayer().Campaign; }

static Routine ReturnToCampaign() {
    co_await scene::MilitaryBaseCameraManager::Instance()->ShowPlace(scene::MilitaryBaseCameraAnchorId::Map);
    ui::ShowCampaign();
    ui::TopPanelPresenter::Show();
}

constexpr int storyStage = 1;  // index of the stage with the buttons to replay cutscenes

void CampaignScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &CampaignScreen::Back);
    Listen(ChestButton->Click, &CampaignScreen::TakeChest);
    Listen(AttackButton->Click, &CampaignScreen::Attack);
    for (int i = 0; i < int(Stages.size()); ++i)
        Listen(Stages[std::size_t(i)]->Object().Get<Button>()->Click, [this, i] { SelectStage(i); });
    // The base opens with this screen only after the player has replayed a cutscene from here.
    const auto* const first = scene::MilitaryBaseLocationSettings::Current().InitialMenuScreenType;
    if (first && *first == typeid(CampaignScreen)) stageToReturnTo_ = storyStage;
}

void CampaignScreen::Show() {
    MenuScreen::Show();
    MapScanner& scanner = *MapScanner::Instance();
    scanner.SwitchMap(BattleTableMapType::Campaign1Map);
    whileShown_ = scanner.ScanFinished.Connect([this] { SetMissionsVisible(true); });
    whileShown_ += model::ThePlayer().Updated.Connect([this] { ShowStage(); });
    model::SocialConnections& networks = model::ThePlayer().SocialConnections;
    for (Event<>* each : {&networks.FriendsUpdated, &networks.FriendsStatsRefreshed})
        whileShown_ += each->Connect([this] { ShowFriends(); });
    for (Event<SocialNetworkName>* each : {&networks.ConnectSucceeded, &networks.DisconnectSucceeded})
        whileShown_ += each->Connect([this] { ShowFriends(); });
    whileShown_ += TheCampaign().StageRewardCollected.Connect([](ChestQuality chest) {
        ui::ShowWorkbench(
            chest, [] { scene::MilitaryBaseCameraManager::Instance()->StartRoutine(ReturnToCampaign()); });
    });
    selectedStage_ = std::exchange(stageToReturnTo_, {}).value_or(TheCampaign().CurrentStage());
    ShowStage();
    SetMissionsVisible(true);
    CelebrateWonCampaign();
}

void CampaignScreen::Hide() {
    MapScanner::Instance()->CancelScan();
    MenuScreen::Hide();
}

void CampaignScreen::Back() { ui::ShowOpponentSelection(); }

void CampaignScreen::SelectStage(int stage) {
    if (stage == selectedStage_) return;
    selectedStage_ = stage;
    ShowStage();
    SetMissionsVisible(false);
    MapScanner::Instance()->StartScan();
}

void CampaignScreen::ShowStage() {
    const std::vector<MissionPin> pins = GetCampaignPins(TheCampaign(), selectedStage_);
    CampaignMap& map = *MapScanner::Instance()->MissionsMap->Get<CampaignMap>();
    map.Show(selectedStage_, pins);
    std::size_t place = 0;
    FillRows<MissionSummaryView>(*Missions, Pin, pins, [&](MissionSummaryView& view, const MissionPin& pin) {
        view.Show(pin, map.Markers.at(place++)->Object().World().Position);
    });
    ShowFriends();
    CampaignStoryButtons->SetActive(selectedStage_ == storyStage);
    for (const auto& each : CampaignStoryButtons->GetAllBelow<StoryCutsceneReplayButton>(Inactive::Included))
        each->Initialize(TheCampaign());
    CampaignName->Text = ui::Loc::GetTranslation(
        "OpponentSelectionScreen", configuration::GameConfigProvider().GetCampaignName(selectedStage_));
    ShowStageButtons();
    ShowChest();
    UpdateAttackButton();
}

void CampaignScreen::ShowFriends() {
    const CampaignMap& map = *MapScanner::Instance()->MissionsMap->Get<CampaignMap>();
    std::vector<std::pair<std::vector<std::string>, glm::vec3>> faces;
    std::size_t place = 0;
    for (const MissionPin& pin : GetCampaignPins(TheCampaign(), selectedStage_)) {
        const glm::vec3 where = map.Markers.at(place++)->Object().World().Position;
        auto there = GetFacesAt(model::ThePlayer(), pin.Mission.Id);
        if (!there.empty()) faces.emplace_back(std::move(there), where);
    }
    FillRows<FriendOnMapView>(*Friends, Friend, faces, [](FriendOnMapView& view, const auto& each) {
        view.Show(each.first, each.second);
    });
}

void CampaignScreen::ShowStageButtons() {
    const model::Campaign& campaign = TheCampaign();
    for (int i = 0; i < int(Stages.size()); ++i)
        Stages[std::size_t(i)]->Show(i, GetStageState(campaign, i), i == selectedStage_,
                                     "Campaign1_Difficulty{0}");
    const auto colors = ui::GameColors::CampaignStage();
    for (int i = 0; i < int(Connectors.size()); ++i)
        Connectors[std::size_t(i)]->Color =
            GetStageState(campaign, i) == CampaignMissionState::Done ? colors.Completed : colors.Locked;
}

void CampaignScreen::ShowChest() {
    const CampaignStageRewardState state = GetStageRewardState(TheCampaign(), selectedStage_);
    ChestButton->Object().SetActive(state != CampaignStageRewardState::Collected);
    Chest->Image =
        ui::Chest::Of(configuration::GameConfigProvider().GetCampaignStageReward(selectedStage_)).Picture;
    const bool isReady = state == CampaignStageRewardState::ReadyForCollecting;
    ChestGlow->SetActive(isReady);
    ChestCounter->Show(isReady ? 1 : 0);
    if (isReady) ChestAnimation->Play();
    else ChestAnimation->Stop();
}

/// The missions are hidden while the map is scanned after a change of the stage.
void CampaignScreen::SetMissionsVisible(bool areVisible) {
    Missions->SetActive(areVisible);
    Friends->SetActive(areVisible);
    UpdateAttackButton();
}

void CampaignScreen::UpdateAttackButton() {
    AttackButton->Object().SetActive(GetStageState(TheCampaign(), selectedStage_) !=
                                     CampaignMissionState::Done);
    AttackButton->IsInteractable = Missions->IsActiveSelf();
    AttackButton->Object().Get<Sprite>()->IsGrey = !CanAttackIn(TheCampaign(), selectedStage_);
}

/// Opens the briefing of the current mission. When the button is grey, explains why there is nothing to attack.
void CampaignScreen::Attack() {
    const model::Campaign& campaign = TheCampaign();
    if (CanAttackIn(campaign, selectedStage_))
        return ui::ShowBriefing({BattleType::CampaignMission, campaign.CurrentMissionId()});
    ui::ShowHint(GetHintWhileLocked(campaign));
}

void CampaignScreen::TakeChest() {
    if (GetStageRewardState(TheCampaign(), selectedStage_) != CampaignStageRewardState::ReadyForCollecting)
        return ui::ShowHint("CampaignDifficultyRewardLocked");
    TheCampaign().CollectStageReward();
    ui::BlockInputUntilAnswer();
}

}  // namespace kestrova::missions

namespace kestrova::ui {

void ShowCampaign() { MenuScreensController::ShowScreen<missions::CampaignScreen>(); }

}  // namespace kestrova::ui
