#pragma once

#include "soldier_ui/skills/skills_grids_manager.h"
#include "ui/popups/popup.h"

namespace kestrova::soldier_ui {

/// All cards that nobody carries: here they are merged and sold, and from here a soldier is equipped.
class PopupArsenal : public ui::Popup {
    COMPONENT(PopupArsenal, Popup)
    FIELD(Handle<SkillsGridsManager>, Grids)
    FIELD(Handle<Button>, EquipButton)

    void Created() override;
    void Setup();
    void ShowExample() override;
    void Hide() override;
};

/// Opens the arsenal for whoever taps the thing that it is on.
class ArsenalEntrance : public Component {
    COMPONENT(ArsenalEntrance, Component)
    void Created() override;
};

}  // namespace kestrova::soldier_ui
