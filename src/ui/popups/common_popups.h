#pragma once

#include "ui/popups/popup.h"

namespace kestrova::ui {

/// Asks whether to quit the game.
class PopupApplicationQuit : public Popup {
    COMPONENT(PopupApplicationQuit, Popup)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Button>, YesButton)
    FIELD(Handle<Button>, NoButton)

    void Created() override;
    void Show() override;
};

/// Pauses the battle when the player returns to the game, until he closes the popup.
class PopupResumeGame : public Popup {
    COMPONENT(PopupResumeGame, Popup)
    FIELD(Handle<Button>, AcceptButton)

    void Created() override;
    void Show() override;
    void Hide() override;

private:
    float currentTimeScale_ = 1;
};

/// Asks for a rating in the store, once.
class PopupRateMe : public Popup {
    COMPONENT(PopupRateMe, Popup)
    FIELD(Handle<Button>, ConfirmButton)
    FIELD(Handle<Button>, DeclineButton)

    void Created() override;
    void Show() override;
};

/// Asks for the consent that some countries require. Only AcceptButton closes it.
class PopupGDPR : public Popup {
    COMPONENT(PopupGDPR, Popup)
    FIELD(Handle<Button>, AcceptButton)
    FIELD(Handle<Button>, TermsButton)

    void Created() override;
    void Setup(std::function<void()> onAccepted) { onAccepted_ = std::move(onAccepted); }
    bool IsMandatory() const override { return true; }

private:
    std::function<void()> onAccepted_;
};

}  // namespace kestrova::ui
