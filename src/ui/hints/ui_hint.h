#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// What a hint says, and how it moves. Lengths in units, times in seconds.
struct UIHintWords {
    std::string Text;
    Color TextColor;
    glm::vec2 From{0};            // it rises from there
    float Height = 0;             // how far it rises
    float Spacing = 0;            // between it and the next older one
    bool IsUnderCeiling = false;  // nothing pushes it higher: newer ones stay below it
    float FontSize = 0;
    float AppearingTime = 0;
    float DisappearingTime = 0;
    double SaidAt = GameClock().Now;
};

/// One message on its way up.
class UIHint : public Component {
    COMPONENT(UIHint, Component)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Widget>, Ground)  // dark and as wide as the message: it is read over anything

    static constexpr float AppearingTime = 0.4f, DisappearingTime = 3.5f;

    Event<UIHint&> ShowFinished;

    void Show(UIHintWords words);
    const UIHintWords& Words() const { return words_; }
    double ShownAt() const { return shownAt_; }
    bool WasRead() const;  // there was time enough
    float Height() const { return standing_; }
    void RiseFrom(glm::vec2 place) { words_.From = place; }
    /// Stands where it has risen to, or on top of a newer hint from the same place.
    void StandAbove(const UIHint* newer);
    /// Stands where it has risen to, or below an older hint that is still read.
    void StandBelow(const UIHint* older);
    bool IsUnderCeiling() const { return words_.IsUnderCeiling; }
    bool IsLeaving() const { return isLeaving_; }
    void Leave();  // at once

private:
    Routine Play();
    void Fade(float alpha, const Tween& how) const;
    void Stand(float height);

    UIHintWords words_;
    double shownAt_ = 0;
    float height_ = 0;    // to which it has risen
    float ceiling_ = 0;   // how high it may stand
    float standing_ = 0;  // where it is
    bool isLeaving_ = false;
};

}  // namespace kestrova::ui
