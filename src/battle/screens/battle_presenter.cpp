#include "battle/screens/battle_presenter.h"

#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "engine/templates/register_component.h"
#include "ui/overlays/progress_hud.h"
#include "scene/scene_loading_controller.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattlePresenter)

using Screens = ui::MenuScreensController;

void BattlePresenter::FirstFrame() {
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    battle_ = visualizer.CurrentBattle();
    StartRoutine(PlayMusic());
    Listen(visualizer.SoldiersArranged, &BattlePresenter::SoldiersArranged);
    Listen(visualizer.BattleFinished, &BattlePresenter::WaveShown);
    Listen(battle_->SimulationInfoReceived, [this] {
        ui::ProgressHUD::Instance()->Hide();
        WatchWave();
    });
    auto& screen = Screens::GetScreen<BattleVisualizationScreen>();
    screen.ApplyChoices();
    Listen(screen.Skipped, &BattlePresenter::SkipBattle);
}

/// What the place begins with, and soon its own theme.
Routine BattlePresenter::PlayMusic() {
    constexpr double introSeconds = 3;
    using Channels = ui::AudioController::Channels;
    const auto scenes = scene::SceneLoadingController::Instance();
    if (!scenes) co_return;
    const SceneName place = scenes->LoadedScene();
    ui::AudioController::PlayMusic(ui::AudioKeys::GetBattleIntroByScene(place), Channels::Channel2);
    co_await RealSeconds(introSeconds);
    ui::AudioController::PlayMusic(ui::AudioKeys::GetMusicKeyByScene(place), Channels::Channel1);
}

void BattlePresenter::SoldiersArranged() {
    if (battle_->CurrentSimulationInfo()) {
        if (!battle_->IsRunning) WatchWave();  // fought before: nothing is to be prepared
    } else if (battle_->IsAutoBattle) {
        battle_->ContinueBattle();
    } else if (!Screens::IsCurrent<BattleSetupScreen>()) {
        Screens::ShowScreen<BattleSetupScreen>();
    }
}

void BattlePresenter::WatchWave() {
    Screens::ShowScreen<BattleVisualizationScreen>();
    BattleVisualizer::Instance()->StartBattle();
}

void BattlePresenter::WaveShown() {
    constexpr double bringInNextScreenDelay = 1.5;
    if (battle_->IsLastOrSingleBattle()) return ShowEnd(bringInNextScreenDelay);
    Screens::HideCurrentScreen();
    BattleVisualizer::Instance()->PrepareNextWave();
}

void BattlePresenter::SkipBattle() {
    BattleVisualizer::Instance()->StopBattle();
    ShowEnd(0);
}

void BattlePresenter::ShowEnd(double delay) {
    if (std::exchange(isViewingFinished_, true)) return;
    CallAfter(delay, [] { Screens::ShowScreen<BattleEndScreen>(); });
}

}  // namespace kestrova::battle
