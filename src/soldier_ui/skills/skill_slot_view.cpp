#include "soldier_ui/skills/skill_slot_view.h"

#include "engine/input/skippable_pauses.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/card_effects.h"
#include "ui/show/attention.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"
#include "ui/text/names.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(SkillBuyView)
REGISTER_COMPONENT(SkillSlotView)
REGISTER_COMPONENT(SkillsGround)
REGISTER_COMPONENT(SkillMergeFX)

constexpr float doorTime = 0.6f, shutAtLeast = 0.2f;  // seconds

void SkillBuyView::Close(bool isInstant) {
    Object().SetActive(true);
    isHiding_ = true;
    mustOpen_ = false;
    play_.Stop();
    play_ = StartRoutine(Play(isInstant));
}

void SkillBuyView::Open() { mustOpen_ = true; }

void SkillBuyView::Remove() {
    isHiding_ = false;
    Object().SetActive(false);
}

Routine SkillBuyView::Play(bool isShutAlready) {
    if (isShutAlready) {
        LeftDoor->Fill = RightDoor->Fill = 1;
    } else {
        AudioController::PlayUISfx(AudioKeys::UISfx::GatesClose);
        Slide(0, 1);
        co_await Seconds(doorTime + shutAtLeast);
    }
    co_await Until([this] { return mustOpen_; });
    isHiding_ = false;
    Opening.Raise();
    AudioController::PlayUISfx(AudioKeys::UISfx::GatesOpen);
    Slide(1, 0);
    co_await Seconds(doorTime);
    Remove();
}

void SkillBuyView::Slide(float from, float to) {
    Tweens::Vary(Object(), from, to, [this](float closed) { LeftDoor->Fill = RightDoor->Fill = closed; },
                 {.Name = "Doors", .Time = doorTime, .Ease = Ease::Linear});
}

void SkillSlotView::Created() {
    if (Doors) Listen(Doors->Opening, [this] { StartRoutine(Reveal()); });
}

static void Shine(SceneObject& card, SkillGrade grade) {
    constexpr float burstScale = 0.42f;
    ui::CardEffects effects = ui::EffectsOf(grade);
    if (effects.Flash == ui::CardEffects::Size::None) effects.Flash = ui::CardEffects::Size::Ordinary;
    ui::PlayBurst(card, effects, burstScale);
    ui::PlaySoundOf(effects);
}

/// Presents a bought card: a large copy with its name comes out of the slot. A tap skips it. Other slots stay usable.
Routine SkillSlotView::Reveal() {
    constexpr float whenSeen = 0.35f, grows = 0.2f, lookAtIt = 0.75f, returns = 0.15f, large = 2.2f;
    constexpr glm::vec2 besideGridsMiddle{-45, 0};  // there is room for a long name
    if (!Card) co_return;
    const ui::Attention attention = ui::KeepAttention();
    Card->Object().SetActive(true);
    co_await Seconds(whenSeen);
    if (!Card) co_return;
    const model::Skill& skill = *Card->Skill();
    const Handle<ui::SkillView> shown = BoughtCard.Create<ui::SkillView>(Object());
    SceneObject& object = shown->Object();
    // Destroys the copy even if the screen is closed earlier.
    object.DestroyAfter(grows + lookAtIt + returns);
    object.Get<Hitbox>()->SetEnabled(false);
    shown->Initialize(Card->Skill());
    object.FindChild("Name")->Get<Label>()->Text = ui::GetSkillName(skill.Name());
    Shine(object, skill.Grade());
    SlideTo(object, besideGridsMiddle - glm::vec2(Object().Local().Position),
            {.Time = grows, .Ease = Ease::OutCubic});
    ScaleTo(object, large, {.Time = grows, .Ease = Ease::OutCubic});
    const SkippablePauses patience;
    co_await patience.Pause(grows + lookAtIt);
    if (!shown) co_return;
    SlideTo(object, {0, 0}, {.Time = returns});
    ScaleTo(object, 1, {.Time = returns, .Done = [shown] { shown->Object().Destroy(); }});
}

Routine SkillSlotView::CelebrateInSight() {
    constexpr float leap = 1.35f, lands = 0.25f;
    const Handle<ui::Popup> own = Object().GetAbove<ui::Popup>();
    co_await Until([own] { return ui::PopupManager::TopVisiblePopup() == own; });
    if (!Card) co_return;
    Shine(Object(), Card->Skill()->Grade());
    if (Card->IsLifted()) co_return;  // the card is still moving to its slot
    Card->Object().SetLocalScale(glm::vec3(leap));
    ScaleTo(Card->Object(), 1, {.Time = lands, .Ease = Ease::OutBounce});
}

void SkillSlotView::SetLocked(std::optional<int> unlockLevel) {
    isLocked_ = unlockLevel.has_value();
    if (LockedSprite) LockedSprite->SetActive(isLocked_);
    if (Invitation) Invitation->SetActive(!isLocked_);
    if (!LevelLabel) return;
    LevelLabel->Object().SetActive(isLocked_);
    if (isLocked_)
        LevelLabel->Text = ui::Loc::GetFormattedTranslation("MilitaryBase", "ArsenalRowLabel", *unlockLevel);
}

void SkillSlotView::SetWaiting(bool isWaiting, bool isInstant) {
    if (!Doors) return;
    const bool wasWaiting = std::exchange(isWaiting_, isWaiting);
    if (!isWaiting && isInstant) Doors->Remove();  // removes the shutters even while they are moving
    else if (isWaiting && !wasWaiting) Doors->Close(isInstant);
    else if (wasWaiting && !isWaiting) Doors->Open();
}

void SkillSlotView::TapIgnored() {
    if (!isLocked_ && !isWaiting_) TappedTooEarly.Raise();
}

void SkillMergeFX::Enabled() {
    constexpr float way = 60, meets = 0.5f, lasts = 1.5f;
    AudioController::PlayUISfx(AudioKeys::UISfx::SkillsCombine);
    for (const auto& [part, side] : {std::pair(LeftPart, -1.f), std::pair(RightPart, 1.f)}) {
        part->SetLocalPosition({side * way, 0, 0});
        SlideTo(*part, {0, 0}, {.Time = meets, .Ease = Ease::InCubic});
        ScaleTo(*part, 0, {.Time = meets / 2, .Delay = meets});
    }
    Glow->Alpha = 0;
    FadeTo(*Glow, 1, {.Time = meets, .Done = [this] { FadeTo(*Glow, 0, {.Time = lasts - meets}); }});
    Object().DestroyAfter(lasts);
}

}  // namespace kestrova::soldier_ui
