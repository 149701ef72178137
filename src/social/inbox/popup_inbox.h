#pragma once

#include "model/ask_again.h"
#include "ui/popups/popup_list.h"

namespace kestrova::social {

/// The letters that wait for the player, and a button that answers all of them.
class PopupInbox : public ui::PopupList {
    COMPONENT(PopupInbox, PopupList)
    FIELD(Handle<Widget>, Frame)  // of the list; down to the window's edge when nothing can be answered
    FIELD(Handle<Button>, GetAllButton)
    FIELD(Handle<SceneObject>, NoLetters)  // below the invitations, which always stand here

    void Created() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;
    void Refresh() override;

private:
    float frameHeight_ = 0;
    bool isLoaded_ = false;  // since it was opened: before, nobody knows whether there are letters
    model::AskAgain again_;
};

}  // namespace kestrova::social
