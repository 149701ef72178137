#include "ui/hints/ui_hint.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHint)

constexpr float showingTime = 0.5f;
constexpr float fadingInTime = 2.f / 15;

void UIHint::Show(glm::vec2 from, const std::string& message, const Color& color, UIHintMotion motion) {
    from_ = from;
    motion_ = motion;
    height_ = 0;
    isRead_ = false;
    Message->Text = message;
    Message->Color = glm::vec4(glm::vec3(color), 1);
    Message->Size = motion.FontSize;
    Message->Alpha = Ground->Alpha = 0;
    StandAbove(nullptr);
    StartRoutine(Play());
}

Routine UIHint::Play() {
    co_await Seconds(motion_.Delay);
    Fade(1, {.Time = fadingInTime});
    Tweens::Vary(Object(), 0, motion_.Height, [this](float height) { height_ = height; },
                 {.Name = "Hint.Rise", .Time = motion_.AppearingTime, .Ease = Ease::OutCubic});
    co_await Seconds(motion_.AppearingTime + std::max(showingTime - motion_.DisappearingTime, 0.f));
    isRead_ = true;
    Fade(0, {.Time = motion_.DisappearingTime, .Ease = Ease::InQuad});
    co_await Seconds(motion_.DisappearingTime);
    ShowFinished.Raise(*this);
}

void UIHint::Fade(float alpha, const Tween& how) const {
    FadeTo(*Message, alpha, how);
    FadeTo(*Ground, alpha, how);
}

void UIHint::MakeRoom() const {
    if (isRead_) Fade(0, {.Time = fadingInTime});
}

void UIHint::StandAbove(const UIHint* newer) {
    if (newer && newer->from_ == from_) height_ = std::max(height_, newer->height_ + motion_.Spacing);
    Object().SetPosition({from_ + glm::vec2(0, height_), Object().World().Position.z});
    constexpr glm::vec2 margin{48, 16};  // the text has its size with the first layout
    Ground->Resize(Message->PrintedSize() + margin);
}

}  // namespace kestrova::ui
