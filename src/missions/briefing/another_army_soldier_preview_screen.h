#pragma once

#include "missions/briefing/briefing.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/screens/menu_screen.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_identity_info_view.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::missions {

/// One of the enemies from near: who he is, what he can do, and what his squad adds to that.
class AnotherArmySoldierPreviewScreen : public ui::MenuScreen {
    COMPONENT(AnotherArmySoldierPreviewScreen, MenuScreen)
    FIELD(Handle<ui::SoldierIdentityInfoView>, Identity)
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<ui::ActiveSkillsView>, Skills)
    FIELD(Handle<ui::GameObjectsSwitcher>, SoldierSwitcher)
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void Show() override;
    void Hide() override;
    void ShowExample() override;

    /// `place` of the soldier among the mission's enemies.
    void Setup(const model::MissionKey& mission, int place);
    /// An army that is only visited: nobody is attacked from here.
    void Setup(const std::vector<model::MissionEnemySummary>& army, int place);

private:
    void ShowSoldier(int place);
    void ShowParts();  // whether he can be attacked

    std::optional<model::MissionKey> mission_;  // none: a visit
    int place_ = 0;
    std::vector<model::MissionEnemySummary> squad_;
};

}  // namespace kestrova::missions
