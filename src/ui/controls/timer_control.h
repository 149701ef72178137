#pragma once

#include "engine/core.h"
#include "engine/ui/controls.h"
#include "foundation/date_time.h"
#include "foundation/money.h"
#include "ui/controls/price_view.h"

namespace kestrova::ui {

/// A row with a text, the remaining time, a progress bar and a button that ends the wait for a price.
class UITimerControl : public Component {
    COMPONENT(UITimerControl, Component)
    FIELD(Handle<Button>, AboutButton)
    FIELD(Handle<Button>, ActionButton)
    FIELD(Handle<Slider>, Progress)
    FIELD(Handle<Label>, TextLabel)
    FIELD(Handle<PriceView>, ButtonPrice)

    Event<UITimerControl&> AboutClick, ActionClick;

    void Created() override;
    void SetActionPrice(const Money& price);  // shows the gold only if the price has no cash
    void SetLabelText(const std::string& text);
    void SetTime(TimeSpan timeLeft, TimeSpan totalTime);

private:
    void ShowText();

    std::string text_;
    TimeSpan timeLeft_;
};

}  // namespace kestrova::ui
