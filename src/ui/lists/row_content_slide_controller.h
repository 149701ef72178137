#pragma once

#include "engine/ui/controls.h"
#include "foundation/enum.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// A strip of columns of which only some fit beside each other.
class RowGridView : public Component {
    COMPONENT(RowGridView, Component)
    virtual int RowsCount() const = 0;
    virtual float CellWidth() const = 0;
    virtual float ContentWidth() const = 0;  // what can be seen of it
};

ENUM(SlideDirection, Left, Right)

/// Two arrows that slide such a strip: by two columns with a tap, on and on while they are held or a card is carried over
/// them. It moves only the bar, from 0 at the start to 1 at the end; the strip follows the bar.
class RowContentSlideController : public Component {
    COMPONENT(RowContentSlideController, Component)
    FIELD(Handle<UIEventButton>, LeftButton)
    FIELD(Handle<UIEventButton>, RightButton)
    FIELD(Handle<Slider>, ProgressBar)
    FIELD(Handle<RowGridView>, RowGridView)

    void Created() override;
    void Frame() override;

    void ResetPosition();
    void UpdateControlValues();  // after each change of the strip's columns or width
    /// A card is held over that arrow, or has left it.
    void CarryOver(SlideDirection direction, bool isOver);

private:
    enum class Movement : std::uint8_t { None, Linear, Expo };

    void Hold(SlideDirection direction);
    void Click();
    void EndSliding();
    void GlideTo(float value);
    void Slide();
    void Glide();
    void ShowArrows();
    float Column() const;  // the value at which the column at the left edge begins
    float Sign() const { return direction_ == SlideDirection::Right ? 1.f : -1.f; }

    float step_ = 0;       // the way of one column; 0: not known yet
    float heldTime_ = -1;  // below 0: nothing waits to slide
    float movementTime_ = 0;
    float from_ = 0, to_ = 0;
    SlideDirection direction_ = SlideDirection::Left;
    Movement movement_ = Movement::None;
};

}  // namespace kestrova::ui
