#include "startup/examples.h"

#include "engine/templates/templates.h"
#include "foundation/assets.h"
#include "model/player/player.h"
#include "ui/overlays/loading_screen.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::startup {

using ui::MenuScreensController;

Handle<SceneObject> ShowExample(const std::string& name) {
    MenuScreensController::HideCurrentScreen();
    const Handle<SceneObject> example = Template{name}.Create(MenuScreensController::Instance()->Object());
    if (!example) return {};
    if (const Handle<ui::Popup> popup = example->Get<ui::Popup>()) popup->ShowExample();
    if (const Handle<ui::MenuScreen> screen = example->Get<ui::MenuScreen>()) screen->ShowExample();
    return example;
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

bool IsPlayerAsked() {
    const Handle<ui::CommonPopupManager> notices = ui::CommonPopupManager::Instance();
    if (notices && (notices->IsActiveAtLeastOne() || notices->GDPR->IsActive())) return true;
    const Handle<ui::LoadingScreen> loading = ui::LoadingScreen::Instance();
    return !(loading && loading->IsVisible()) && MenuScreensController::CurrentScreen();
}

}  // namespace kestrova::startup
