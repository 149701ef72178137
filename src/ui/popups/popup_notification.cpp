#include "ui/popups/popup_notification.h"

#include "engine/templates/register_component.h"
#include "ui/controls/caption.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupNotification)

void PopupNotification::Created() {
    Popup::Created();
    Listen(AcceptButton->Click, [this] {
        if (!notice_.StaysOpen) Hide();
        else if (notice_.OnClose) notice_.OnClose();
    });
}

void PopupNotification::Setup(Notice notice) {
    // The new notice replaces an open one, whose OnClose must still run: its caller may wait for it.
    if (IsActive() && notice_.OnClose && !notice_.StaysOpen && !notice.StaysOpen)
        notice.OnClose = [before = std::move(notice_.OnClose), then = std::move(notice.OnClose)] {
            before();
            if (then) then();
        };
    SetCaption(notice.Title);
    Message->Text = notice.Message;
    CaptionOf(*AcceptButton).Text = notice.ButtonText;
    Icon->Image = notice.Icon;
    CanBeHiddenByFadePanel = !notice.StaysOpen;
    if (CloseButton) CloseButton->Object().SetActive(!notice.StaysOpen);
    notice_ = std::move(notice);
}

void PopupNotification::Hide() {
    if (!IsActive()) return;
    Popup::Hide();
    if (const auto onClose = std::exchange(notice_.OnClose, {})) onClose();
}

void PopupNotification::ShowExample() {
    constexpr const char* group = "ErrorMessages";
    Setup({.Title = Loc::GetTranslation(group, "InternalTitle"),
           .Message = Loc::GetTranslation(group, "InternalText"),
           .ButtonText = Loc::GetTranslation(group, "InternalButton")});
    Show();
}

}  // namespace kestrova::ui
