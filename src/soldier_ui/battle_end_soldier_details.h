#pragma once

#include "scene/soldiers/soldier_showcase.h"
#include "soldier_ui/stats/soldier_stats_presenter.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_identity_info_view.h"

namespace kestrova::battle {
class Battle;
}

namespace kestrova::soldier_ui {

/// A soldier's page after the battle: his kills, his state, and buttons to complete his healing or promotion.
class BattleEndSoldierDetails : public Component {
    COMPONENT(BattleEndSoldierDetails, Component)
    FIELD(Handle<SceneObject>, Page)
    FIELD(Handle<ui::SoldierIdentityInfoView>, Identity)
    FIELD(Handle<SoldierStatsPresenter>, Stats)
    FIELD(Handle<ui::ActiveSkillsView>, ActiveSkills)
    FIELD(Handle<Label>, Deeds)  // kills and experience
    FIELD(Handle<Label>, WoundType)
    FIELD(Handle<ui::StringSwitcher>, Switcher)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<scene::SoldierShowcase>, Showcase)

    void Created() override;
    void Open(std::shared_ptr<battle::Battle> battle, int soldierId);
    void Close();
    bool IsOpen() const { return Page->IsActive(); }

private:
    void ShowSoldier(int soldierId);
    void UpdateBattleResult(const model::Soldier& soldier) const;

    std::shared_ptr<battle::Battle> battle_;
    Connection changes_;
};

}  // namespace kestrova::soldier_ui
