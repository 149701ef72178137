#pragma once

#include "foundation/asset_names.h"
#include "ui/popups/popup.h"

namespace kestrova::ui {

/// A message that the player must close before he can go on.
struct Notice {
    std::string Title;
    std::string Message;
    std::string ButtonText;
    std::function<void()> OnClose{};
    bool StaysOpen = false;  // true: the button calls OnClose, but doesn't close the popup
    std::string Icon = Constants::Sprites::POPUP_ALERT_ICON;
};

class PopupNotification : public Popup {
    COMPONENT(PopupNotification, Popup)
    FIELD(Handle<Button>, AcceptButton)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Sprite>, Icon)

    void Created() override;
    void Setup(Notice notice);
    void Hide() override;
    void ShowExample() override;
    bool IsMandatory() const override { return notice_.StaysOpen; }

private:
    Notice notice_;
};

}  // namespace kestrova::ui
