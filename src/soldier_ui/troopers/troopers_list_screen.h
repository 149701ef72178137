#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/scroll_view.h"
#include "soldier_ui/troopers/troopers_list_row.h"
#include "ui/controls/visible_checker.h"
#include "ui/screens/menu_screen.h"

namespace kestrova::soldier_ui {

/// The list of all soldiers and of the free and locked beds. In the gym the player opens it to choose a soldier to
/// train.
class TroopersListScreen : public ui::MenuScreen {
    COMPONENT(TroopersListScreen, MenuScreen)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<SceneObject>, Rows)
    FIELD(Template, Cell, "troopers_list_cell")
    FIELD(Template, Row, "troopers_list_row")
    FIELD(Handle<Label>, SoldiersCount)
    FIELD(Handle<Button>, BackButton)
    FIELD(Handle<Button>, AttackButton)

    void Created() override;
    void Show() override;
    void Hide() override;

    void SetPreviewMode(TroopersListPreviewMode mode) { mode_ = mode; }

private:
    void Fill();
    void ShowRow(ui::VisibleChecker& cell, int place);
    void Row_Selected(const TroopersListRow& row) const;
    void Soldier_StatusChanged(const model::Soldier& soldier);

    TroopersListPreviewMode mode_ = TroopersListPreviewMode::ShowOfForce;
    Connection freeTrainings_;
};

}  // namespace kestrova::soldier_ui
