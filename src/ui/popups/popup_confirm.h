#pragma once

#include "engine/ui/text_input.h"
#include "ui/popups/popup.h"
#include "ui/show/dialogs.h"

namespace kestrova::ui {

/// Asks whether something shall be done, perhaps for a price.
class PopupConfirm : public Popup {
    COMPONENT(PopupConfirm, Popup)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Button>, YesButton)
    FIELD(Handle<SceneObject>, PriceButton)  // in its place when there is a price

    void Created() override;
    void Setup(const Question& question, Answer onClose);
    void SetPrice(const Price& price);
    bool IsMessage = false;  // only an OK: what is asked or said next waits until it is closed
    void Hide() override;
    void ShowExample() override;

protected:
    virtual void YesButton_Click();
    void Confirm();

private:
    Price price_;
    DialogResult result_ = DialogResult::No;
    Answer dialogFinished_;
};

/// The player must type a word, so that nobody agrees by mistake.
class PopupConfirmWithCaptcha : public PopupConfirm {
    COMPONENT(PopupConfirmWithCaptcha, PopupConfirm)
    FIELD(Handle<TextInput>, CaptchaInput)
    FIELD(Handle<Label>, WrongWord)  // shown after a word that is not the right one

    void SetCaptcha(const std::string& word);

protected:
    void YesButton_Click() override;

private:
    std::string confirmationText_;
};

}  // namespace kestrova::ui
