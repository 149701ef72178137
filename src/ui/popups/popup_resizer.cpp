#include "ui/popups/popup_resizer.h"

#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"

namespace kestrova::ui {

REGISTER_COMPONENT(PopupResizer)

void PopupResizer::Created() {
    lowest_ = Object().Get<Widget>()->Height;
    size_ = Message->Size;
}

void PopupResizer::FitMessage() {
    constexpr float margin = 24, smallest = 10;
    const float room = Ui::Get().SafeArea().Size().y - margin - Around;
    if (text_ == Message->Text && room_ == room) return;
    text_ = Message->Text;
    room_ = room;
    Message->Size = size_;
    for (Message->FitSize(); Message->Height > room && Message->Size > smallest; Message->FitSize())
        Message->Size -= 0.5f;
}

void PopupResizer::LateFrame() {
    FitMessage();
    Message->FitSize();  // otherwise the window resizes one frame late
    Object().Get<Widget>()->Height = std::max(lowest_, std::ceil(Around + Message->Height));
}

}  // namespace kestrova::ui
