#pragma once

#include "engine/ui/text_input.h"
#include "ui/popups/popup.h"
#include "ui/show/dialogs.h"

namespace kestrova::ui {

/// Asks for a text.
class PopupInput : public Popup {
    COMPONENT(PopupInput, Popup)
    FIELD(Handle<TextInput>, Input)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Button>, SubmitButton)

    void Created() override;
    void Setup(InputQuestion question, std::function<void(const std::string&)> onSubmit);
    void ShowExample() override;

private:
    void Submit();

    std::function<void(const std::string&)> onSubmit_;
};

/// Explains a term of the game. `Level` is shown on the icon.
class PopupDescription : public Popup {
    COMPONENT(PopupDescription, Popup)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, Description)
    FIELD(Handle<Label>, Level)

    void Setup(const std::string& title, const std::string& text, const std::string& icon,
               std::optional<int> level = {});
    void ShowExample() override;
};

/// Lets the player choose one of two options, or cancel.
class PopupOptionSelection : public Popup {
    COMPONENT(PopupOptionSelection, Popup)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, Icon)
    FIELD(std::vector<Handle<Button>>, Options)

    void Created() override;
    void Setup(const std::string& title, const std::string& text, std::vector<PopupOptionInfo> options,
               std::function<void()> onCancel);
    void Hide() override;  // cancels the question
    void HideWithoutCancelling() override;
    void ShowExample() override;

private:
    void Choose(std::size_t option);

    std::vector<PopupOptionInfo> options_;
    std::function<void()> onCancel_;
};

}  // namespace kestrova::ui
