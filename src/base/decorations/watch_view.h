#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"
#include "engine/ui/widgets.h"

namespace kestrova::base {

/// The clock on the wall of the headquarters. It shows the server's time in UTC.
class WatchView : public Component {
    COMPONENT(WatchView, Component)
    FIELD(Handle<SceneObject>, HourHand)
    FIELD(Handle<SceneObject>, MinuteHand)
    FIELD(Handle<SceneObject>, SecondHand)

    void FirstFrame() override;

private:
    void ShowTime() const;
};

/// The calendar on the wall of the headquarters. Its texts are widgets, which follow the calendar's position on the
/// screen.
class CalendarView : public Component {
    COMPONENT(CalendarView, Component)
    FIELD(Handle<SceneObject>, Date)  // the position of the texts
    FIELD(Template, Day, "calendar_day")
    FIELD(float, TextScale, 0.00263f)  // width on the wall of one unit of the texts

    void FirstFrame() override;
    void LateFrame() override;

private:
    void ShowDate() const;

    Handle<SceneObject> day_;
    Handle<Widget> sheet_;  // the part of day_ with the texts, which tutorial messages hide
};

}  // namespace kestrova::base
