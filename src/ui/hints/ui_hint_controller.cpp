#include "ui/hints/ui_hint_controller.h"

#include "engine/templates/register_component.h"
#include "ui/popups/open_popups.h"
#include "ui/screens/marks.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHintController)

constexpr float usualFontSize = 22;

/// Below the top bar there is room for one message only: a window or a soldier's file begins there.
static bool IsAlone() {
    const Handle<MenuScreen> screen = MenuScreensController::CurrentScreen();
    return IsAnyPopupOpen() || (screen && !screen->IsGestureNavigationEnabled);
}

void UIHintController::Created() { idle_.emplace(Hint, CreateObject("Idle", Object())); }

glm::vec2 UIHintController::Start() const { return Place() - glm::vec2(0, FinalHintHeightOffset); }

glm::vec2 UIHintController::Place() const {
    constexpr float belowHeader = 19;  // half a line and a gap
    const glm::vec3 home = Object().World().Position;
    return {home.x, std::min(home.y + FinalHintHeightOffset, Header::Bottom() - belowHeader)};
}

void UIHintController::ShowHint(const std::string& message, const Color& color) {
    const Handle<UIHintController> hints = Instance();
    if (!hints) return;
    for (const Handle<UIHint>& each : hints->active_) {  // said again, but not twice at a time
        if (!each->IsUnderCeiling() || !each->Says(message)) continue;
        if (!each->HasStarted()) return;
        each->Leave();
    }
    hints->Show(hints->Start(), message, color,
                {.Height = hints->FinalHintHeightOffset,
                 .Spacing = hints->MinOffsetBetweenHints,
                 .IsUnderCeiling = true,
                 .FontSize = usualFontSize,
                 .AppearingTime = UIHint::AppearingTime,
                 .DisappearingTime = UIHint::DisappearingTime});
}

void UIHintController::ShowHint(SceneObject& above, const std::string& message, const Color& color,
                                float fontSize, float appearingTime, float disappearingTime) {
    if (const Handle<UIHintController> hints = Instance())
        hints->Show(above.World().Position, message, color,
                    {.Height = 47,
                     .Spacing = 38,
                     .FontSize = fontSize,
                     .AppearingTime = appearingTime,
                     .DisappearingTime = disappearingTime});
}

void UIHintController::Show(glm::vec2 from, const std::string& message, const Color& color,
                            UIHintMotion motion) {
    if (message.empty()) return;
    const float delayBetweenHints = motion.IsUnderCeiling && IsAlone() ? 1.2f : 0.2f;  // each can be read
    lastDelay_ = (active_.empty() ? 0 : delayBetweenHints) + std::max(lastDelay_, 0.f);
    motion.Delay = lastDelay_;
    const Handle<UIHint> hint = idle_->GetObject(Object());
    active_.push_back(hint);
    finished_ += hint->ShowFinished.Once([this](UIHint& done) { Finish(done); });
    hint->Show(from, message, color, motion);
}

void UIHintController::Finish(UIHint& hint) {
    std::erase(active_, Handle<UIHint>(hint));
    idle_->PlaceToPool(hint);
}

void UIHintController::LateFrame() {
    lastDelay_ -= GameClock().Delta;
    const UIHint* newer = nullptr;
    for (auto each = active_.rbegin(); each != active_.rend(); ++each) {
        if (!(*each)->HasStarted() || (*each)->IsUnderCeiling()) continue;
        (*each)->StandAbove(newer);
        newer = each->Get();
    }
    const int mostAtATime = AreDotsShown() ? 0 : IsAlone() ? 1 : 4;  // of a dozen soldiers who are well again
    int stays = 0;
    UIHint *older = nullptr, *oldest = nullptr;  // above them is the player's purse
    for (const Handle<UIHint>& each : active_) {
        if (!each->HasStarted() || !each->IsUnderCeiling()) continue;
        each->StandBelow(older);
        if (each->IsLeaving()) continue;
        older = each.Get();
        if (!stays++) oldest = older;
    }
    if (stays > mostAtATime) oldest->Leave();
}

void ShowHint(const char* key, const char* color) {
    UIHintController::ShowHint(Loc::GetTranslation("Hints", key), Color::Named(color));
}

}  // namespace kestrova::ui
