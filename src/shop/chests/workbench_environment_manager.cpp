#include "shop/chests/workbench_environment_manager.h"

#include "base/room_screen.h"
#include "configuration/feature_configuration.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"
#include "foundation/constants.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/touch/tap_interactive_object.h"
#include "shop/chests/workbench_screen.h"
#include "shop/promotions/chest_advertisement.h"
#include "shop/shop.h"
#include "ui/popups/open_popups.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/places.h"
#include "ui/show/progress.h"

namespace kestrova::shop {

REGISTER_COMPONENT(WorkbenchEnvironmentManager)

using base::RoomScreen;
using ui::MenuScreensController;

static std::string Preference() {
    return model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::IS_WORKBENCH_UNLOCKED);
}

bool WorkbenchEnvironmentManager::IsWorkbenchAvailable() {
    const auto* const player = GameContext::Find<model::Player>();
    const auto* const shop = GameContext::Find<Shop>();
    return (player && player->Inventory.GetItemsCount() > 0) ||
           (shop && !shop->GetShopProducts(ShopProductType::Chest).empty());
}

bool WorkbenchEnvironmentManager::IsWorkbenchUnlocked() {
    return Platform::Get().Preferences->GetBool(Preference());
}

void WorkbenchEnvironmentManager::Created() {
    auto* const player = GameContext::Find<model::Player>();
    if (!player) return Desk->SetActive(false);
    SetupWorkbenchPlace();
    Listen(player->Inventory.Changed, &WorkbenchEnvironmentManager::SetupWorkbenchPlace);
    Listen(Workbench->Object().Get<scene::TapInteractiveObject>()->Tap, [] {
        if (MenuScreensController::IsCurrent<WorkbenchScreen>())
            return MenuScreensController::GetScreen<WorkbenchScreen>().OpenChestOnBench();
        if (base::IsPlayerInBase()) ui::ShowWorkbench();
    });
}

void WorkbenchEnvironmentManager::SetupWorkbenchPlace() {
    const bool isDesk = !IsWorkbenchUnlocked() && !IsWorkbenchAvailable();
    Desk->SetActive(isDesk);
    if (isDesk) {
        Workbench->Hide();
        Platform::Get().Preferences->SetBool(Preference(), false);
    } else if (IsWorkbenchUnlocked()) Workbench->Show();
    else UnlockWorkbench();
}

/// Moves the camera to the new workbench, but only if the player has seen the desk in its place on this device.
/// Otherwise he has played on another device and knows the workbench already.
void WorkbenchEnvironmentManager::UnlockWorkbench() {
    const bool hasSeenDesk = Platform::Get().Preferences->HasKey(Preference());
    Platform::Get().Preferences->SetBool(Preference(), true);
    if (hasSeenDesk && !model::ThePlayer().Army.Soldiers().empty()) StartRoutine(FocusOnWorkbench());
    else Workbench->Show();
}

Routine WorkbenchEnvironmentManager::FocusOnWorkbench() {
    Workbench->Hide();
    // Blocks input and lessons. Otherwise a lesson could start before the camera moves, and its text would cover the
    // workbench.
    ui::Waiting fingers = ui::BlockInputDuringAnimation();
    co_await Seconds(0.2);
    co_await scene::MilitaryBaseCameraManager::Instance()->ShowPlace(
        scene::MilitaryBaseCameraAnchorId::Workbench);
    fingers.reset();
    Workbench->Appear();
    co_await Seconds(1.4);
    // If the player has already opened the workbench, he stays there.
    if (MenuScreensController::IsCurrent<ui::EmptyScreen>()) ui::GoToRoom();
    co_await Until([] { return MenuScreensController::IsCurrent<RoomScreen>(); });
    co_await Seconds(1);
    if (!Ui::Get().IsUnlocked(Object())) co_return;  // a lesson has started: no advertisement
    if (FeatureConfiguration::Instance().IsChristmasAssetsEnabled) ShowXmasPackAdvertisement();
    else ShowSupplyPackAdvertisement();
    co_await NextFrame();  // queued popups open in the next frame
    ui::ShieldUnexpectedPopup();
}

}  // namespace kestrova::shop

namespace kestrova::ui {

bool IsWorkbenchUnlocked() {
    using Place = shop::WorkbenchEnvironmentManager;
    return Place::IsWorkbenchUnlocked() || Place::IsWorkbenchAvailable();
}

}  // namespace kestrova::ui
