#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "foundation/enum.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

ENUM(SlideDirection, Left, Right)

/// Two arrows that slide a strip of columns: by two columns with a tap, on and on while they are held or a card is carried
/// over them. The strip may be dragged and rolled as well; the bar tells how far it has come.
class RowContentSlideController : public Component {
    COMPONENT(RowContentSlideController, Component)
    FIELD(Handle<UIEventButton>, LeftButton)
    FIELD(Handle<UIEventButton>, RightButton)
    FIELD(Handle<Slider>, ProgressBar)
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<Grid>, Content)

    void Created() override;
    void FirstFrame() override;
    void Frame() override;
    void Disabled() override;

    void ResetPosition();

private:
    void Hold(SlideDirection direction);
    bool Release();  // true: it was too short to slide
    void MoveBy(float columns);
    void Slide(ScrollView::Ends hidden);
    float Column(ScrollView::Ends hidden) const;
    float Sign() const { return direction_ == SlideDirection::Right ? 1.f : -1.f; }

    float heldTime_ = -1;  // below 0: nothing waits to slide
    bool isSliding_ = false;
    SlideDirection direction_ = SlideDirection::Left;
};

}  // namespace kestrova::ui
