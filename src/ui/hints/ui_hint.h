#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// How a hint moves. Lengths in units, times in seconds.
struct UIHintMotion {
    float Height = 0;   // how far it rises
    float Spacing = 0;  // between it and the next older one
    float FontSize = 0;
    float Delay = 0;
    float AppearingTime = 0;
    float DisappearingTime = 0;
};

/// One message on its way up.
class UIHint : public Component {
    COMPONENT(UIHint, Component)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Widget>, Ground)  // dark and as wide as the message: it is read over anything

    static constexpr float AppearingTime = 0.4f, DisappearingTime = 3.5f;

    Event<UIHint&> ShowFinished;

    /// Rises from there.
    void Show(glm::vec2 from, const std::string& message, const Color& color, UIHintMotion motion);
    bool HasStarted() const { return height_ > 0; }
    float Height() const { return height_; }
    /// Whoever has had time to read it does not miss it: it goes at once.
    void MakeRoom() const;
    /// Stands where it has risen to, or on top of a newer hint from the same place.
    void StandAbove(const UIHint* newer);

private:
    Routine Play();
    void Fade(float alpha, const Tween& how) const;

    UIHintMotion motion_;
    glm::vec2 from_{0};
    float height_ = 0;
    bool isRead_ = false;
};

}  // namespace kestrova::ui
