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

/// Where lessons and the story speak to the player, above all else: the words, the hand that points, the dark sheet, and
/// taps anywhere on the screen.
class TutorialScreen : public PersistentSingleton<TutorialScreen> {
    COMPONENT(TutorialScreen, Component)
    FIELD(Handle<TutorialMessageView>, LeftMessage)  // the portrait stands there
    FIELD(Handle<TutorialMessageView>, RightMessage)
    FIELD(Handle<ui::UITransparentEventButton>, TapCatcher)
    FIELD(Handle<TutorialHand>, Hand)
    FIELD(Handle<FocusFadingPlane>, Focus)

    Event<bool> ScreenClick;  // true: it was for a button, which is pressed when the words have ended

    void Created() override;

    void ShowMessage(const TutorialTextMessage& message);  // without a key: none
    void HideMessage();
    bool IsMessageVisible() const { return shown_ && shown_->Object().IsActiveSelf(); }
    /// On: every tap comes here, as ScreenClick.
    void SetInputBlocked(bool isBlocked);
    bool IsInputBlocked() const { return TapCatcher->IsEnabled(); }

private:
    Handle<Button> ButtonBelow(glm::vec2 place) const;
    Routine PressAfterWords(Handle<Button> button);
    void Place(SceneObject& box, configuration::TutorialTextMessagePosition position);

    Handle<TutorialMessageView> shown_;  // or shown last
    std::uint64_t hiddenAt_ = 0;         // frame
    double spokenAt_ = 0;                // in GameClock().RealNow
    RoomForWords room_;
    std::optional<configuration::TutorialTextMessageActor> speaker_;
};

}  // namespace kestrova::tutorial
