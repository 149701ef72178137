#pragma once

#include "foundation/game/player_records.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// Shows the name of the army, and lets the player change it. First the server validates the new name, then the player
/// confirms the change, which may have a price.
class PlayerRenameView : public Component {
    COMPONENT(PlayerRenameView, Component)
    FIELD(Handle<Label>, NameLabel)
    FIELD(Handle<UIEventButton>, StartRenameButton)

    void Created() override;
    void Enabled() override;

private:
    void ShowName();
    void AskForName() const;
    void Name_Validated(const ValidateNameResult& result) const;
};

}  // namespace kestrova::ui
