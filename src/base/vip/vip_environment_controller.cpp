#include "base/vip/vip_environment_controller.h"

#include "base/room_screen.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "engine/templates/register_component.h"
#include "model/game_context.h"
#include "model/player/authorized_player_prefs.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "scene/cameras/cameras_fade_controller.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "ui/popups/open_popups.h"
#include "ui/show/attention.h"
#include "ui/top_panel/top_panel_presenter.h"

namespace kestrova::base {

using scene::MilitaryBaseCameraAnchorId, scene::MilitaryBaseCameraManager;

REGISTER_COMPONENT(VipEnvironmentController)
REGISTER_COMPONENT(VipSubscriptionSoldierSlotLock)

/// Whether a soldier still needs this VIP trainer. A training that began before the end of the subscription may finish.
static bool IsTrainerInUse(const model::Player& player, int trainer) {
    return trainer < player.Army.TraineesCount() - player.MilitaryBase.GetCapacity(RoomName::Gym);
}

bool VipSubscriptionSoldierSlotLock::IsLocked() const {
    const auto* const player = GameContext::Find<model::Player>();
    return player && !player->VipSubscription().IsActive() && !IsTrainerInUse(*player, Trainer);
}

bool VipEnvironmentController::IsVip() const { return player_->VipSubscription().IsActive(); }

/// The preference that says whether the player last saw the base with VIP decorations. If it's missing on this device,
/// they aren't presented to him.
static std::string SeenKey() { return model::AuthorizedPlayerPrefs::Key("IsVipEnvironmentSeen"); }

void VipEnvironmentController::SaveSeenState() const {
    Platform::Get().Preferences->SetBool(SeenKey(), isOn_);
}

void VipEnvironmentController::FirstFrame() {
    player_ = GameContext::Find<model::Player>();
    if (!player_) return;
    const platform::Preferences& preferences = *Platform::Get().Preferences;
    isOn_ = IsVip() && (!preferences.HasKey(SeenKey()) || preferences.GetBool(SeenKey()));
    SaveSeenState();
    mustPresentLater_ = isOn_ != IsVip();
    ShowEverything();
    // A trainer is hidden together with its soldier, who keeps his slot for a moment after a training has ended.
    Listen(PlayerSoldierSlotsController::Instance()->SlotsUpdated, [this] {
        if (!isOn_) ShowTrainers();
    });
}

/// Whether the player is busy with chests at the workbench or with missions on the map. While the camera moves, its
/// target counts.
static bool IsAtWorkbenchOrMap() {
    using enum MilitaryBaseCameraAnchorId;
    const MilitaryBaseCameraManager& cameras = *MilitaryBaseCameraManager::Instance();
    const auto target = cameras.CameraRig->Target();
    const auto to = target ? target : cameras.CurrentAnchor();
    return to->Id == Workbench || to->Id == Map;
}

static bool IsPlayerIdleInBase() {
    return IsPlayerInBase() && !ui::IsAnyPopupOpen() && !ui::IsPlayerBusy() && !ui::IsTutorialMessageShown();
}

/// Shows or hides the decorations when the VIP subscription begins or ends. Their presentation waits until the player
/// has left the workbench and the map. If the subscription began before the base was loaded, the presentation also waits
/// until the player is idle in the base.
void VipEnvironmentController::Frame() {
    if (!player_) return;
    if (isOn_ == IsVip()) {
        mustPresentLater_ = false;
        return;
    }
    if (!isOn_ && (mustPresentLater_ ? !IsPlayerIdleInBase() : IsAtWorkbenchOrMap())) return;
    isOn_ = !isOn_;
    StartRoutine(isOn_ ? Present() : HideDuringFade());
}

void VipEnvironmentController::ShowEverything() const {
    for (const auto& each : {Flags, Luxury}) each->Object().SetActive(isOn_);
    ShowTrainers();
}

void VipEnvironmentController::ShowTrainers() const {
    for (int i = 0; i < int(Trainers.size()); ++i)
        Trainers[std::size_t(i)]->Object().SetActive(isOn_ || IsTrainerInUse(*player_, i));
}

/// Flies the camera to the flags, then above the rooms with the other decorations, then back.
Routine VipEnvironmentController::Present() {
    using enum MilitaryBaseCameraAnchorId;
    constexpr double look = 1.1, betweenTrainers = 0.35;  // seconds
    const Handle<MilitaryBaseCameraManager> cameras = MilitaryBaseCameraManager::Instance();
    co_await cameras->ClearStage();
    ui::TopPanelPresenter::Hide();
    co_await cameras->ShowPlace(RecruitmentField);
    Flags->Appear();
    co_await Seconds(look);
    co_await cameras->ShowPlace(HeadquartersOverview);
    for (const auto& each : Trainers) {
        each->Appear();
        co_await Seconds(betweenTrainers);
    }
    Luxury->Appear();
    co_await Seconds(look);
    SaveSeenState();  // saved at the end: if the player closes the game earlier, the presentation is repeated
    cameras->TravelTo(player_->Army.Soldiers().empty() ? RecruitmentField : CommandCenter);
}

Routine VipEnvironmentController::HideDuringFade() {
    constexpr float darkening = 0.5f, clearing = 0.9f;  // seconds
    SaveSeenState();
    const Handle<scene::CamerasFadeController> curtain = scene::CamerasFadeController::Instance();
    curtain->FadeTime = darkening;
    curtain->FadeOut();
    co_await Until([curtain] { return !curtain->IsFading(); });
    ShowEverything();
    if (const auto soldiers = PlayerSoldierSlotsController::Instance()) soldiers->UpdateSlots();
    curtain->FadeTime = clearing;
    curtain->FadeIn();
}

}  // namespace kestrova::base
