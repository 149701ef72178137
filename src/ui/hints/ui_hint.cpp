#include "ui/hints/ui_hint.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "ui/show/progress.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHint)

constexpr float showingTime = 0.5f;
constexpr float fadingInTime = 2.f / 15;

void UIHint::Show(glm::vec2 from, const std::string& message, const Color& color, UIHintMotion motion) {
    from_ = from;
    motion_ = motion;
    height_ = 0;
    ceiling_ = motion.Height;
    isLeaving_ = false;
    Message->Text = message;
    Message->Color = glm::vec4(glm::vec3(color), 1);
    Message->Size = motion.FontSize;
    Message->Alpha = Ground->Alpha = 0;
    StandAbove(nullptr);
    StartRoutine(Play());
}

Routine UIHint::Play() {
    co_await Seconds(motion_.Delay);
    if (motion_.IsUnderCeiling) co_await Until([] { return !AreDotsShown(); });  // they take its place
    Fade(1, {.Time = fadingInTime});
    Tweens::Vary(Object(), 0, motion_.Height, [this](float height) { height_ = height; },
                 {.Name = "Hint.Rise", .Time = motion_.AppearingTime, .Ease = Ease::OutCubic});
    co_await Seconds(motion_.AppearingTime + std::max(showingTime - motion_.DisappearingTime, 0.f));
    if (!isLeaving_) {  // its ground goes last: words on top of a title could not be read
        FadeTo(*Message, 0, {.Time = motion_.DisappearingTime, .Ease = Ease::InQuad});
        FadeTo(*Ground, 0, {.Time = motion_.DisappearingTime, .Ease = Ease::InExpo});
    }
    co_await Seconds(motion_.DisappearingTime);
    ShowFinished.Raise(*this);
}

void UIHint::Fade(float alpha, const Tween& how) const {
    FadeTo(*Message, alpha, how);
    FadeTo(*Ground, alpha, how);
}

void UIHint::Leave() {
    isLeaving_ = true;
    Fade(0, {.Time = fadingInTime});
}

void UIHint::StandAbove(const UIHint* newer) {
    if (newer && newer->from_ == from_) height_ = std::max(height_, newer->height_ + motion_.Spacing);
    Stand(height_);
}

void UIHint::StandBelow(const UIHint* older) {
    constexpr float speed = 300;  // follows when the older one is gone
    ceiling_ = older ? older->standing_ - motion_.Spacing
                     : std::min(ceiling_ + speed * GameClock().Delta, motion_.Height);
    Stand(std::min(height_, ceiling_));
}

void UIHint::Stand(float height) {
    standing_ = height;
    Object().SetPosition({from_ + glm::vec2(0, height), Object().World().Position.z});
    constexpr glm::vec2 margin{36, 5};  // the text has its size with the first layout
    Ground->Resize(Message->PrintedSize() + margin);
}

}  // namespace kestrova::ui
