#include "ui/popups/popup_resizer.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupResizer)

void PopupResizer::Created() {
    const Widget& window = *Object().Get<Widget>();
    lowest_ = window.Height;
    narrowest_ = window.Width;
    margins_ = window.Width - Message->Width;
    size_ = Message->Size;
}

/// Fits the message into a window that does not reach the top bar. First the window becomes wider, then the letters
/// become smaller. The end of a text that is still too long is cut off.
void PopupResizer::FitMessage() {
    constexpr float gap = 16, widest = 1040, wider = 40, smallest = 10;
    const float center = std::abs(Object().Local().Position.y);
    const float room = Ui::Get().SafeArea().Size().y - 2 * (center + gap) - Around;
    if (text_ == Message->Text && room_ == room) return;
    text_ = Message->Text;
    room_ = room;
    Widget& window = *Object().Get<Widget>();
    window.Width = narrowest_;
    Message->Size = size_;
    Message->MaxLines = 0;
    const auto isTooHigh = [&] {
        Message->Width = window.Width - margins_;
        Message->FitSize();
        return Message->Height > room;
    };
    while (isTooHigh() && window.Width < widest) window.Width += wider;
    while (isTooHigh() && Message->Size > smallest) Message->Size -= 0.5f;
    if (isTooHigh()) Message->MaxLines = 1 + int((room / Message->Size - 1) / Message->LineHeight);
}

void PopupResizer::LateFrame() {
    FitMessage();
    Message->FitSize();  // otherwise the window resizes one frame late
    Object().Get<Widget>()->Height = std::max(lowest_, std::ceil(Around + Message->Height));
}

}  // namespace kestrova::ui
