#include "battle/screens/battle_presenter.h"

#include "battle/battle_analytics.h"
#include "battle/battle_location.h"
#include "battle/camera/battle_camera_manager.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "battle/story_after_battle.h"
#include "battle/taunt/taunt_screen.h"
#include "configuration/app_configuration.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "model/player/player.h"
#include "platform/platform.h"
#include "scene/scene_loading_controller.h"
#include "ui/popups/common_popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/videos.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattlePresenter)

using Screens = ui::MenuScreensController;

void BattlePresenter::FirstFrame() {
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    battle_ = visualizer.CurrentBattle();
    music_ = StartRoutine(PlayMusic());
    Listen(visualizer.SoldiersArranged, &BattlePresenter::SoldiersArranged);
    Listen(visualizer.BattleFinished, &BattlePresenter::WaveShown);
    if (BattleSquadPreparation* const preparation = battle_->Preparation()) ListenToPreparation(*preparation);
    // After a new login, the player needn't watch the rest of a battle that has been decided.
    if (auto* const player = GameContext::Find<model::Player>())
        Listen(player->Authorization.LoginSucceeded, [this] {
            if (battle_->IsLastOrSingleBattle()) SkipBattle();
        });
    auto& screen = Screens::GetScreen<BattleVisualizationScreen>();
    screen.ApplyPreferences();
    Listen(screen.Skipped, &BattlePresenter::SkipBattle);
}

void BattlePresenter::ListenToPreparation(BattleSquadPreparation& preparation) {
    Listen(battle_->SimulationInfoReceived, [this] {
        if (isArranged_) WatchWave();  // otherwise SoldiersArranged starts the playback
    });
    Listen(preparation.PreparationTimeElapsed, [] {
        if (!Screens::IsCurrent<BattleSetupScreen>()) Screens::ShowScreen<BattleSetupScreen>();
        Screens::GetScreen<BattleSetupScreen>().Fight();
    });
    // Also if the preparation has ended before the server's answer: the friend's soldier still fights in this wave.
    Listen(battle_->FriendsHelp()->HelpApplied,
           [this] { BattleVisualizer::Instance()->Arrangement->SyncWithSquad(battle_->PlayerSquad()); });
    Listen(preparation.Updated, [this] {
        if (!isArranged_ && !Screens::CurrentScreen()) return;  // the preparation has not begun yet
        BattleVisualizer& visualizer = *BattleVisualizer::Instance();
        visualizer.Arrangement->SyncWithSquad(battle_->PlayerSquad());
        // No screen is open in an automatic battle. The server has refused to start the wave: the player must try it
        // again by hand, because automatic retries might never end.
        const bool isAutomatic = !Screens::CurrentScreen();
        // Another screen is open, e.g. the choice of a friend's soldier.
        if (!isAutomatic && !Screens::IsCurrent<BattleSetupScreen>()) return;
        if (const auto camera = BattleCameraManager::Instance()) camera->TweenCameraToPreparationPhase(1);
        if (isAutomatic) Screens::ShowScreen<BattleSetupScreen>();
        else Screens::GetScreen<BattleSetupScreen>().BeginPreparation();
    });
}

/// Plays the location's intro, if it has one, then its theme.
Routine BattlePresenter::PlayMusic() {
    constexpr double introSeconds = 3;
    using Channels = ui::AudioController::Channels;
    const auto scenes = scene::SceneLoadingController::Instance();
    if (!scenes) co_return;
    const SceneName place = scenes->LoadedScene();
    const ui::AudioKeys::MusicKey theme = ui::AudioKeys::GetMusicKeyByScene(place);
    const ui::AudioKeys::MusicKey intro = ui::AudioKeys::GetBattleIntroByScene(place);
    ui::AudioController::PlayMusic(intro, Channels::Channel2);
    if (intro != ui::AudioKeys::MusicKey::None) co_await RealSeconds(introSeconds);
    ui::AudioController::PlayMusic(theme, Channels::Channel1);
}

/// Plays the music of the base after the fanfare of the result and the sounds of the rewards. The base then continues it.
Routine BattlePresenter::PlayMusicAfterFanfare() {
    constexpr double fanfareSeconds = 4;
    co_await RealSeconds(fanfareSeconds);
    ui::AudioController::PlayMusicClip(ui::AudioKeys::GetIndoorMusic(),
                                       ui::AudioController::Channels::Channel1);
}

void BattlePresenter::SoldiersArranged() {
    isArranged_ = true;
    if (isViewingFinished_) return;  // the battle was skipped before all soldiers stood on their cells
    if (battle_->CurrentSimulationInfo()) {
        if (!battle_->IsRunning) WatchWave();  // the wave has been simulated: it needs no preparation
    } else if (Screens::CurrentScreen()) {
        return;  // a soldier has joined during the preparation, which the player must end himself
    } else if (battle_->IsAutoBattle) {
        BattleVisualizer::Instance()->ContinueBattle();
    } else {
        Screens::ShowScreen<BattleSetupScreen>();
    }
}

void BattlePresenter::WatchWave() {
    Screens::ShowScreen<BattleVisualizationScreen>();
    BattleVisualizer::Instance()->StartBattle();
}

void BattlePresenter::WaveShown() {
    constexpr double bringInNextScreenDelay = 1.5;
    if (battle_->IsLastOrSingleBattle()) {
        if (!isViewingFinished_) LogBattleFinish(*battle_, FinishReason::Normal);
        return ShowEnd(bringInNextScreenDelay);
    }
    Screens::HideCurrentScreen();
    // The player's VIP subscription may have ended.
    Screens::GetScreen<BattleVisualizationScreen>().ApplyPreferences();
    isArranged_ = false;
    BattleVisualizer::Instance()->PrepareNextWave();
}

void BattlePresenter::SkipBattle() {
    BattleVisualizer::Instance()->StopBattle();
    ShowEnd(0);
}

void BattlePresenter::ShowEnd(double delay) {
    if (std::exchange(isViewingFinished_, true)) return;
    if (auto* const location = GameContext::Find<BattleLocation>()) location->BattleFinished.Raise();
    if (const auto camera = BattleCameraManager::Instance())
        camera->SetCameraControllingState(CameraControllingState::AutoFocus);
    Screens::GetScreen<BattleVisualizationScreen>().FadeOut();
    music_.Stop();
    ui::AudioController::StopMusic();
    StartRoutine(ShowEndSteps(delay));
}

/// Whether to ask the player for a rating in the app store: only once, after a victory with a taunt, and only if there
/// is a store link.
static bool AsksForRating(const BattleEnd& end) {
    if (end.Result != BattleResult::Win || !end.HasTaunt) return false;
    if (AppConfiguration::Get().Credentials.StoreLink.empty()) return false;
    const bool wasShown =
        Platform::Get().Preferences->GetBool(Constants::PlayerPrefsKeys::PLAYER_PREFS_RATE_US_POPUP_SHOWN);
    Logger::Log(Format("Was rate me popup shown: {0}", wasShown ? "True" : "False"));
    return !wasShown;
}

BattleEnd BattlePresenter::DescribeEnd() const {
    const BattleSettings& settings = battle_->Settings();
    const auto* const player = GameContext::Find<model::Player>();
    BattleEnd end{
        .Type = settings.BattleType,
        .Result = battle_->Result.PlayerBattleResult,
        .IsReport = settings.IsReport(),
        .IsStory = settings.IsStoryBattle,
        .HasTaunt = settings.Taunt.has_value(),
        .CampaignMissionIndex = player && player->IsLoggedIn() ? player->Campaign.CurrentMissionIndex() : 0};
    if (settings.IsReplay()) return end;
    Random random;
    end.AsksForRating = AsksForRating(end);
    end.HasAdvert = ui::IsAdvertisementForced(end.Result, random);
    return end;
}

/// Shows the steps after the battle one by one and waits for each, then opens the base or the map.
Routine BattlePresenter::ShowEndSteps(double delay) {
    BattleEnd end = DescribeEnd();
    const std::function<void()> cutscene = FindCutscene(*battle_);
    end.HasCutscene = bool(cutscene);
    co_await Seconds(delay);
    EndStep step = StepAfter(EndStep::Fight, end), wish = EndStep::Base;
    while (step != EndStep::Base && step != EndStep::Map) {
        if (step == EndStep::Taunt) {
            Raised<> seen(Screens::GetScreen<TauntScreen>().Finished);
            Screens::ShowScreen<TauntScreen>();
            co_await seen;
        }
        if (step == EndStep::Advert) {
            // Shared, because a video may end after this scene.
            const auto isOver = std::make_shared<bool>(false);
            ui::ShowForcibleAdvertisement([isOver] { *isOver = true; });
            co_await Until([isOver] { return *isOver; });
        }
        if (step == EndStep::Reward || step == EndStep::Soldiers) {
            auto& screen = Screens::GetScreen<BattleEndScreen>();
            Raised<EndStep> seen(screen.Finished);
            if (step == EndStep::Reward) {
                Screens::ShowScreen<BattleEndScreen>();
                music_ = StartRoutine(PlayMusicAfterFanfare());
            } else {
                screen.ShowSoldiers();
            }
            wish = co_await seen;
        }
        if (step == EndStep::Rating) {
            const auto popups = ui::CommonPopupManager::Instance();
            popups->ShowRateUsPopup();
            co_await Until([popups] { return !popups->RateMe->IsActive(); });
        }
        if (step == EndStep::Cutscene) {
            cutscene();
            co_return;
        }
        if (const EndStep next = StepAfter(step, end, wish); next != step) step = next;
        else break;
    }
    const auto* const location = GameContext::Find<BattleLocation>();
    if (battle_->HasFollowUp() || !location) co_return;
    if (step == EndStep::Map) location->GoToBattleMap();
    else location->GoToCommandCenter();
}

}  // namespace kestrova::battle
