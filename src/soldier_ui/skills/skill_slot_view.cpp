#include "soldier_ui/skills/skill_slot_view.h"

#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "ui/sounds/audio_controller.h"
#include "ui/text/loc.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(SkillBuyView)
REGISTER_COMPONENT(SkillSlotView)
REGISTER_COMPONENT(SkillsGround)
REGISTER_COMPONENT(SkillMergeFX)

constexpr float doorTime = 0.6f;

void SkillBuyView::Close(bool isInstant) {
    Object().SetActive(true);
    mustOpen_ = false;
    if (isInstant) return ShowShare(1);
    isClosing_ = true;
    AudioController::PlayUISfx(AudioKeys::UISfx::GatesClose);
    Slide(0, 1, [this] {
        isClosing_ = false;
        if (mustOpen_) Open();
    });
}

void SkillBuyView::Open() {
    mustOpen_ = isClosing_;
    if (mustOpen_) return;
    AudioController::PlayUISfx(AudioKeys::UISfx::GatesOpen);
    Slide(1, 0, [this] { Object().SetActive(false); });
}

void SkillBuyView::Slide(float from, float to, std::function<void()> done) {
    Tweens::Vary(Object(), from, to, [this](float closed) { ShowShare(closed); },
                 {.Name = "Doors", .Time = doorTime, .Ease = Ease::Linear, .Done = std::move(done)});
}

void SkillBuyView::ShowShare(float closed) { LeftDoor->Fill = RightDoor->Fill = closed; }

void SkillSlotView::SetLocked(std::optional<int> unlockLevel) {
    isLocked_ = unlockLevel.has_value();
    if (LockedSprite) LockedSprite->SetActive(isLocked_);
    if (!LevelLabel) return;
    LevelLabel->Object().SetActive(isLocked_);
    if (isLocked_)
        LevelLabel->Text = ui::Loc::GetFormattedTranslation("MilitaryBase", "ArsenalRowLabel", *unlockLevel);
}

void SkillSlotView::SetWaiting(bool isWaiting, bool isInstant) {
    if (!Doors || std::exchange(isWaiting_, isWaiting) == isWaiting) return;
    if (isWaiting) Doors->Close(isInstant);
    else if (isInstant) Doors->Object().SetActive(false);
    else Doors->Open();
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
