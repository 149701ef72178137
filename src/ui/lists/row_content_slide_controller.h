#pragma once

#include "engine/ui/controls.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::ui {

/// Two arrow buttons that scroll a list of columns: by two columns at a tap, and continuously while the player holds
/// them or drags a card over them. A bar shows the position in the list.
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
    bool Release();  // true: it was a tap, too short to start continuous scrolling
    void MoveBy(float columns);
    void Slide(ScrollView::Ends hidden);
    void UpdateArrowsAndBar(ScrollView::Ends hidden) const;
    float ScrollPerColumn(ScrollView::Ends hidden) const;

    float heldTime_ = -1;  // seconds since the press; -1: not pressed, or already scrolling
    bool isSliding_ = false;
    float direction_ = 1;  // 1: towards the end, -1: towards the start
};

}  // namespace kestrova::ui
