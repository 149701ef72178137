#pragma once

#include "missions/briefing/briefing.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/screens/menu_screen.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_identity_info_view.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::missions {

/// Shows a soldier of another army from near, with his skills and stats. In a mission, the stats include the effects of
/// his squad's skills.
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

    /// `place`: index of the soldier among the mission's enemies.
    void Setup(const model::MissionKey& mission, int place);
    /// For an army that the player only visits: he can't attack it from here.
    void Setup(const std::vector<model::MissionEnemySummary>& army, int place);

private:
    void ShowSoldier(int place);
    void ShowParts();  // shows parts such as the button to attack, or hides them on a visit

    std::optional<model::MissionKey> mission_;  // empty: the player only visits the army
    int place_ = 0;
    std::vector<model::MissionEnemySummary> squad_;
};

}  // namespace kestrova::missions
