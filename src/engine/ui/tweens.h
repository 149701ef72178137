#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/rect.h"

namespace kestrova {

// Tweens of widgets. If the same function has already started a tween on the object, the new tween replaces it, and its
// Done is never called.

inline void FadeTo(Rect& rect, float alpha, Tween how) {
    how.Name = "Ui.Fade";
    Tweens::Vary(
        rect.Object(), rect.Alpha, alpha, [&rect](float value) { rect.Alpha = value; }, std::move(how));
}

inline void WidenTo(Widget& widget, float width, Tween how) {
    how.Name = "Ui.Widen";
    Tweens::Vary(
        widget.Object(), widget.Width, width, [&widget](float value) { widget.Width = value; },
        std::move(how));
}

inline void SlideTo(SceneObject& object, glm::vec2 place, Tween how) {
    how.Name = "Ui.Slide";
    how.IsLocal = true;
    Tweens::Move(object, {place, object.Local().Position.z}, std::move(how));
}

inline void ScaleTo(SceneObject& object, float scale, Tween how) {
    how.Name = "Ui.Scale";
    Tweens::Resize(object, {scale, scale, 1}, std::move(how));
}

}  // namespace kestrova
