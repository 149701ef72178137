#pragma once

#include "configuration/document/tutorial_config.h"
#include "engine/singleton.h"
#include "tutorial/focus_fading_plane.h"
#include "tutorial/room_for_words.h"
#include "tutorial/tutorial_hand.h"
#include "ui/controls/ui_event_button.h"

namespace kestrova::tutorial {

using configuration::TutorialTextMessage;

/// Somebody who speaks to the player: portrait, name and words.
class TutorialMessageView : public Component {
    COMPONENT(TutorialMessageView, Component)
    FIELD(Handle<Sprite>, Portrait)
    FIELD(Handle<Label>, Title)
    FIELD(Handle<Label>, Message)
    FIELD(Handle<Label>, Hint)  // that a tap leads on

    void Show(const TutorialTextMessage& message);
};

/// Catches every finger while somebody speaks.
class ListeningPlane : public ui::UITransparentEventButton {
    COMPONENT(ListeningPlane, UITransparentEventButton)
    void Clicked(Pointer& finger) override;
};

/// Where lessons and the story speak to the player, above all else: the words, the hand that points, the dark sheet, and
/// taps anywhere on the screen.
class TutorialScreen : public PersistentSingleton<TutorialScreen> {
    COMPONENT(TutorialScreen, Component)
    FIELD(Handle<TutorialMessageView>, LeftMessage)  // the portrait stands there
    FIELD(Handle<TutorialMessageView>, RightMessage)
    FIELD(Handle<ListeningPlane>, TapCatcher)
    FIELD(Handle<TutorialHand>, Hand)
    FIELD(Handle<FocusFadingPlane>, Focus)

    Event<bool> ScreenClick;  // true: it was for what lies below, which answers when the words have ended

    void Created() override;

    void ShowMessage(const TutorialTextMessage& message);  // without a key: none
    void HideMessage();
    bool IsMessageVisible() const { return shown_ && shown_->Object().IsActiveSelf(); }
    /// On: every tap comes here, as ScreenClick.
    void SetInputBlocked(bool isBlocked);
    bool IsInputBlocked() const { return TapCatcher->IsEnabled(); }
    void Tapped(const Pointer& finger);  // while every tap comes here

private:
    Handle<SceneObject> MeantBy(const Pointer& finger) const;
    Routine TapAfterWords(Handle<SceneObject> thing);
    void Place(SceneObject& box, configuration::TutorialTextMessagePosition position);

    Handle<TutorialMessageView> shown_;  // or shown last
    std::uint64_t hiddenAt_ = 0;         // frame
    double spokenAt_ = 0;                // in GameClock().RealNow
    RoomForWords room_;
    std::optional<configuration::TutorialTextMessageActor> speaker_;
};

}  // namespace kestrova::tutorial
