#pragma once

#include "model/ask_again.h"
#include "ui/popups/popup_list.h"

namespace kestrova::social {

/// The player's letters, and a button that collects all their rewards.
class PopupInbox : public ui::PopupList {
    COMPONENT(PopupInbox, PopupList)
    /// Around the list; becomes taller if there are no letters, because GetAllButton is hidden then.
    FIELD(Handle<Widget>, Frame)
    FIELD(Handle<Button>, GetAllButton)
    FIELD(Handle<SceneObject>, NoLetters)  // shown below the social offers if there are no letters

    void Created() override;

protected:
    std::vector<ui::ListLine> Lines() override;
    void Begin() override;
    void Refresh() override;

private:
    void ShowCollected() const;

    float frameHeight_ = 0;
    PlayerReward ownedBefore_;  // the player's resources when GetAllButton was tapped
    bool isLoaded_ = false;     // whether the letters were loaded since the popup was opened
    model::AskAgain again_;
};

}  // namespace kestrova::social
