#pragma once

#include "engine/ui/controls.h"
#include "missions/briefing/briefing_countdown.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::missions {

/// What waits in a mission of any kind: the enemies in a line, what a victory brings, and the button to attack. The rest
/// is made of parts that show themselves when they have something to say.
class MissionBriefingScreen : public ui::MenuScreen {
    COMPONENT(MissionBriefingScreen, MenuScreen)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<BriefingCountdown>, Countdown)

    void Created() override;
    void Show() override;
    void Hide() override;
    void ShowExample() override;

    /// Of a daily boss the stage that the player has looked at last, whichever boss it was.
    void Open(model::MissionKey mission);
    /// This one from now on, also while the screen is shown.
    void SetMission(const model::MissionKey& mission);
    const model::MissionKey& Mission() const { return mission_; }

private:
    void Refresh();

    model::MissionKey mission_;
    std::optional<int> dailyBossStage_;
    std::optional<model::MissionKey> inLine_;  // whose enemies stand there
};

}  // namespace kestrova::missions
