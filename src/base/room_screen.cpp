#include "base/room_screen.h"

#include "base/recruitment/recruitment_field_screen.h"
#include "engine/templates/register_component.h"
#include "model/features/feature_state_receiver.h"
#include "model/game.h"
#include "model/game_context.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/places.h"
#include "ui/show/play_time.h"
#include "ui/show/shop.h"
#include "ui/show/soldiers.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::base {

REGISTER_COMPONENT(RoomScreen)

void RoomScreen::Created() {
    MenuScreen::Created();
    Listen(HomeButton->Click, &RoomScreen::Back);
    Listen(RecruitButton->Click, &VisitRecruitmentField);
    Listen(ArmyButton->Click, &ui::ShowTroopersList);
    Listen(BattleButton->Click, &ui::GoToMap);
    Listen(ShopButton->Click, [] { ui::ShowShop(); });
    Listen(ChestsButton->Click, [] { ui::ShowWorkbench(); });
    Listen(PlayTimeButton->Click, &ui::ShowIngameTimeRewardsPopup);
}

void RoomScreen::Show() {
    MenuScreen::Show();
    const bool isPlaying = GameContext::Find<model::Player>() && GameContext::Find<model::IGame>();
    PlayTimeButton->Object().SetActive(isPlaying &&
                                       model::FeatureStateReceiver().GetIngameTimeRewardsState() ==
                                           model::FeatureState::Available);
}

void RoomScreen::Back() {
    const auto cameras = scene::MilitaryBaseCameraManager::Instance();
    if (!cameras || cameras->IsCameraInTransition()) return;
    ui::MenuScreensController::HideCurrentScreen();
    ui::TopPanelPresenter::Hide();
    cameras->NavigateTo(scene::MilitaryBaseCameraAnchorId::HeadquartersOverview);
}

}  // namespace kestrova::base
