#include "ui/controls/ui_button_with_signs.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIButtonWithCounter)
REGISTER_COMPONENT(UIButtonWithMarker)
REGISTER_COMPONENT(UIButtonWithMarkerAndCounter)

static Event<>& ClickEventOf(const SceneObject& control) {
    return control.GetBelow<UIEventButton>(Inactive::Included)->Click;
}

/// Restarts the animation of a button if there is a reason for the player to look at it; otherwise stops it.
static void PlayOrStop(const SceneObject& control, const Handle<UIControlAnimation>& animation,
                       bool hasReason) {
    if (!animation || !control.IsActive()) return;
    animation->Stop();
    if (hasReason) animation->Play();
}

void UIButtonWithCounter::Created() {
    Listen(ClickEventOf(Object()), [this] { Click.Raise(); });
}
void UIButtonWithCounter::UpdateCounter(int count) {
    Counter->Show(count);
    PlayOrStop(Object(), Animation, count > 0);
}

void UIButtonWithMarker::Created() {
    Listen(ClickEventOf(Object()), [this] { Click.Raise(); });
}
void UIButtonWithMarker::UpdateMarker(bool isShown) {
    Marker->SetActive(isShown);
    PlayOrStop(Object(), Animation, isShown);
}

void UIButtonWithMarkerAndCounter::Created() {
    Listen(ClickEventOf(Object()), [this] { Click.Raise(); });
}
void UIButtonWithMarkerAndCounter::ShowMarker() {
    HideCounter();
    Marker->SetActive(true);
}
void UIButtonWithMarkerAndCounter::ShowCounter(int count) {
    HideMarker();
    Counter->Show(count);
}
void UIButtonWithMarkerAndCounter::HideSigns() {
    HideMarker();
    HideCounter();
}

}  // namespace kestrova::ui
