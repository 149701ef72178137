#include "tutorial/tutorial_screen.h"

#include "battle/battle_location.h"
#include "engine/templates/register_component.h"
#include "engine/ui/placing.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"
#include "foundation/logger.h"
#include "tutorial/tutorial_location.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::tutorial {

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

void TutorialScreen::Created() {
    HideMessage();
    SetInputBlocked(false);
    constexpr double shortestLook = 0.5;  // seconds: who still tapped on what was there before reads it, too
    Listen(TapCatcher->Click, [this] {
        if (GameClock().RealNow >= spokenAt_ + shortestLook) ScreenClick.Raise();
    });
}

/// It comes softly, unless somebody just goes on speaking.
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
    HideMessage();
    if (message.MessageKey.empty()) return;
    const bool isLeft = message.MessageActorPosition == TutorialTextMessageActorPosition::Left;
    const Handle<TutorialMessageView> before = std::exchange(shown_, isLeft ? LeftMessage : RightMessage);
    spokenAt_ = GameClock().RealNow;
    shown_->Object().SetActive(true);
    shown_->Show(message);
    shown_->Hint->Object().SetActive(IsInputBlocked());
    Place(shown_->Object(), message.MessagePosition);
    Appear(shown_->Object(), shown_ == before && hiddenAt_ == GameClock().Frame);
    if (std::exchange(speaker_, message.MessageActor) == message.MessageActor) return;
    ui::AudioController::PlayUISfx(
        message.MessageActor == TutorialTextMessageActor::Dog ? UISfx::DogWrraf : UISfx::MultiplierInfoPopup);
}

void TutorialScreen::HideMessage() {
    if (IsMessageVisible()) hiddenAt_ = GameClock().Frame;
    LeftMessage->Object().SetActive(false);
    RightMessage->Object().SetActive(false);
    room_.GiveBack();
}

/// Where words lie, so that they cover neither the player's buttons nor the face of whom they speak about.
struct Lot {
    glm::vec2 Offset;    // from the middle of the upper or lower edge
    float Width = 1010;  // as in the template; less where a soldier stands beside it
};
static Lot LotOf(TutorialTextMessagePosition position, bool isBattle) {
    constexpr Lot besideCountdown{{-46, 12}}, inPlaceOfBanner{{0, 12}}, betweenColumns{{-27, 82}, 990},
        besideSoldier{{204, 84}, 836}, belowCards{{-185, 24}, 880}, aboveButtons{{0, 104}},
        besideWayBack{{112, 24}}, aboveEdge{{0, 24}};
    if (position == TutorialTextMessagePosition::Top) {
        if (isBattle) return IsAt("EndBattle") ? inPlaceOfBanner : besideCountdown;
        return IsAt("SoldierInfoParameters") ? besideSoldier : betweenColumns;
    }
    if (IsAt("SoldierInfo")) return belowCards;
    constexpr std::array withButtons{"BattlePreparation", "HQRoom", "HospitalRoom", "WarehouseRoom",
                                     "GYMOverview"};
    if (std::ranges::any_of(withButtons, IsAt)) return aboveButtons;
    return IsAt("RecruitmentField") ? besideWayBack : aboveEdge;
}

void TutorialScreen::Place(SceneObject& box, TutorialTextMessagePosition position) {
    const bool isTop = position == TutorialTextMessagePosition::Top;
    const bool isBattle = GameContext::Find<battle::BattleLocation>() != nullptr;
    const Lot lot = LotOf(position, isBattle);
    const glm::vec2 size(lot.Width, box.Get<Widget>()->Height);
    Placing{
        .At = {0.5f, isTop ? 1 : 0}, .Offset = lot.Offset, .Size = size, .IsPlaced = true, .IsSized = true}
        .Apply(box);
    Ui::Get().Arrange();
    room_.Make(*box.Get<Widget>());
}

void TutorialScreen::SetInputBlocked(bool isBlocked) {
    TapCatcher->SetEnabled(isBlocked);
    if (IsMessageVisible()) shown_->Hint->Object().SetActive(isBlocked);
}

}  // namespace kestrova::tutorial
