#pragma once

#include "records/army_data.h"
#include "scene/soldiers/soldier_showcase.h"
#include "soldier_ui/skills/skills_progress_view.h"
#include "ui/screens/menu_screen.h"
#include "ui/skills/active_skills_view.h"
#include "ui/soldiers/soldier_identity_info_view.h"
#include "ui/soldiers/soldier_stats_view.h"

namespace kestrova::soldier_ui {

/// Shows a soldier who isn't in the army, e.g. a recruit or one from an offer: his figure, his parameters and his
/// cards.
class SoldierPresentationScreen : public ui::MenuScreen {
    COMPONENT(SoldierPresentationScreen, MenuScreen)
    FIELD(Handle<ui::SoldierIdentityInfoView>, Identity)
    FIELD(Handle<ui::SoldierStatsView>, Stats)
    FIELD(Handle<ui::ActiveSkillsView>, ActiveSkills)
    FIELD(Handle<SkillsProgressView>, Progress)
    FIELD(Handle<Label>, ClassDescription)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<scene::SoldierShowcase>, Showcase)
    FIELD(Handle<Widget>, Stage)  // the part of the screen beside the panel, where the soldier stands

    void Created() override;
    void Setup(const model::AbstractSoldierData& soldier) { soldier_ = soldier; }
    void Show() override;
    void Hide() override;
    void ShowExample() override;

private:
    model::AbstractSoldierData soldier_;
};

}  // namespace kestrova::soldier_ui
