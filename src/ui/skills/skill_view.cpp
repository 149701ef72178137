#include "ui/skills/skill_view.h"

#include "configuration/game_config_provider.h"
#include "engine/input/gestures.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "engine/ui/ui.h"
#include "ui/text/loc.h"

namespace kestrova::ui {

REGISTER_COMPONENT(SkillMovementPanel)
REGISTER_COMPONENT(SkillHoverHandler)
REGISTER_COMPONENT(SkillView)

constexpr float glideTime = 0.2f, liftedScale = 1.12f, liftTime = 0.08f;
constexpr float unavailableAlpha = 0.4f;

void SkillView::UpdateView() {
    SkillIcon::UpdateView();
    if (!LevelLabel) return;
    const model::Skill* const skill = Skill().get();
    LevelLabel->Object().SetActive(skill != nullptr);
    if (!skill) return;
    const bool hasPointsLeft = skill->GetOverweightAtCurrentLevel() > 0;
    LevelLabel->Text = std::to_string(skill->LevelInGrade()) + (hasPointsLeft ? "*" : "");
    LevelLabel->Color = Color::Named(skill->IsMaxLevelOnGrade() ? "amber" : "paper");
}

void SkillView::SetHighlighted(bool isHighlighted) {
    if (Highlight) Highlight->SetActive(isHighlighted);
}

void SkillView::ShowEvolutionTimer(const std::shared_ptr<const ITimer>& timer) {
    if (!EvolutionTimer) return;
    EvolutionTimer->Object().SetActive(timer != nullptr);
    if (timer) EvolutionTimer->Show(timer, TimeSpanStringFormat::ShortCoupleTimeComponent);
}

void SkillView::SetAvailable(bool isAvailable, std::optional<int> requiredSoldierLevel) {
    const bool saysLevel = !isAvailable && requiredSoldierLevel;
    if (LockerIcon) LockerIcon->SetActive(saysLevel);
    if (SoldierLevelLabel) {
        SoldierLevelLabel->Object().SetActive(saysLevel);
        if (saysLevel)
            SoldierLevelLabel->Text =
                Loc::GetFormattedTranslation("MilitaryBase", "ArsenalRowLabel", *requiredSoldierLevel);
    }
    if (Card) Card->Alpha = isAvailable ? 1 : unavailableAlpha;
}

void SkillView::Pressed(Pointer& pointer, bool isDown) {
    if (isDown && IsInteractive && !isLifted_) {
        isHeld_ = true;
        if (!IsDraggable) return;
        pointer.Capture();
        hold_.Stop();  // another finger may already have started this timer
        hold_ = CallAfter(SingleFingerGestures::TapTime, [this] { PickUp(); });
    } else if (!isDown && std::exchange(isHeld_, false)) {
        hold_.Stop();
        if (!isLifted_) return;
        Hover({});
        Dropped.Raise(*this);
    }
}

void SkillView::Dragged(Pointer& pointer) {
    if (!isHeld_ || !IsDraggable) return;
    PickUp();
    Object().SetPosition(Object().World().Position + glm::vec3(pointer.Step, 0));
    const Handle<SceneObject> below = Ui::Get().Pick(pointer.Position);
    Hover(below ? below->Get<SkillHoverHandler>() : nullptr);
}

void SkillView::Clicked(Pointer&) {
    if (IsInteractive && !isLifted_) Tapped.Raise(*this);
}

void SkillView::PickUp() {
    if (isLifted_) return;
    hold_.Stop();
    Lift();
    ScaleTo(Object(), liftedScale, {.Time = liftTime});
    Selected.Raise(*this);
}

/// Moves the card above the grids, and disables its hitbox, so that the pointer finds the slot below the card.
void SkillView::Lift() {
    if (std::exchange(isLifted_, true)) return;
    Object().Get<Hitbox>()->SetEnabled(false);
    if (const auto panel = SkillMovementPanel::Instance()) Object().SetParent(panel->Object(), Keep::World);
}

void SkillView::Hover(Handle<SkillHoverHandler> place) {
    if (place == hovered_) return;
    if (const auto left = std::exchange(hovered_, place)) left->SkillOver.Raise(false);
    if (hovered_) hovered_->SkillOver.Raise(true);
}

void SkillView::GlideTo(SceneObject& slot) {
    Lift();
    ScaleTo(Object(), 1, {.Time = glideTime});
    Tweens::Move(Object(), slot.World().Position,
                 {.Time = glideTime, .Ease = Ease::Linear, .Done = [this, home = Handle<SceneObject>(slot)] {
                      if (!home) return;
                      Object().SetParent(home, Keep::Nothing);
                      Object().Get<Hitbox>()->SetEnabled(true);
                      isLifted_ = false;
                  }});
}

}  // namespace kestrova::ui
