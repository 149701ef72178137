#pragma once

#include "engine/core.h"
#include "engine/templates/templates.h"

namespace kestrova::base {

/// The clock of the headquarters: the server's time.
class WatchView : public Component {
    COMPONENT(WatchView, Component)
    FIELD(Handle<SceneObject>, HourHand)
    FIELD(Handle<SceneObject>, MinuteHand)
    FIELD(Handle<SceneObject>, SecondHand)

    void FirstFrame() override;

private:
    void ShowTime() const;
};

/// The calendar beside it. Texts are widgets, so these two keep to the paper as long as the player looks around his base.
class CalendarView : public Component {
    COMPONENT(CalendarView, Component)
    FIELD(Handle<SceneObject>, Date)  // where the day stands, under the name of its month
    FIELD(Template, Day, "calendar_day")
    FIELD(float, TextScale, 2.6f)  // of the texts, a unit away from the camera

    void FirstFrame() override;
    void LateFrame() override;

private:
    void ShowDate() const;

    Handle<SceneObject> day_;
};

}  // namespace kestrova::base
