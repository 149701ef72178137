#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "shop/shop.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/wait_kinds.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/places.h"

namespace kestrova::tutorial {

using enum configuration::TutorialWaitUserActionName;

static void WaitTap(WaitUserAction& wait) {
    wait.OnTap([&wait] { wait.Complete(); });
}

static void WaitButtonClick(WaitUserAction& wait) {
    const Handle<SceneObject> object = wait.FindTaggedOrInterrupt(TutorialParameterName::ButtonTag);
    if (!object) return;
    const Handle<Button> button = object->GetBelow<Button>(Inactive::Included);
    if (!button)
        return wait.FailWithoutButton(
            scene::SceneObjectTagName(wait.Integer(TutorialParameterName::ButtonTag)));
    // Completes only if the hand was pointing at the button. Asks the hand, not the button: the click may have closed
    // the button's popup already.
    wait.On(button->Click, [&wait, button] {
        if (TutorialScreen::Instance()->Hand->PointsAt(button->Object())) wait.Complete();
    });
    wait.Lock({button->Object()});
    wait.PointAt(button->Object());
}

static void WaitClosePopup(WaitUserAction& wait) {
    const Handle<ui::Popup> popup = ui::PopupManager::TopVisiblePopup();
    if (!popup || !popup->CloseButton) return wait.Interrupt();
    wait.CompleteOn(popup->Closed);
    wait.Lock({popup->CloseButton->Object()});
    wait.PointAt(popup->CloseButton->Object());
}

static void WaitSomeTime(WaitUserAction& wait) {
    const double end = GameClock().Now + wait.Integer(TutorialParameterName::Time);
    wait.CompleteWhen([end] { return GameClock().Now >= end; });
}

static void WaitLocation(WaitUserAction& wait) {
    wait.CompleteWhen([name = wait.Settings.GetStringParameter(TutorialParameterName::LocationName)] {
        return IsAt(name);
    });
}

/// Moves the camera to the map, unless it is already moving, and ends one second after its arrival.
static Routine TravelToMap() {
    const auto here = scene::MilitaryBaseCameraManager::Instance();
    if (here && !here->IsCameraInTransition() && !here->IsAt(scene::MilitaryBaseCameraAnchorId::Map))
        ui::GoToMap();
    co_await Until([] {
        const auto cameras = scene::MilitaryBaseCameraManager::Instance();
        return cameras && cameras->IsAt(scene::MilitaryBaseCameraAnchorId::Map) &&
               !cameras->IsCameraInTransition();
    });
    co_await Seconds(1);
}
static void WaitMapLocation(WaitUserAction& wait) { wait.CompleteAfter(TravelToMap()); }

static void WaitPlayerStats(WaitUserAction& wait) {
    wait.CompleteWhen([count = wait.Integer(TutorialParameterName::SoldiersNotLessThan)] {
        return int(model::ThePlayer().Army.Soldiers().size()) >= count;
    });
}

/// Completes when the player starts to buy any product, or at once if a room is already upgraded. Doesn't wait for the
/// server's answer.
static void WaitBaseUpgradeAcquired(WaitUserAction& wait) {
    wait.CompleteWhen([] {
        return std::ranges::any_of(model::ThePlayer().MilitaryBase.Rooms(), &model::Room::IsUpgraded);
    });
    wait.CompleteOn(shop::TheShop().ProductAcquiringStarted);
}

const WaitKinds& GeneralWaits() {
    static const WaitKinds kinds{{TapScreen, "WaitTap", WaitTap},
                                 {ClickButton, "WaitButtonClick", WaitButtonClick},
                                 {ClosePopup, "WaitClosePopup", WaitClosePopup},
                                 {WaitTime, "WaitTime", WaitSomeTime},
                                 {VisitLocation, "WaitLocation", WaitLocation},
                                 {OpenMap, "WaitMapLocation", WaitMapLocation},
                                 {OpenPlayerStats, "WaitPlayerStats", WaitPlayerStats},
                                 {AcquireBaseUpgrade, "WaitBaseUpgradeAcquired", WaitBaseUpgradeAcquired}};
    return kinds;
}

}  // namespace kestrova::tutorial
