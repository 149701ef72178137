#include "ui/hints/ui_hint_controller.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHintController)

constexpr float rises = 0.4f, appears = 0.13f, stays = 1.2f, fades = 1.6f;  // seconds

void UIHintController::ShowHint(const std::string& message, const Color& color) {
    const Handle<UIHintController> hints = Instance();
    if (!hints || message.empty()) return;
    const Handle<Label> hint = hints->Hint.Create<Label>(hints->Object());
    hint->Text = message;
    hint->Color = color;
    hint->Alpha = 0;
    hints->shown_.push_back(hint);
    hints->StartRoutine(hints->Play(hint));
}

Routine UIHintController::Play(Handle<Label> hint) {
    std::erase(shown_, Handle<Label>());
    for (std::size_t i = 0; i < shown_.size(); ++i) {  // those before make room
        const float height = FinalHintHeightOffset + MinOffsetBetweenHints * float(shown_.size() - 1 - i);
        SlideTo(shown_[i]->Object(), {0, height}, {.Time = rises, .Ease = Ease::OutCubic});
    }
    FadeTo(*hint, 1, {.Time = appears});
    co_await Seconds(rises + stays);
    FadeTo(*hint, 0, {.Time = fades});
    co_await Seconds(fades);
    std::erase(shown_, hint);
    hint->Object().Destroy();
}

}  // namespace kestrova::ui
