#pragma once

#include "configuration/document/tutorial_config.h"
#include "engine/singleton.h"
#include "tutorial/focus_fading_plane.h"
#include "tutorial/hidden_by_message.h"
#include "tutorial/tutorial_hand.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::tutorial {

using configuration::TutorialTextMessage;

/// A message box with the speaker's portrait and name.
class TutorialMessageView : public Component {
    COMPONENT(TutorialMessageView, Component)
    FIELD(Handle<Sprite>, Portrait)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Label>, Hint)  // asks the player for a tap; shown as soon as a tap counts

    void Show(const TutorialTextMessage& message);
    void Frame() override;
};

/// Covers the whole screen and catches all taps while a message waits for one.
class ListeningPlane : public ui::UITransparentEventButton {
    COMPONENT(ListeningPlane, UITransparentEventButton)
    void Pressed(Pointer& finger, bool isDown) override;
    void Clicked(Pointer& finger) override;
};

/// The tutorial's layer above all other screens: the messages, the hand that points, the dark overlay with a hole, and
/// a plane that catches taps anywhere.
class TutorialScreen : public PersistentSingleton<TutorialScreen> {
    COMPONENT(TutorialScreen, Component)
    static constexpr int Order = 1;  // LateFrame comes after that of Hand, which a passed on tap may follow
    FIELD(Handle<TutorialMessageView>, LeftMessage)  // with the portrait on the left
    FIELD(Handle<TutorialMessageView>, RightMessage)
    FIELD(Handle<ListeningPlane>, TapCatcher)
    FIELD(Handle<TutorialHand>, Hand)
    FIELD(Handle<FocusFadingPlane>, Focus)

    /// True: the player tapped a button, which gets the tap after the message has closed
    Event<bool> ScreenClick;

    void Created() override;
    void LateFrame() override;

    /// With an empty MessageKey, only hides the current message
    void ShowMessage(const TutorialTextMessage& message);
    void HideMessage();
    bool IsMessageVisible() const { return shown_ && shown_->Object().IsActiveSelf(); }
    /// While input is blocked, each tap raises ScreenClick instead of reaching the object below.
    void SetInputBlocked(bool isBlocked);
    bool IsInputBlocked() const { return isInputBlocked_; }
    void Tapped(const Pointer& finger);  // called by TapCatcher
    void Continue();                     // as after a tap beside all buttons
    /// Whether a message waits for a tap, and the player has had time to notice it.
    bool IsReadable() const;

private:
    Handle<Button> FindTappedButton(const Pointer& finger) const;
    Routine CatchFurtherTaps();
    void Place(SceneObject& box, configuration::TutorialTextMessagePosition position);

    Handle<TutorialMessageView> shown_;  // the message box that is visible, or was visible last
    std::uint64_t hiddenAt_ = 0;         // number of the frame in which the last message was hidden
    bool isInputBlocked_ = true;
    double readableAt_ = 0;       // the GameClock().SeenNow from which taps count
    Handle<Button> tapped_;       // gets the player's tap when the lesson's next step has begun
    std::uint64_t tappedAt_ = 0;  // number of the frame of this tap
    RoutineHandle catching_;      // runs CatchFurtherTaps
    HiddenByMessage room_;
    std::optional<configuration::TutorialTextMessageActor> speaker_;
};

}  // namespace kestrova::tutorial
