#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/widgets.h"

namespace kestrova::ui {

/// The text of a hint, and how it moves. Lengths are in units, times in seconds.
struct UIHintWords {
    std::string Text;
    Color TextColor;
    glm::vec2 From{0};      // where the hint starts to rise
    float Height = 0;       // how far it rises
    float Spacing = 0;      // distance to the next older hint
    bool IsPinned = false;  // true: newer hints appear below this hint instead of pushing it up
    float FontSize = 0;
    float AppearingTime = 0;
    float DisappearingTime = 0;
    double SaidAt = GameClock().SeenNow;
};

/// A short message that rises, stays until it can be read, and fades out.
class UIHint : public Component {
    COMPONENT(UIHint, Component)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Widget>, Ground)  // a dark background, so that the text can be read over anything

    static constexpr float AppearingTime = 0.4f, DisappearingTime = 3.5f;

    Event<UIHint&> ShowFinished;

    void Show(UIHintWords words);
    const UIHintWords& Words() const { return words_; }
    double ShownAt() const { return shownAt_; }
    bool WasRead() const;  // true if the player has had enough time to read it
    float Height() const { return standing_; }
    /// Call it in each frame: the hint moves there quickly, but without a leap.
    void SetStartPosition(glm::vec2 place);
    /// Updates the position of this hint, which rises. It stays above `newer` if both started at the same place.
    void StandAbove(const UIHint* newer);
    /// Updates the position of this hint, which rises. It stays below `older`, unless that is null.
    void StandBelow(const UIHint* older);
    bool IsPinned() const { return words_.IsPinned; }
    bool IsLeaving() const { return isLeaving_; }
    void Leave();  // fades out now, before its time has ended

private:
    Routine Play();
    void Fade(float alpha, const Tween& how) const;
    void MoveToHeight(float height);

    UIHintWords words_;
    double shownAt_ = 0;
    float height_ = 0;    // how far the hint has risen
    float ceiling_ = 0;   // the maximum height, to stay below an older hint
    float standing_ = 0;  // the height at which it is shown
    bool isLeaving_ = false;
};

}  // namespace kestrova::ui
