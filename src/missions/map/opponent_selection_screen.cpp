#include "missions/map/opponent_selection_screen.h"

#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "foundation/logger.h"
#include "missions/campaign/popup_campaign_won.h"
#include "missions/log_in_when_due.h"
#include "missions/map/open_mission.h"
#include "missions/new_missions_storage.h"
#include "model/features/next_step.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/missions.h"
#include "ui/show/places.h"

namespace kestrova::missions {

REGISTER_COMPONENT(OpponentSelectionScreen)

using model::ThePlayer;

static Template TemplateOf(MissionType type) {
    switch (type) {
        case MissionType::Pvp: return {"pvp_button"};
        case MissionType::Campaign: return {"campaign_button"};
        case MissionType::Farm: return {"farm_button"};
        case MissionType::Boss: return {"boss_button"};
        case MissionType::Ladder: return {"ladder_button"};
        case MissionType::VipCampaign: return {"vip_campaign_button"};
        case MissionType::DailyBoss: return {"daily_boss_button"};
        default: throw ArgumentError(Format("There is no mission button for mission type {0}", type));
    }
}

/// Names of the places where missions were shown, by mission id. Kept until the program ends, so that a mission stays
/// at its place.
static Dictionary<std::string, std::string> knownPlaces;

using Places = std::vector<Handle<MissionButtonPlaceholder>>;

/// The place where the mission was shown before, or else the first free one for its kind. free.end() if there is none.
static Places::iterator ChoosePlace(Places& free, const MissionButtonSettings& button) {
    const auto fits = [&](const auto& place) { return place->CanPlaceMission(button.Type); };
    const std::string* const known = knownPlaces.Find(button.Mission.Id);
    const auto before = std::ranges::find_if(
        free, [&](const auto& place) { return known && place->Object().Name == *known && fits(place); });
    return before != free.end() ? before : std::ranges::find_if(free, fits);
}

void OpponentSelectionScreen::Created() {
    MenuScreen::Created();
    Listen(BackButton->Click, &OpponentSelectionScreen::Back);
    Listen(AttackButton->Click, [] { ui::ShowHint("Hint13"); });
    if (!GameContext::Find<model::Player>()) return;  // a developer has opened this scene without a game
    Listen(scene::MilitaryBaseCameraManager::Instance()->NavigationStarted,
           [this](const scene::CameraAnchor& target) {
               isRescanNecessary_ |= target.Id == scene::MilitaryBaseCameraAnchorId::Map;
           });
    // Connected for the screen's whole lifetime: a login can also lead the player back here from the briefing of a
    // mission that has disappeared. If the server still refuses to send opponents, the map shows all other missions.
    login_ = again_.AtLogin(
        [this] {
            if (IsActive()) return RequestOpponents();
            isRescanNecessary_ = true;
            again_.MarkAnswered();
        },
        [this] { Opponents_Answered(); });
}

void OpponentSelectionScreen::Show() {
    MenuScreen::Show();
    MapScanner::Instance()->SwitchMap(BattleTableMapType::WorldMap);
    ListenToModels();
    if (std::exchange(isRescanNecessary_, false)) RequestOpponents();
    else ShowBattles(visibleMissions_);
    model::HealFightersForFree();  // after the request for opponents, which the map waits for
    news_ = StartRoutine(LogInForNextLeagues());
    CelebrateWonCampaign();
}

void OpponentSelectionScreen::Hide() {
    news_.Stop();
    MapScanner::Instance()->CancelScan();
    isOpponentsRequestHandled_ = true;
    HideMapButtons();
    MenuScreen::Hide();
}

void OpponentSelectionScreen::Back() {
    if (visibleMissions_ != MissionType::All) return ShowBattles(MissionType::All);
    ui::GoToRoom();
}

void OpponentSelectionScreen::ListenToModels() {
    model::Player& player = ThePlayer();
    whileShown_ = player.Arena.OpponentsReceivedSuccessfully.Connect([this] { Opponents_Answered(); });
    whileShown_ += player.Arena.OpponentNotFoundError.Connect([this] { Opponents_Answered(); });
    whileShown_ += player.Farm.Updated.Connect([this] { Missions_Arrived(); });
    whileShown_ += player.DailyBossProgress.Updated.Connect([this] { UpdateMap(); });
    whileShown_ += player.Bosses.BossMissionsChanged.Connect([this] { RefreshBattles(); });
    whileShown_ += player.Ladder.LadderMissionsChanged.Connect([this] { RefreshBattles(); });
    whileShown_ += player.VipCampaignChain.StageRewardCollected.Connect([this] { RefreshBattles(); });
    whileShown_ += MapScanner::Instance()->ScanFinished.Connect([this] { Scan_Finished(); });
}

Routine OpponentSelectionScreen::LogInForNextLeagues() {
    for (;;) co_await LogInWhenDue([] { return ThePlayer().Ladder.AreNextLeaguesDue(); });
}

void OpponentSelectionScreen::RequestOpponents() {
    isOpponentsRequestHandled_ = false;
    ThePlayer().Arena.GetBattleOpponents();
    UpdateMap();
}

void OpponentSelectionScreen::Opponents_Answered() {
    again_.MarkAnswered();
    if (std::exchange(isOpponentsRequestHandled_, true)) Missions_Arrived();
}

/// Called when new missions have arrived. If the map showed a countdown to them, they appear with a scan.
void OpponentSelectionScreen::Missions_Arrived() {
    if (isAwaiting_) UpdateMap();
    else RefreshBattles();
}

void OpponentSelectionScreen::UpdateMap() {
    HideMapButtons();
    if (IsRescanCompleted()) MapScanner::Instance()->StartScan();
}

void OpponentSelectionScreen::Scan_Finished() {
    if (isOpponentsRequestHandled_) ShowBattles(MissionType::All);
    else MapScanner::Instance()->StartScan();
}

void OpponentSelectionScreen::RefreshBattles() {
    if (IsRescanCompleted()) ShowBattles(visibleMissions_);
}

void OpponentSelectionScreen::ShowBattles(MissionType visibleMissions) {
    visibleMissions_ = visibleMissions;
    isAwaiting_ = false;
    HideMapButtons();
    std::vector<MissionButtonSettings> buttons =
        GetMapButtons(ThePlayer(), visibleMissions, UtcNow().ToLocal());
    // Missions with a known place choose first, so that a new mission can't take their places.
    std::ranges::stable_partition(
        buttons, [](const MissionButtonSettings& each) { return knownPlaces.Contains(each.Mission.Id); });
    Places free = MapScanner::Instance()->Places;
    for (const MissionButtonSettings& each : buttons) {
        const auto place = ChoosePlace(free, each);
        if (place == free.end()) {
            Logger::LogError(
                Format("Missing opponent selection placeholders for mission type {0}.", each.Type),
                DebugGroup::UI);
            Logger::LogWarning(Format("Couldn't get mission button for mission type {0}.", each.Type));
            continue;
        }
        isAwaiting_ |= each.State == MapButtonState::Awaited &&
                       (each.Type == MissionType::Pvp || each.Type == MissionType::Farm);
        if (each.Type == MissionType::Pvp)
            ThePlayer().Arena.SetOpponentCity(each.Mission.Id, (*place)->Location);
        MissionButton& button = TakeButton(each.Type);
        button.Object().Get<WorldMark>()->Place = (*place)->Object().World().Position;
        button.Show(each);
        if (visibleMissions == MissionType::All && !each.Mission.Id.empty())
            knownPlaces[each.Mission.Id] = (*place)->Object().Name;
        free.erase(place);
    }
    SetAsViewedAvailableMissions(ThePlayer());
}

/// Returns an unused button of this kind, or creates a new one.
MissionButton& OpponentSelectionScreen::TakeButton(MissionType type) {
    for (SceneObject* child : Buttons->Children())
        if (const auto button = child->Get<MissionButton>(); button->Type == type && !child->IsActiveSelf()) {
            child->SetActive(true);
            return *button;
        }
    const auto made = TemplateOf(type).Create<MissionButton>(*Buttons);
    Listen(made->Tapped, &OpenMission);
    return *made;
}

void OpponentSelectionScreen::HideMapButtons() {
    for (SceneObject* child : Buttons->Children()) child->SetActive(false);
}

}  // namespace kestrova::missions

namespace kestrova::ui {

void ShowOpponentSelection() { MenuScreensController::ShowScreen<missions::OpponentSelectionScreen>(); }

}  // namespace kestrova::ui
