#pragma once

#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "foundation/constants.h"
#include "platform/emulated.h"
#include "tests/startup/startup_fixture.h"
#include "ui/screens/menu_screens_controller.h"

namespace kestrova::startup {

using model::ThePlayer;

/// A player with a small army, in the first missions of the campaign.
struct BattleEndToEnd : StartupTest {
    using Screens = ui::MenuScreensController;

    explicit BattleEndToEnd(local_server::StartPreset start = local_server::StartPreset::Army)
        : StartupTest(start) {
        ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
        ThisPlatform.Preferences->SetBool(Constants::PlayerPrefsKeys::PLAYER_PREFS_RATE_US_POPUP_SHOWN, true);
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    static battle::Battle& TheBattle() { return *battle::BattleVisualizer::Instance()->CurrentBattle(); }
    template <class T>
    bool ReachesScreen() {
        return RunsUntil([] { return Screens::IsCurrent<T>(); });
    }
    bool IsPrepared() {
        const auto isSo = [] { return Screens::IsCurrent<battle::BattleSetupScreen>() && IsInputFree(); };
        return RunsUntil(isSo) || RunsUntil(isSo);  // twice: the wave before may take long
    }
    static void Fight() { Tap(*Screens::GetScreen<battle::BattleSetupScreen>().FightButton); }
    void FightAllWaves() {
        while (!Screens::IsCurrent<battle::BattleEndScreen>()) {
            ASSERT_TRUE(IsPrepared());
            Fight();
            ASSERT_TRUE(ReachesScreen<battle::BattleVisualizationScreen>());
            ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<battle::BattleVisualizationScreen>(); }));
        }
    }
    /// Goes from the reward to the soldiers. False: this battle's end does not show the soldiers.
    bool SeeSoldiers() {
        Screens::GetScreen<battle::BattleEndScreen>().Back();
        Step();
        return Screens::IsCurrent<battle::BattleEndScreen>() &&
               Screens::GetScreen<battle::BattleEndScreen>().SoldiersPart->IsActiveSelf();
    }
    void LeaveEndScreen() {
        if (SeeSoldiers()) Screens::GetScreen<battle::BattleEndScreen>().Back();
    }
};

}  // namespace kestrova::startup
