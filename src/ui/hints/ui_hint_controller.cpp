#include "ui/hints/ui_hint_controller.h"

#include "engine/input/gestures.h"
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

void UIHintController::Created() {
    idle_.emplace(Hint, CreateObject("Idle", Object()));
    const auto touch = [this] { touchedAt_ = GameClock().Now; };
    Listen(SingleFingerGestures::Pressed, touch);
    Listen(Input::Back, touch);
}

glm::vec2 UIHintController::Start() const { return Place() - glm::vec2(0, FinalHintHeightOffset); }

glm::vec2 UIHintController::Place() const {
    constexpr float belowHeader = 19;  // half a line and a gap
    const glm::vec3 home = Object().World().Position;
    return {home.x, std::min(home.y + FinalHintHeightOffset, Header::Bottom() - belowHeader)};
}

void UIHintController::ShowHint(const std::string& message, const Color& color) {
    const Handle<UIHintController> hints = Instance();
    if (!hints) return;
    const auto isSame = [&](const UIHintWords& each) { return each.IsUnderCeiling && each.Text == message; };
    std::erase_if(hints->waiting_, isSame);  // said again, but not twice at a time
    for (const Handle<UIHint>& each : hints->active_)
        if (isSame(each->Words())) each->Leave();
    hints->Say({.Text = message,
                .TextColor = color,
                .Height = hints->FinalHintHeightOffset,
                .Spacing = hints->MinOffsetBetweenHints,
                .IsUnderCeiling = true,
                .FontSize = usualFontSize,
                .AppearingTime = UIHint::AppearingTime,
                .DisappearingTime = UIHint::DisappearingTime});
}

void UIHintController::ShowHint(SceneObject& above, const std::string& message, const Color& color,
                                float fontSize, float appearingTime, float disappearingTime) {
    if (const Handle<UIHintController> hints = Instance())
        hints->Say({.Text = message,
                    .TextColor = color,
                    .From = above.World().Position,
                    .Height = 47,
                    .Spacing = 38,
                    .FontSize = fontSize,
                    .AppearingTime = appearingTime,
                    .DisappearingTime = disappearingTime});
}

void UIHintController::Say(UIHintWords words) {
    if (!words.Text.empty()) waiting_.push_back(std::move(words));
}

void UIHintController::Show(UIHintWords words) {
    constexpr float delayBetweenHints = 0.2f;
    nextAt_ = GameClock().Now + delayBetweenHints;
    if (words.IsUnderCeiling) words.From = Start();
    const Handle<UIHint> hint = idle_->GetObject(Object());
    active_.push_back(hint);
    finished_ += hint->ShowFinished.Once([this](UIHint& done) { Finish(done); });
    hint->Show(std::move(words));
}

void UIHintController::Finish(UIHint& hint) {
    std::erase(active_, Handle<UIHint>(hint));
    idle_->PlaceToPool(hint);
}

void UIHintController::LateFrame() {
    const UIHint* newer = nullptr;
    for (auto each = active_.rbegin(); each != active_.rend(); ++each) {
        if ((*each)->IsUnderCeiling()) continue;
        (*each)->StandAbove(newer);
        newer = each->Get();
    }
    int stays = 0;
    UIHint *older = nullptr, *oldest = nullptr;  // above them is the player's purse
    for (const Handle<UIHint>& each : active_) {
        if (!each->IsUnderCeiling()) continue;
        each->RiseFrom(older ? older->Words().From : Start());  // a title may have come since
        each->StandBelow(older);
        if (each->IsLeaving()) continue;
        older = each.Get();
        if (!stays++) oldest = older;
    }
    const int mostAtATime = AreDotsShown() ? 0 : IsAlone() ? 1 : 4;  // of a dozen soldiers who are well again
    if (stays > mostAtATime) MakeRoom(*oldest);
    else ShowNext(mostAtATime - stays, oldest);
    KeepAttentionToWhatIsNew();
}

/// What comes by itself would cover it: it waits until the player has taken notice, or goes on.
void UIHintController::KeepAttentionToWhatIsNew() {
    const bool isNew = std::ranges::any_of(active_, [this](const Handle<UIHint>& each) {
        return each->IsUnderCeiling() && !each->IsLeaving() && each->ShownAt() > touchedAt_ &&
               !each->WasRead();
    });
    if (!isNew) attention_.reset();
    else if (!attention_) attention_ = KeepAttention();
}

/// The player will miss it, unless he has gone on himself: then it would come too late.
void UIHintController::MakeRoom(UIHint& hint) {
    if (!hint.WasRead() && hint.ShownAt() >= touchedAt_) waiting_.push_back(hint.Words());
    hint.Leave();
}

/// What is said since he touched the screen answers him: it comes first, and waits for nothing that he has seen before.
void UIHintController::ShowNext(int room, UIHint* oldest) {
    const auto isAnswer = [this](const UIHintWords& each) { return each.SaidAt >= touchedAt_; };
    const auto next = std::ranges::min_element(waiting_, {}, [&](const UIHintWords& each) {
        return std::pair(each.IsUnderCeiling, !isAnswer(each));
    });
    if (next == waiting_.end() || GameClock().Now < nextAt_) return;
    if (room > 0 || !next->IsUnderCeiling) {
        const UIHintWords words = *next;
        waiting_.erase(next);
        Show(words);
    } else if (oldest && (oldest->WasRead() || (isAnswer(*next) && oldest->ShownAt() < touchedAt_))) {
        oldest->Leave();
    }
}

void ShowHint(const char* key, const char* color) {
    UIHintController::ShowHint(Loc::GetTranslation("Hints", key), Color::Named(color));
}

}  // namespace kestrova::ui
