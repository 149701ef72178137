#include "ui/controls/switch.h"

#include "engine/templates/register_component.h"

namespace kestrova::ui {

REGISTER_COMPONENT(Switch)

constexpr float wayOfKnob = 42;  // distance that the knob slides, in units
// The switch changes its state if the knob was dragged at least this share of its way
constexpr float enough = 0.3f;

void Switch::Enabled() {
    Toggle::Enabled();
    isSliding_ = false;
    place_.reset();
}

void Switch::LateFrame() {
    constexpr float slides = 0.1f;  // seconds
    constexpr glm::vec4 unlit{0.58f, 0.64f, 0.69f, 1};
    const float goal = isSliding_ ? pull_ : Value ? 1 : 0, step = GameClock().RealDelta / slides;
    if (!place_) place_ = goal;
    else *place_ += std::clamp(goal - *place_, -step, step);
    Knob->Object().SetLocalPosition({(*place_ - 0.5f) * wayOfKnob, 0, 0});
    Knob->Color = glm::mix(unlit, glm::vec4(1), *place_);
    Lit->Alpha = *place_;
}

void Switch::Pressed(Pointer& pointer, bool isDown) {
    if (isDown) pointer.Capture();
    else if (std::exchange(isSliding_, false)) Set(pull_ > (Value ? 1 - enough : enough));
}

void Switch::Dragged(Pointer& pointer) {
    isSliding_ = true;
    const Affine toSwitch = Affine(Object().World()).Inverse();
    const float way = toSwitch(pointer.Position).x - toSwitch(pointer.Start).x;
    pull_ = std::clamp((Value ? 1 : 0) + way / wayOfKnob, 0.f, 1.f);
}

void Switch::Clicked(Pointer& pointer) {
    if (!pointer.IsDragged) Toggle::Clicked(pointer);
}

}  // namespace kestrova::ui
