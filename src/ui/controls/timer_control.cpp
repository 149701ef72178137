#include "ui/controls/timer_control.h"

#include "engine/templates/register_component.h"
#include "ui/text/time_format.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UITimerControl)

void UITimerControl::Created() {
    Listen(AboutButton->Click, [this] { AboutClick.Raise(*this); });
    Listen(ActionButton->Click, [this] { ActionClick.Raise(*this); });
}

void UITimerControl::SetActionPrice(const Money& price) {
    ButtonPrice->Show(price.Virtual >= 1 ? Price(PriceType::Cash, price.Virtual)
                                         : Price(PriceType::Gold, price.Real));
}

void UITimerControl::SetLabelText(const std::string& text) {
    text_ = text;
    ShowText();
}

void UITimerControl::SetTime(TimeSpan timeLeft, TimeSpan totalTime) {
    timeLeft_ = timeLeft;
    ShowText();
    const double total = totalTime.TotalSeconds();
    Progress->Set(total > 0 ? float(1 - timeLeft.TotalSeconds() / total) : 1);
}

void UITimerControl::ShowText() {
    TextLabel->Text =
        text_ + ToFormattedString(timeLeft_, TimeSpanStringFormat::ShortCoupleTimeComponentTrimmed);
}

}  // namespace kestrova::ui
