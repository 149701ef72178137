#pragma once

#include "ui/controls/ui_event_button.h"
#include "ui/controls/ui_sliced_counter.h"
#include "ui/motion/ui_control_animation.h"

/// Buttons with a badge that draws the player's attention. The components belong on the object of the UIEventButton or
/// on a parent of it.
namespace kestrova::ui {

/// A button with a number on its badge, e.g. of new messages.
class UIButtonWithCounter : public Component {
    COMPONENT(UIButtonWithCounter, Component)
    FIELD(Handle<UISlicedCounter>, Counter)
    OPTIONAL(Handle<UIControlAnimation>, Animation)  // plays while the number is above 0

    Event<> Click;

    void Created() override;
    void UpdateCounter(int count);
};

/// A button with a marker, which says that there is something new.
class UIButtonWithMarker : public Component {
    COMPONENT(UIButtonWithMarker, Component)
    FIELD(Handle<SceneObject>, Marker)
    OPTIONAL(Handle<UIControlAnimation>, Animation)  // plays while the marker is shown

    Event<> Click;

    void Created() override;
    void UpdateMarker(bool isShown);
};

/// A button with a marker or a number, never both.
class UIButtonWithMarkerAndCounter : public Component {
    COMPONENT(UIButtonWithMarkerAndCounter, Component)
    FIELD(Handle<SceneObject>, Marker)
    FIELD(Handle<UISlicedCounter>, Counter)

    Event<> Click;

    void Created() override;
    void ShowMarker();
    void HideMarker() { Marker->SetActive(false); }
    void ShowCounter(int count);
    void HideCounter() { Counter->Show(0); }
    void HideSigns();
};

}  // namespace kestrova::ui
