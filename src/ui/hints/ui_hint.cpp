#include "ui/hints/ui_hint.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHint)

constexpr float showingTime = 0.5f;
constexpr float fadingInTime = 2.f / 15;

void UIHint::Show(UIHintWords words) {
    words_ = std::move(words);
    shownAt_ = GameClock().Now;
    height_ = 0;
    ceiling_ = words_.Height;
    isLeaving_ = false;
    Message->Text = words_.Text;
    Message->Color = glm::vec4(glm::vec3(words_.TextColor), 1);
    Message->Size = words_.FontSize;
    Message->Alpha = Ground->Alpha = 0;
    StandAbove(nullptr);
    StartRoutine(Play());
}

Routine UIHint::Play() {
    Fade(1, {.Time = fadingInTime});
    Tweens::Vary(Object(), 0, words_.Height, [this](float height) { height_ = height; },
                 {.Name = "Hint.Rise", .Time = words_.AppearingTime, .Ease = Ease::OutCubic});
    co_await Seconds(words_.AppearingTime + std::max(showingTime - words_.DisappearingTime, 0.f));
    if (!isLeaving_) {  // its ground goes last: words on top of a title could not be read
        FadeTo(*Message, 0, {.Time = words_.DisappearingTime, .Ease = Ease::InQuad});
        FadeTo(*Ground, 0, {.Time = words_.DisappearingTime, .Ease = Ease::InExpo});
    }
    co_await Seconds(words_.DisappearingTime);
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
    if (newer && newer->words_.From == words_.From)
        height_ = std::max(height_, newer->height_ + words_.Spacing);
    Stand(height_);
}

void UIHint::StandBelow(const UIHint* older) {
    constexpr float speed = 300;  // follows when the older one is gone
    ceiling_ = older ? older->standing_ - words_.Spacing
                     : std::min(ceiling_ + speed * GameClock().Delta, words_.Height);
    Stand(std::min(height_, ceiling_));
}

void UIHint::Stand(float height) {
    standing_ = height;
    Object().SetPosition({words_.From + glm::vec2(0, height), Object().World().Position.z});
    constexpr glm::vec2 margin{36, 5};  // the text has its size with the first layout
    Ground->Resize(Message->PrintedSize() + margin);
}

}  // namespace kestrova::ui
