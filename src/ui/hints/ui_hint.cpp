#include "ui/hints/ui_hint.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "ui/text/reading_time.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHint)

constexpr float showingTime = 0.5f;
constexpr float fadingInTime = 2.f / 15;

void UIHint::Show(UIHintWords words) {
    words_ = std::move(words);
    shownAt_ = GameClock().SeenNow;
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

/// Fades the hint in and out. In between it stays opaque until the player has had time to read it.
Routine UIHint::Play() {
    const float fadingOutTime = std::min(words_.DisappearingTime, 0.6f);
    Fade(1, {.Time = fadingInTime});
    Tweens::Vary(Object(), 0, words_.Height, [this](float height) { height_ = height; },
                 {.Name = "Hint.Rise", .Time = words_.AppearingTime, .Ease = Ease::OutCubic});
    const float stands = words_.AppearingTime + std::max(showingTime, words_.DisappearingTime);
    // Counts real seconds: the game clock of a battle is up to three times as fast.
    const double end =
        GameClock().SeenNow + std::max(double(stands - fadingOutTime), SecondsToRead(words_.Text));
    co_await Until([end] { return GameClock().SeenNow >= end; });
    // The background fades last: without it, the text would be unreadable on top of other text.
    if (!isLeaving_) {
        FadeTo(*Message, 0, {.Time = fadingOutTime, .Ease = Ease::InQuad});
        FadeTo(*Ground, 0, {.Time = fadingOutTime, .Ease = Ease::InExpo});
    }
    co_await Seconds(fadingOutTime);
    ShowFinished.Raise(*this);
}

void UIHint::Fade(float alpha, const Tween& how) const {
    FadeTo(*Message, alpha, how);
    FadeTo(*Ground, alpha, how);
}

bool UIHint::WasRead() const {
    constexpr double notice = 2;  // minimum time in seconds, even for a single word
    return GameClock().SeenNow - shownAt_ >= std::max(notice, SecondsToRead(words_.Text));
}

void UIHint::SetStartPosition(glm::vec2 place) {
    constexpr float speed = 500;  // units per second
    const float farthest = speed * GameClock().RealDelta;
    words_.From = {place.x, words_.From.y + glm::clamp(place.y - words_.From.y, -farthest, farthest)};
}

void UIHint::Leave() {
    isLeaving_ = true;
    Fade(0, {.Time = fadingInTime});
}

void UIHint::StandAbove(const UIHint* newer) {
    if (newer && newer->words_.From == words_.From)
        height_ = std::max(height_, newer->height_ + words_.Spacing);
    MoveToHeight(height_);
}

void UIHint::StandBelow(const UIHint* older) {
    constexpr float speed = 300;  // units per second, to move up when the older hint has gone
    ceiling_ = older ? older->standing_ - words_.Spacing
                     : std::min(ceiling_ + speed * GameClock().Delta, words_.Height);
    MoveToHeight(std::min(height_, ceiling_));
}

void UIHint::MoveToHeight(float height) {
    standing_ = height;
    Object().SetPosition({words_.From + glm::vec2(0, height), Object().World().Position.z});
    // Resizes the background in each call, because the text gets its size only in the first layout.
    constexpr glm::vec2 margin{36, 1};
    const glm::vec2 text = Message->PrintedSize();
    // As high for a long text with smaller letters
    Ground->Resize(glm::vec2(text.x, std::max(text.y, words_.FontSize)) + margin);
}

}  // namespace kestrova::ui
