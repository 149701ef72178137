#pragma once

#include "ui/controls/ui_event_button.h"
#include "ui/controls/ui_sliced_counter.h"
#include "ui/motion/ui_control_animation.h"

/// Buttons with a badge that says why to tap them. Each stands on the object of its button or above it.
namespace kestrova::ui {

/// How many things wait behind the button.
class UIButtonWithCounter : public Component {
    COMPONENT(UIButtonWithCounter, Component)
    FIELD(Handle<UISlicedCounter>, Counter)
    OPTIONAL(Handle<UIControlAnimation>, Animation)  // while something waits

    Event<> Click;

    void Created() override;
    void UpdateCounter(int count);
};

/// That something is new behind the button.
class UIButtonWithMarker : public Component {
    COMPONENT(UIButtonWithMarker, Component)
    FIELD(Handle<SceneObject>, Marker)
    OPTIONAL(Handle<UIControlAnimation>, Animation)  // while it is shown

    Event<> Click;

    void Created() override;
    void UpdateMarker(bool isShown);
};

/// One of both, or none.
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
