#include "startup/examples.h"

#include "engine/templates/templates.h"
#include "foundation/assets.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/overlays/loading_screen.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::startup {

using ui::MenuScreensController;

/// Moves the camera to the place that belongs to a screen, if it has one.
static void GoToPlaceOf(const std::string& screen) {
    using enum scene::MilitaryBaseCameraAnchorId;
    static const std::map<std::string, scene::MilitaryBaseCameraAnchorId> places{
        {"opponent_selection_screen", Map},
        {"campaign_screen", Map},
        {"recruitment_field_screen", RecruitmentField},
        {"soldier_recruitment_screen", RecruitmentField},
        {"workbench_screen", Workbench}};
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    const auto place = places.find(screen);
    if (cameras && place != places.end()) cameras->SetAnchor(cameras->GetAnchor(place->second));
}

Handle<SceneObject> ShowExample(const std::string& name) {
    MenuScreensController::HideCurrentScreen();
    GoToPlaceOf(name);
    const Handle<SceneObject> example = Template{name}.Create(MenuScreensController::Instance()->Object());
    if (!example) return {};
    if (const Handle<ui::Popup> popup = example->Get<ui::Popup>()) popup->ShowExample();
    if (const Handle<ui::MenuScreen> screen = example->Get<ui::MenuScreen>()) screen->ShowExample();
    return example;
}

/// Finds the scene's own screen that this template describes. Null if the template isn't a screen, or the scene doesn't
/// have it.
static Handle<ui::MenuScreen> FindInScene(const std::string& name) {
    const auto& parts = Templates::Get().Find(name).Components;
    for (SceneObject* child : MenuScreensController::Instance()->Object().Children()) {
        const Handle<ui::MenuScreen> screen = child->Get<ui::MenuScreen>();
        if (!screen) continue;
        const ui::MenuScreen& found = *screen;
        const ComponentType* const type = ComponentType::Find(ClassName(typeid(found)));
        if (std::ranges::count(parts, type, &ComponentTemplate::Type) > 0) return screen;
    }
    return {};
}

void OpenExample(const std::string& name) {
    const Handle<ui::MenuScreen> screen = FindInScene(name);
    if (!screen) {
        ShowExample(name);
        return;
    }
    MenuScreensController::HideCurrentScreen();
    GoToPlaceOf(name);
    screen->ShowExample();
    if (screen->IsActive())
        MenuScreensController::ShowScreen(*screen);  // a screen that waits for a network opens itself later
}

bool IsOfBattle(const std::string& name) {
    return std::ranges::any_of(Assets::FilesBelow("ui/battle", ".json"),
                               [&](const auto& file) { return file.stem() == name; });
}

void BeginExampleBattle() {
    MenuScreensController::HideCurrentScreen();
    model::Farm& farm = model::ThePlayer().Farm;
    farm.SelectMission({BattleType::FarmMission, farm.GetMissions().front()->Id});
    farm.InitiateBattle();
}

bool IsReadyForInput() {
    const Handle<ui::CommonPopupManager> notices = ui::CommonPopupManager::Instance();
    if (notices && (notices->IsActiveAtLeastOne() || notices->GDPR->IsActive())) return true;
    const Handle<ui::LoadingScreen> loading = ui::LoadingScreen::Instance();
    return !(loading && loading->IsVisible()) && MenuScreensController::CurrentScreen();
}

}  // namespace kestrova::startup
