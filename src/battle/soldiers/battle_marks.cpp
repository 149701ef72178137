#include "battle/soldiers/battle_marks.h"

#include "battle/soldiers/battle_soldier_view.h"
#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "foundation/text_utils.h"
#include "ui/hints/hint_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleMarks)
REGISTER_COMPONENT(HealthBar)

constexpr float barHeight = 1.06f;  // above the ground
constexpr float criticalScale = 1.7f;

void HealthBar::Follow(BattleSoldierView& soldier) {
    soldier_ = &soldier;
    Fill->Fill = soldier.HealthShare();
}

void HealthBar::Show(Time time) {
    constexpr float BAR_SHOWING_TIME = 2;
    showingTimeLeft_ = time == Time::Brief ? BAR_SHOWING_TIME : std::numeric_limits<float>::max();
    Bar->SetActive(true);
    if (soldier_) StandAbove(*soldier_);
}

void HealthBar::StandAbove(const BattleSoldierView& soldier) {
    Object().Get<WorldMark>()->Place =
        soldier.Body()->World().Position + glm::vec3(0, barHeight * soldier.Size(), 0);
}

void HealthBar::Hide() {
    showingTimeLeft_ = 0;
    Bar->SetActive(false);
}

static Color ColorOf(float share) {
    constexpr float RED_ZONE_VALUE = 0.2f, YELLOW_ZONE_VALUE = 0.5f;
    if (share < RED_ZONE_VALUE) return Color::Named("#FF4A3A");
    return Color::Named(share < YELLOW_ZONE_VALUE ? "#FFD02E" : "#7FD13B");
}

void HealthBar::LateFrame() {
    if (showingTimeLeft_ <= 0) return;
    if (!soldier_ || !soldier_->IsAlive()) return Object().Destroy();
    showingTimeLeft_ -= GameClock().Delta;
    if (showingTimeLeft_ <= 0) return Hide();
    StandAbove(*soldier_);
    constexpr float followSpeed = 8;
    Fill->Fill += (soldier_->HealthShare() - Fill->Fill) * std::min(1.f, GameClock().Delta * followSpeed);
    Fill->Color = ColorOf(soldier_->HealthShare());
}

void BattleMarks::ShowHint(const AnimatedSoldier& over, const std::string& text, const HintStyle& style) {
    ui::HintController::ShowHint(over.Object(), text, style.Color, style.Seconds, style.Icon, style.Scale);
}

void BattleMarks::ShowDamageHint(const AnimatedSoldier& over, const DamageLogItem& damage) {
    const std::string text = "-" + InGroupsOfThree(damage.Amount);
    if (damage.IsFatal || damage.IsCritical)
        ShowHint(over, text, {.Color = Color::Named("#FF5A3C"), .Scale = criticalScale});
    else ShowHint(over, text, {.Color = Color::Named("#FFE36B")});
}

/// Small and pale, so that it doesn't draw attention away from hits.
void BattleMarks::ShowMissHint(const AnimatedSoldier& over) {
    ShowHint(over, ui::Loc::GetTranslation("Hints", "MissHint"),
             {.Color = Color::Named("#F4EFE2"), .Scale = 0.55f});
}

Handle<HealthBar> BattleMarks::AddHealthBar(BattleSoldierView& soldier) {
    const Handle<BattleMarks> marks = Instance();
    if (!marks) return {};
    const Handle<HealthBar> bar = marks->Bar.Create<HealthBar>(marks->Object());
    bar->Follow(soldier);
    return bar;
}

}  // namespace kestrova::battle
