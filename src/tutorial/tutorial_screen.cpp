#include "tutorial/tutorial_screen.h"

#include "engine/input/input.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"
#include "engine/ui/world_mark.h"
#include "foundation/logger.h"
#include "tutorial/spot.h"
#include "ui/screens/screen_markers.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::tutorial {

REGISTER_COMPONENT(ListeningPlane)
REGISTER_COMPONENT(TutorialMessageView)
REGISTER_COMPONENT(TutorialScreen)

using configuration::TutorialTextMessageActor;
using configuration::TutorialTextMessageActorPosition;
using configuration::TutorialTextMessagePosition;
using ui::AudioKeys::UISfx;

namespace {

struct Speaker {
    const char* Name;
    const char* Portrait;
};
Speaker SpeakerOf(TutorialTextMessageActor actor) {
    switch (actor) {
        case TutorialTextMessageActor::AgentL: return {"PersonNameGirl", "AgentLPortrait"};
        case TutorialTextMessageActor::Dog: return {"PersonNameDog", "TarvikPortrait"};
        case TutorialTextMessageActor::Commando: return {"PersonNameCommando", "CommandoPortrait"};
        case TutorialTextMessageActor::Sniper: return {"PersonNameSniper", "SniperPortrait"};
        case TutorialTextMessageActor::Rocketeer: return {"PersonNameRocketeer", "RocketeerPortrait"};
    }
    return {"", ""};
}

}  // namespace

void TutorialMessageView::Show(const TutorialTextMessage& message) {
    const Speaker speaker = SpeakerOf(message.MessageActor);
    Title->Text = ui::Loc::GetTranslation("Tutorial", speaker.Name);
    Message->Text = ui::Loc::GetTranslation("Tutorial", message.MessageKey);
    if (*speaker.Portrait) Portrait->Image = speaker.Portrait;
    Logger::Log(Format("Show tutorial message of type StoryMessage: {0}.", Message->Text),
                DebugGroup::TUTORIAL);
}

void TutorialMessageView::Frame() { Hint->Object().SetActive(TutorialScreen::Instance()->IsReadable()); }

/// The beginning of a tap decides whether it counts: a slow finger may be lifted when the message has become readable.
void ListeningPlane::Pressed(Pointer& finger, bool isDown) {
    if (isDown && !TutorialScreen::Instance()->IsReadable()) finger.IgnoreClick();
}

void ListeningPlane::Clicked(Pointer& finger) { TutorialScreen::Instance()->Tapped(finger); }

void TutorialScreen::Created() {
    HideMessage();
    SetInputBlocked(false);
}

bool TutorialScreen::IsReadable() const { return IsInputBlocked() && GameClock().SeenNow >= readableAt_; }

void TutorialScreen::Continue() {
    if (IsReadable()) ScreenClick.Raise(false);
}

void TutorialScreen::Tapped(const Pointer& finger) {
    if (!IsReadable()) return;
    tapped_ = FindTappedButton(finger);
    tappedAt_ = GameClock().Frame;
    ScreenClick.Raise(bool(tapped_));
    if (IsInputBlocked()) return;
    catching_.Stop();  // the end of an earlier message's routine would let the taps through
    catching_ = StartRoutine(CatchFurtherTaps());
}

/// Catches the taps that go on at the same place, until they pause. They would reach what the message has left free, and
/// hire a recruit.
Routine TutorialScreen::CatchFurtherTaps() {
    // As for a price that appears under quick taps, see Taps
    constexpr double longestPause = 0.6, longest = 3;
    constexpr float onePlace = 80;
    const auto fingersPlace = [] { return Ui::Get().ToUnits(Input::Pointer()); };
    const glm::vec2 place = fingersPlace();
    const double end = GameClock().SeenNow + longest;
    double tappedAt = GameClock().SeenNow;
    TapCatcher->SetEnabled(true);
    co_await Until([&] {
        const double now = GameClock().SeenNow;
        if (Input::IsPressed() && glm::distance(fingersPlace(), place) < onePlace) tappedAt = now;
        return now >= std::min(tappedAt + longestPause, end);
    });
    TapCatcher->SetEnabled(IsInputBlocked());
}

/// The button that the player has tapped, outside the message. Null if he has tapped something else. Ignores buttons
/// with a price: the message asked for a tap anywhere, and that must not buy anything.
Handle<Button> TutorialScreen::FindTappedButton(const Pointer& finger) const {
    if (!IsMessageVisible() || Spot::Of(shown_->Object()).Touches({finger.Position})) return {};
    TapCatcher->SetEnabled(false);
    const Handle<SceneObject> object = Ui::Get().Pick(finger.Position);
    const bool hasDrifted = object != Ui::Get().Pick(finger.Start);
    TapCatcher->SetEnabled(true);
    if (!object || hasDrifted) return {};
    const Handle<Hitbox> box = object->Get<Hitbox>();
    const Handle<Button> button = object->Get<Button>();
    const bool isBright = button && button->Target && button->Target->Object().Get<Sprite>();
    return isBright && box && !box->IsPriced() ? button : nullptr;
}

/// Passes the player's tap on to the tapped button, unless the lesson's next step blocks it. Does so before that step is
/// drawn: the tap may end it, and its message would only flash.
void TutorialScreen::LateFrame() {
    constexpr std::uint64_t longestPause = 2;  // in frames; some steps have no message
    if (!tapped_ || (!IsMessageVisible() && GameClock().Frame < tappedAt_ + longestPause)) return;
    const Handle<Button> button = std::exchange(tapped_, {});
    if (!button->Object().IsActive() || IsInputBlocked() || !Ui::Get().IsUnlocked(button->Object())) return;
    Pointer finger;
    button->Clicked(finger);
}

/// Fades the message box in. `goesOn`: the box has just shown another message, so it stays visible without an
/// animation.
static void Appear(SceneObject& box, bool goesOn) {
    constexpr float smaller = 0.9f, seconds = 0.18f;
    const float scale = goesOn ? 1 : smaller;
    Rect& rect = *RectOf(box);
    rect.Alpha = goesOn ? 1.f : 0.f;
    box.SetLocalScale({scale, scale, 1});
    if (goesOn) return;
    FadeTo(rect, 1, {.Time = seconds, .IsRealTime = true});
    ScaleTo(box, 1, {.Time = seconds, .Ease = Ease::OutCubic, .IsRealTime = true});
}

void TutorialScreen::ShowMessage(const TutorialTextMessage& message) {
    // Seconds until taps count. When the first message appears, the player may be about to tap a button by habit, and
    // again if nothing happens: that must not close the message unread. He expects the messages that follow.
    constexpr double firstLook = 1.5, nextLook = 0.5;
    HideMessage();
    if (message.MessageKey.empty()) return;
    const bool isLeft = message.MessageActorPosition == TutorialTextMessageActorPosition::Left;
    const Handle<TutorialMessageView> before = std::exchange(shown_, isLeft ? LeftMessage : RightMessage);
    const bool goesOn = hiddenAt_ == GameClock().Frame;
    readableAt_ = GameClock().SeenNow + (goesOn ? nextLook : firstLook);
    shown_->Object().SetActive(true);
    shown_->Show(message);
    shown_->Hint->Object().SetActive(false);
    Place(shown_->Object(), message.MessagePosition);
    Appear(shown_->Object(), goesOn && shown_ == before);
    if (std::exchange(speaker_, message.MessageActor) == message.MessageActor) return;
    ui::AudioController::PlayUISfx(
        message.MessageActor == TutorialTextMessageActor::Dog ? UISfx::DogWrraf : UISfx::MultiplierInfoPopup);
}

void TutorialScreen::HideMessage() {
    if (IsMessageVisible()) hiddenAt_ = GameClock().Frame;
    LeftMessage->Object().SetActive(false);
    RightMessage->Object().SetActive(false);
    room_.ShowAgain();
}

/// Finds the place for a message at the top or bottom edge. If the current screen has its own ui::PlaceForWords,
/// because the usual place would cover something, it is found first.
static const Widget& PlaceFor(TutorialTextMessagePosition position) {
    const float edge = position == TutorialTextMessagePosition::Top ? 1 : 0;
    const auto places = Engine::Get().FindAll<ui::PlaceForWords>();
    const auto placeOf = [](const auto& each) { return each->Object().template Get<Widget>(); };
    return *placeOf(*std::ranges::find_if(
        places, [&](const auto& each) { return placeOf(each)->Bottom.Relative == edge; }));
}

void TutorialScreen::Place(SceneObject& box, TutorialTextMessagePosition position) {
    const bool isKnown =
        position == TutorialTextMessagePosition::Top || position == TutorialTextMessagePosition::Bottom;
    if (!isKnown) {
        Logger::LogWarning(Format("There is no TutorialTextMessagePosition {0}, set {1} as default",
                                  int(position), EnumName(TutorialTextMessagePosition::Top)));
        position = TutorialTextMessagePosition::Top;
    }
    const Widget& place = PlaceFor(position);
    Widget& words = *box.Get<Widget>();
    words.Resize({place.Width, place.Height});
    words.Left = place.Left;
    words.Right = place.Right;
    words.Top = place.Top;
    words.Bottom = place.Bottom;
    words.PlaceAgain();
    Ui::Get().Arrange();
    // Marks that were created in this frame are not at their places yet.
    for (const Handle<WorldMark>& each : Engine::Get().FindAll<WorldMark>()) each->LateFrame();
    room_.HideOverlapped(words);
}

void TutorialScreen::SetInputBlocked(bool isBlocked) {
    if (std::exchange(isInputBlocked_, isBlocked) != isBlocked) TapCatcher->SetEnabled(isBlocked);
}

}  // namespace kestrova::tutorial

namespace kestrova::ui {

bool IsTutorialMessageShown() {
    const auto speaker = tutorial::TutorialScreen::Instance();
    return speaker && speaker->IsMessageVisible();
}

bool ContinueTutorialMessage() {
    const auto speaker = tutorial::TutorialScreen::Instance();
    if (!speaker || !speaker->IsInputBlocked()) return false;
    speaker->Continue();
    return true;
}

}  // namespace kestrova::ui
