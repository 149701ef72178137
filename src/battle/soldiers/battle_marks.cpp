#include "battle/soldiers/battle_marks.h"

#include "battle/soldiers/battle_soldier_view.h"
#include "engine/templates/register_component.h"
#include "engine/ui/world_mark.h"
#include "ui/hints/hint_controller.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleMarks)
REGISTER_COMPONENT(HealthBar)

constexpr float barHeight = 1.1f;  // above the ground
constexpr float criticalScale = 1.7f;

void HealthBar::Follow(BattleSoldierView& soldier) {
    soldier_ = &soldier;
    isFollowing_ = true;
}

void HealthBar::LateFrame() {
    if (!isFollowing_) return;
    if (!soldier_ || !soldier_->IsAlive()) return Object().Destroy();
    Object().Get<WorldMark>()->Place = soldier_->Object().World().Position + glm::vec3(0, barHeight, 0);
    constexpr float followSpeed = 8;
    Fill->Fill += (soldier_->HealthShare() - Fill->Fill) * std::min(1.f, GameClock().Delta * followSpeed);
}

void BattleMarks::ShowHint(const AnimatedSoldier& over, const std::string& text, const HintStyle& style) {
    ui::HintController::ShowHint(over.Object(), text, style.Color, style.Seconds, style.Icon, style.Scale);
}

void BattleMarks::ShowDamageHint(const AnimatedSoldier& over, const DamageLogItem& damage) {
    const std::string text = "-" + std::to_string(damage.Amount);
    if (damage.IsFatal || damage.IsCritical)
        ShowHint(over, text, {.Color = Color::Named("#FF5A3C"), .Scale = criticalScale});
    else ShowHint(over, text, {.Color = Color::Named("#FFE36B")});
}

void BattleMarks::ShowMissHint(const AnimatedSoldier& over) {
    ShowHint(over, ui::Loc::GetTranslation("Hints", "MissHint"));
}

void BattleMarks::AddHealthBar(BattleSoldierView& soldier) {
    const Handle<BattleMarks> marks = Instance();
    if (!marks) return;
    const Template& bar = soldier.Identity().Camp == Camp::Attacker ? marks->AttackerBar : marks->DefenderBar;
    bar.Create<HealthBar>(marks->Object())->Follow(soldier);
}

}  // namespace kestrova::battle
