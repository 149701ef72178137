#include "ui/hints/ui_hint_controller.h"

#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "platform/links.h"
#include "ui/popups/open_popups.h"
#include "ui/screens/screen_markers.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/hints.h"
#include "ui/show/progress.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(UIHintController)

constexpr float usualFontSize = 21;

/// True if there is room for only one message below the top bar, because a popup or a full screen begins there.
static bool HasRoomForOneMessage() {
    const Handle<MenuScreen> screen = MenuScreensController::CurrentScreen();
    return IsAnyPopupOpen() || (screen && !screen->IsGestureNavigationEnabled);
}

void UIHintController::Created() {
    idle_.emplace(Hint, CreateObject("Idle", Object()));
    const auto touch = [this] { touchedAt_ = GameClock().SeenNow; };
    Listen(SingleFingerGestures::Pressed, touch);
    Listen(Input::Back, touch);
    Listen(platform::Links::Failed, [](const std::string& address) {
        if (address.starts_with("mailto:")) ui::ShowHint("NoMailProgram");
    });
}

glm::vec2 UIHintController::Start() const { return MessagePosition() - glm::vec2(0, FinalHintHeightOffset); }

glm::vec2 UIHintController::MessagePosition() const {
    constexpr float belowHeader = 19;  // units: half a line and a gap
    const glm::vec3 home = Object().World().Position;
    return {home.x, std::min(home.y + FinalHintHeightOffset, Header::Bottom() - belowHeader)};
}

void UIHintController::ShowHint(const std::string& message, const Color& color) {
    const Handle<UIHintController> hints = Instance();
    if (!hints) return;
    const auto isSame = [&](const UIHintWords& each) { return each.IsPinned && each.Text == message; };
    std::erase_if(hints->waiting_, isSame);  // a repeated message replaces the previous one
    for (const Handle<UIHint>& each : hints->active_)
        if (isSame(each->Words())) each->Leave();
    hints->Enqueue({.Text = message,
                    .TextColor = color,
                    .Height = hints->FinalHintHeightOffset,
                    .Spacing = hints->MinOffsetBetweenHints,
                    .IsPinned = true,
                    .FontSize = usualFontSize,
                    .AppearingTime = UIHint::AppearingTime,
                    .DisappearingTime = UIHint::DisappearingTime});
}

void UIHintController::ShowHint(SceneObject& above, const std::string& message, const Color& color,
                                float fontSize, float appearingTime, float disappearingTime) {
    if (const Handle<UIHintController> hints = Instance())
        hints->Enqueue({.Text = message,
                        .TextColor = color,
                        .From = above.World().Position,
                        .Height = 47,
                        .Spacing = 38,
                        .FontSize = fontSize,
                        .AppearingTime = appearingTime,
                        .DisappearingTime = disappearingTime});
}

void UIHintController::Enqueue(UIHintWords words) {
    if (!words.Text.empty()) waiting_.push_back(std::move(words));
}

void UIHintController::Show(UIHintWords words) {
    constexpr float delayBetweenHints = 0.2f;
    nextAt_ = GameClock().SeenNow + delayBetweenHints;
    if (words.IsPinned) words.From = Start();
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
    HideOutdated();
    const UIHint* newer = nullptr;
    for (auto each = active_.rbegin(); each != active_.rend(); ++each) {
        if ((*each)->IsPinned()) continue;
        (*each)->StandAbove(newer);
        newer = each->Get();
    }
    int stays = 0;
    UIHint *older = nullptr, *oldest = nullptr;  // the oldest is at the top, the newest at the bottom
    for (const Handle<UIHint>& each : active_) {
        if (!each->IsPinned()) continue;
        each->SetStartPosition(older ? older->Words().From
                                     : Start());  // a header may have appeared since the hint was shown
        each->StandBelow(older);
        if (each->IsLeaving()) continue;
        older = each.Get();
        if (!stays++) oldest = older;
    }
    const int mostAtATime = AreDotsShown()           ? 0
                            : HasRoomForOneMessage() ? 1
                                                     : 3;  // a fourth covers the countdown to new recruits
    if (stays > mostAtATime) HideToMakeRoom(*oldest);
    else ShowNext(mostAtATime - stays, oldest);
    DelayPopupsWhileUnread();
}

/// Hides messages from before the tap that has opened another screen or closed a popup. Most say why an earlier tap did
/// nothing: on a mission's briefing, "You have won this one already" would be wrong.
void UIHintController::HideOutdated() {
    const Handle<MenuScreen> screen = MenuScreensController::CurrentScreen();
    const bool isSameScreen = std::exchange(screen_, screen) == screen;
    const Handle<Popup> popup = std::exchange(popup_, TopPopup());
    if (isSameScreen && (!popup || popup->IsActive())) return;
    for (const Handle<UIHint>& each : active_)
        if (each->IsPinned() && !each->IsLeaving() && each->ShownAt() < touchedAt_) each->Leave();
}

/// Delays popups that open by themselves, because they would cover a new message. Ends when the player has had time to
/// read the message, or touches the screen.
void UIHintController::DelayPopupsWhileUnread() {
    const bool isNew = std::ranges::any_of(active_, [this](const Handle<UIHint>& each) {
        return each->IsPinned() && !each->IsLeaving() && each->ShownAt() > touchedAt_ && !each->WasRead();
    });
    if (!isNew) attention_.reset();
    else if (!attention_) attention_ = KeepAttention();
}

/// Hides this message to make room for others. If the player had no time to read it, it is queued again, unless he has
/// touched the screen since it appeared: then it would come too late.
void UIHintController::HideToMakeRoom(UIHint& hint) {
    if (!hint.WasRead() && hint.ShownAt() >= touchedAt_) waiting_.push_back(hint.Words());
    hint.Leave();
}

/// Shows the next queued message if there is room for it. Messages that were queued since the player's last touch are
/// answers to this touch: they come first, and replace messages from before the touch at once.
void UIHintController::ShowNext(int room, UIHint* oldest) {
    const auto isAnswer = [this](const UIHintWords& each) { return each.SaidAt >= touchedAt_; };
    const auto next = std::ranges::min_element(
        waiting_, {}, [&](const UIHintWords& each) { return std::pair(each.IsPinned, !isAnswer(each)); });
    if (next == waiting_.end() || GameClock().SeenNow < nextAt_) return;
    if (room > 0 || !next->IsPinned) {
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
