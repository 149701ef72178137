#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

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
    void Hold(float direction);
    bool Release();  // true: it was too short to slide
    void MoveBy(float columns);
    void Slide(ScrollView::Ends hidden);
    void ShowWay(ScrollView::Ends hidden) const;
    float Column(ScrollView::Ends hidden) const;

    float heldTime_ = -1;  // below 0: nothing waits to slide
    bool isSliding_ = false;
    float direction_ = 1;  // -1: back to the start
};

}  // namespace kestrova::ui
