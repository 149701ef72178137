#pragma once

#include "engine/ui/text_input.h"
#include "ui/popups/popup.h"
#include "ui/show/dialogs.h"

namespace kestrova::ui {

/// Asks the player to confirm an action, which may have a price.
class PopupConfirm : public Popup {
    COMPONENT(PopupConfirm, Popup)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Button>, YesButton)
    FIELD(Handle<SceneObject>, PriceButton)  // replaces YesButton when there is a price

    void Created() override;
    /// `isMessage`: the player only has to confirm that he has read it. Later questions and messages wait until then.
    void Setup(const Question& question, Answer onClose, bool isMessage = false);
    void SetPrice(const Price& price);
    bool IsMessage() const { return isMessage_; }
    /// Closes an open question, and drops those that wait behind a message. Messages stay, and those that wait come.
    static void DropQuestions();
    void Hide() override;
    void ShowExample() override;

protected:
    virtual void YesButton_Click();
    void Confirm();

private:
    Price price_;
    bool isMessage_ = false;
    DialogResult result_ = DialogResult::No;
    Answer dialogFinished_;
};

/// The player must type a word to confirm, so that he can't do it by mistake.
class PopupConfirmWithCaptcha : public PopupConfirm {
    COMPONENT(PopupConfirmWithCaptcha, PopupConfirm)
    FIELD(Handle<TextInput>, CaptchaInput)
    FIELD(Handle<Label>, WrongWord)

    void SetCaptcha(const std::string& word);

protected:
    void YesButton_Click() override;

private:
    std::string confirmationText_;
};

}  // namespace kestrova::ui
