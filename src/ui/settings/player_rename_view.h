#pragma once

#include "foundation/game/player_records.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// How the army is called, and a way to call it otherwise. The server says first what it would accept, then the player
/// agrees, perhaps for a price.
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
