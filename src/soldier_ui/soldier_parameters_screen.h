#pragma once

#include "engine/ui/controls.h"
#include "ui/screens/menu_screen.h"
#include "ui/soldiers/soldier_file.h"

namespace kestrova::model {
class Soldier;
}

namespace kestrova::soldier_ui {

/// The file of one of the player's soldiers, who stands beside it.
class SoldierParametersScreen : public ui::MenuScreen {
    COMPONENT(SoldierParametersScreen, MenuScreen)
    FIELD(Handle<ui::SoldierFile>, File)
    FIELD(Handle<Label>, State)
    FIELD(Handle<Button>, SquadButton)  // into the squad, or out of it
    FIELD(Handle<Button>, BackButton)

    void Created() override;
    void Hide() override;
    void Back() override;

    void UpdatePresenters(int soldierId);

private:
    std::shared_ptr<model::Soldier> Find() const;  // null: he has left the army
    void Refresh();
    void ChangeStatus();

    std::optional<int> soldierId_;
    Connection army_;
};

}  // namespace kestrova::soldier_ui
