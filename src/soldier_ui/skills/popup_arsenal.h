#pragma once

#include "soldier_ui/skills/skills_grids_manager.h"
#include "ui/popups/popup.h"

namespace kestrova::soldier_ui {

/// The cards that no soldier carries. The player merges and sells them here. EquipButton opens the screen of a soldier.
class PopupArsenal : public ui::Popup {
    COMPONENT(PopupArsenal, Popup)
    FIELD(Handle<SkillsGridsManager>, Grids)
    FIELD(Handle<Button>, EquipButton)

    void Created() override;
    void Setup();
    void ShowExample() override;
    void Hide() override;
    bool IsMandatory() const override { return Grids->IsCardDragged(); }
};

/// Opens PopupArsenal when the player taps the object of this component.
class ArsenalInteraction : public Component {
    COMPONENT(ArsenalInteraction, Component)
    void Created() override;
};

}  // namespace kestrova::soldier_ui
