#include "engine/ui/controls.h"

#include "engine/input/input.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"

namespace kestrova {

REGISTER_COMPONENT(Button)
REGISTER_COMPONENT(Toggle)
REGISTER_COMPONENT(Slider)

std::vector<Toggle*> Toggle::all_;

void Button::Created() {
    if (!Target) Target = Object().Get<Widget>();
    ShowState(true);
}

void Button::ShowState(bool atOnce) {
    if (!Target) return;
    const bool canBePressed = IsInteractable && Ui::Get().IsUnlocked(Object());
    const Color& wanted = !canBePressed                   ? DisabledColor
                          : isDown_                       ? PressedColor
                          : isOver_ && Input::IsMouseUsed ? HoverColor
                                                          : NormalColor;
    const bool isDone = atOnce || FadeTime <= 0;
    const float share = isDone ? 1 : std::min(1.f, GameClock().RealDelta / FadeTime);
    Target->Color = glm::mix(glm::vec4(Target->Color), glm::vec4(wanted), share);
}

void Button::Pressed(Pointer&, bool isDown) { isDown_ = isDown; }

void Button::Clicked(Pointer&) {
    if (IsInteractable) Click.Raise();
}

void Toggle::ShowMark() const {
    if (Mark) Mark->Alpha = Value ? 1.f : 0.f;
}

void Toggle::Set(bool value, bool isSilent) {
    if (value == Value) return;
    Value = value;
    ShowMark();
    if (value && Group != 0) {
        std::vector<Handle<Toggle>> others;
        for (Toggle* each : all_)
            if (each != this && each->Group == Group) others.push_back(each);
        for (const Handle<Toggle>& each : others)
            if (each) each->Set(false, isSilent);
    }
    if (!isSilent) Changed.Raise(value);
}

void Toggle::Clicked(Pointer&) {
    if (Group == 0 || !Value) Set(!Value);
}

void Slider::Set(float value) {
    value = glm::clamp(value, 0.f, 1.f);
    if (std::exchange(Value, value) != value) Changed.Raise(value);
}

void Slider::LateFrame() {
    if (Foreground) Foreground->Fill = Value;
    if (const Handle<Rect> rect = RectOf(Object()); Thumb && rect) {
        const Box box = rect->LocalBox();
        Thumb->Object().SetLocalPosition({glm::mix(box.Min.x, box.Max.x, Value), 0, 0});
    }
}

void Slider::Pressed(Pointer& pointer, bool isDown) {
    if (isDown) Dragged(pointer);
}

void Slider::Dragged(Pointer& pointer) {
    pointer.Capture();
    const Box box = RectOf(Object())->LocalBox();
    const float x = Affine(Object().World()).Inverse()(pointer.Position).x;
    Set((x - box.Min.x) / box.Size().x);
}

}  // namespace kestrova
