#pragma once

#include "missions/map/map_buttons.h"
#include "ui/controls/timer_view.h"
#include "ui/controls/ui_event_button.h"
#include "ui/controls/ui_sliced_counter.h"
#include "ui/motion/ui_control_animation.h"

namespace kestrova::missions {

/// A button above its place on the world map, for a mission or a whole kind of missions. Each kind has its own
/// template.
class MissionButton : public Component {
    COMPONENT(MissionButton, Component)
    FIELD(MissionType, Type)
    FIELD(float, ShadedTransparency, 0.6f)
    FIELD(Handle<Widget>, Plate)
    FIELD(Handle<Sprite>, Ground)
    OPTIONAL(Handle<SceneObject>, Glow)
    FIELD(Handle<ui::UIEventButton>, Touch)
    FIELD(Handle<Sprite>, Icon)
    FIELD(Handle<Label>, NameLabel)
    FIELD(Handle<Label>, NoteLabel)
    FIELD(Handle<ui::TimerView>, Countdown)
    FIELD(Handle<SceneObject>, Lock)
    OPTIONAL(Handle<Label>, LevelLabel)
    OPTIONAL(Handle<Slider>, Progress)
    OPTIONAL(Handle<ui::UISlicedCounter>, RewardCounter)
    FIELD(Handle<ui::UIControlAnimation>, BlinkAnimation)

    Event<const MissionButtonSettings&> Tapped;

    void Created() override;
    void Show(const MissionButtonSettings& button);

private:
    void ShowNote(const std::string& note);  // replaces the countdown

    MissionButtonSettings button_;
};

}  // namespace kestrova::missions
