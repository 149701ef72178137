#include "tutorial/tutorial_location.h"

#include "battle/battle_location.h"
#include "battle/field/battle_visualizer.h"
#include "foundation/logger.h"
#include "foundation/text_utils.h"
#include "missions/map/opponent_selection_screen.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/scene_loading_controller.h"
#include "shop/screens/popup_shop.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "soldier_ui/training/popup_training.h"
#include "tutorial/shown_objects.h"
#include "ui/overlays/progress_hud.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::tutorial {

namespace {

using scene::MilitaryBaseCameraAnchorId;
using scene::SceneObjectTagName;
using soldier_ui::SkillsTab;
using soldier_ui::StatsTab;
using ui::PopupManager;

enum class Popups : std::uint8_t { Forbidden, Allowed };

template <SceneName scene>
bool IsScene() {
    const auto loading = scene::SceneLoadingController::Instance();
    return loading && loading->LoadedScene() == scene;
}
bool IsBase() { return IsScene<SceneName::MilitaryBase>(); }

Handle<ui::Popup> TopPopup() {
    return PopupManager::Instance() ? PopupManager::TopVisiblePopup() : Handle<ui::Popup>();
}
template <class T>
bool IsPopup(Popups others = Popups::Allowed) {
    return PopupManager::Instance() && PopupManager::IsPopupActive<T>() &&
           (others == Popups::Allowed || dynamic_cast<T*>(TopPopup().Get()));
}

bool IsShopUpgrades(Popups others) {
    return IsBase() && IsPopup<shop::PopupShop>(others) &&
           PopupManager::GetPopup<shop::PopupShop>()->Section() == ui::ShopProductType::Upgrade;
}

/// Checks the class name of the current screen. With Popups::Forbidden, false while a popup is open.
bool IsScreen(std::string_view name, Popups popups = Popups::Forbidden) {
    if (popups == Popups::Forbidden && TopPopup()) return false;
    const Handle<ui::MenuScreen> current = ui::MenuScreensController::CurrentScreen();
    if (!current) return false;
    const ui::MenuScreen& screen = *current;
    return ClassName(typeid(screen)) == name;
}
bool IsBaseScreen(std::string_view name) { return IsBase() && IsScreen(name); }

Handle<scene::MilitaryBaseCameraManager> Cameras() {
    return IsBase() ? scene::MilitaryBaseCameraManager::Instance() : nullptr;
}
bool IsAtAnchor(MilitaryBaseCameraAnchorId id) {
    const auto cameras = Cameras();
    return cameras && cameras->IsAt(id) && !cameras->IsCameraInTransition();
}
bool IsInRoom(RoomName room) {
    const auto cameras = Cameras();
    return cameras && cameras->IsAt(scene::ToAnchorId(room));
}

template <class Tab>
bool IsTab(SceneObjectTagName tabs, Tab tab) {
    const auto view = FindTagged<soldier_ui::TabsView>(tabs);
    return view && view->CurrentTab() == int(tab);
}
bool IsSoldierScreen() { return IsBaseScreen("SoldierParametersScreen"); }
bool IsSoldierScreenTab(StatsTab tab) {
    return IsSoldierScreen() && IsTab(SceneObjectTagName::StatsTabsView, tab);
}

battle::Battle* CurrentBattle() {
    const auto* const location = GameContext::Find<battle::BattleLocation>();
    return location ? &location->CurrentBattle() : nullptr;
}
bool IsPreparing() {
    const battle::Battle* const battle = CurrentBattle();
    return battle && battle->Preparation() && IsScreen("BattleSetupScreen", Popups::Allowed);
}
/// True after a battle that the player has just won, not after its replay.
bool IsVictory() {
    const battle::Battle* const battle = CurrentBattle();
    return battle && battle->Result.PlayerBattleResult == BattleResult::Win &&
           !battle->Settings().IsReplay() && IsScreen("BattleEndScreen", Popups::Allowed);
}
bool AreSoldiersArranged() {
    const auto visualizer = battle::BattleVisualizer::Instance();
    return CurrentBattle() && visualizer && visualizer->IsSoldiersArrangementInProgress();
}

/// True on the map once its scan is completed, so that it shows the missions.
bool IsMap() {
    return IsBaseScreen("OpponentSelectionScreen") &&
           ui::MenuScreensController::GetScreen<missions::OpponentSelectionScreen>().IsRescanCompleted();
}
bool IsBriefing() {
    return IsBaseScreen("MissionBriefingScreen") || IsBaseScreen("LadderMissionBriefingScreen") ||
           IsBaseScreen("PvpBriefingScreen") || IsBaseScreen("RevengeArmyPreviewScreen") ||
           IsBaseScreen("DailyBossBriefingScreen");
}

struct Location {
    std::string_view Name;
    bool (*Holds)();
};
constexpr Location locations[] = {
    {"Registration", IsScene<SceneName::Start>},
    {"MilitaryBase", IsBase},

    {"HQRoom",
     [] { return IsBaseScreen("RoomScreen") && IsAtAnchor(MilitaryBaseCameraAnchorId::CommandCenter); }},
    {"HQOverview", [] { return IsAtAnchor(MilitaryBaseCameraAnchorId::HeadquartersOverview); }},
    {"HospitalRoom", [] { return IsBaseScreen("RoomScreen") && IsInRoom(RoomName::Hospital); }},
    {"WarehouseRoom", [] { return IsBaseScreen("RoomScreen") && IsInRoom(RoomName::Warehouse); }},
    {"Gym", [] { return IsInRoom(RoomName::Gym); }},
    {"GYMOverview", [] { return IsBaseScreen("RoomScreen") && IsInRoom(RoomName::Gym); }},
    {"GymSoldierInfo", [] { return IsInRoom(RoomName::Gym) && IsSoldierScreenTab(StatsTab::Stats); }},
    {"RecruitmentField", [] { return IsBaseScreen("RecruitmentFieldScreen"); }},

    {"SoldierInfo",
     [] { return IsSoldierScreen() && IsTab(SceneObjectTagName::SkillsTabsView, SkillsTab::Inventory); }},
    {"SoldierInfoArsenal", [] { return IsSoldierScreenTab(StatsTab::Arsenal); }},
    {"SoldierInfoParameters", [] { return IsSoldierScreenTab(StatsTab::Stats); }},
    {"SkillInfo",
     [] {
         return IsBase() && IsPopup<soldier_ui::PopupSkillInfo>() &&
                IsScreen("SoldierParametersScreen", Popups::Allowed);
     }},
    {"TrainingPopup", [] { return IsBase() && IsPopup<soldier_ui::PopupTraining>(); }},

    {"ShopUpgrades", [] { return IsShopUpgrades(Popups::Allowed); }},
    {"ShopUpgradesNoPopups", [] { return IsShopUpgrades(Popups::Forbidden); }},

    {"Battle", [] { return CurrentBattle() != nullptr; }},
    {"MultiwaveBattle", [] { return CurrentBattle() && IsScene<SceneName::MultiwaveDesert>(); }},
    {"BattlePreparation", IsPreparing},
    {"TutorialBattlePreparation", [] { return IsScreen("BattleSetupScreen"); }},
    {"BattleSoldiersArrangement", AreSoldiersArranged},
    {"MainBattleMenu", [] { return IsScreen("BattleVisualizationScreen", Popups::Allowed); }},
    {"EndBattle", [] { return IsScreen("BattleEndScreen", Popups::Allowed); }},
    {"Victory", IsVictory},

    {"Map", IsMap},
    {"MapMainOverview",
     [] { return IsMap() && FindTagged<missions::MissionButton>(SceneObjectTagName::CampaignButton); }},
    {"CampaignMap", [] { return IsBaseScreen("CampaignScreen"); }},
    {"AnyBriefing", IsBriefing},

    {"CutsceneOpening", IsScene<SceneName::CutsceneOpening>},
    {"CutScene2", IsScene<SceneName::Cutscene2>},
    {"CutsceneFinal", IsScene<SceneName::CutsceneFinal>},
    {"CutsceneHypnosysPt1", IsScene<SceneName::CutsceneHypnosysPt1>},
    {"CutsceneHypnosysPt2", IsScene<SceneName::CutsceneHypnosysPt2>},
    {"CutsceneSpyResque", IsScene<SceneName::CutsceneSpyResque>},
    {"CutsceneCommandoReturn", IsScene<SceneName::CutsceneCommandoReturn>},
    {"CutsceneRavoltReveal", IsScene<SceneName::CutsceneRavoltReveal>},
};

}  // namespace

bool IsAt(std::string_view location) {
    const auto* const found = std::ranges::find(locations, location, &Location::Name);
    if (found == std::end(locations)) {
        Logger::LogWarning(Format("There is no tutorial location {0} in locations' dictionary.", location));
        return true;
    }
    const auto overlay = ui::ProgressHUD::Instance();
    return !(overlay && overlay->IsInputBlocked()) && found->Holds();
}

std::vector<std::string_view> AllLocations() {
    std::vector<std::string_view> names;
    for (const Location& each : locations) names.push_back(each.Name);
    return names;
}

}  // namespace kestrova::tutorial
