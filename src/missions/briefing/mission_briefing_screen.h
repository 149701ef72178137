#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing_countdown.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::missions {

/// Presents a mission of any kind before the battle: the enemies in a line, the reward, and the button to attack. Its
/// contents are BriefingParts, which hide themselves when a mission doesn't need them.
class MissionBriefingScreen : public ui::MenuScreen {
    COMPONENT(MissionBriefingScreen, MenuScreen)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<BriefingCountdown>, Countdown)

    void Created() override;
    void Show() override;
    void Hide() override;
    void ShowExample() override;

    /// Selects a mission. For a daily boss, selects the stage number that the player has viewed last, even if he viewed
    /// it for another boss.
    void Open(model::MissionKey mission);
    /// Selects a mission. Updates the screen if it is already visible.
    void SetMission(const model::MissionKey& mission);
    const model::MissionKey& Mission() const { return mission_; }

private:
    void Refresh();

    model::MissionKey mission_;
    std::optional<int> dailyBossStage_;
    std::optional<model::MissionKey>
        inLine_;  // the mission whose enemies stand in the AnotherArmySoldierSlotsController
};

}  // namespace kestrova::missions
