#include "battle/soldiers/battle_marks.h"

#include "battle/soldiers/battle_soldier_view.h"
#include "engine/templates/register_component.h"
#include "engine/ui/tweens.h"
#include "engine/ui/world_mark.h"
#include "ui/text/loc.h"

namespace kestrova::battle {

REGISTER_COMPONENT(BattleMarks)
REGISTER_COMPONENT(HealthBar)

constexpr float barHeight = 1.1f, hintHeight = 1.2f;  // above the ground
constexpr float criticalScale = 1.7f;
constexpr float riseOfHint = 46;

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
    const Handle<BattleMarks> marks = Instance();
    if (!marks) return;
    const Handle<SceneObject> place = marks->Hint.Create(marks->Object());
    constexpr float aside = 0.22f, higher = 0.14f;  // so that several can be read at once
    const glm::vec3 scatter(marks->Random.Range(-aside, aside), marks->Random.Range(0.f, higher), 0);
    place->Get<WorldMark>()->Place = over.Object().World().Position + glm::vec3(0, hintHeight, 0) + scatter;
    const Handle<Label> words = place->GetBelow<Label>();
    words->Text = text;
    words->Color = style.Color;
    if (const Handle<Sprite> icon = place->GetBelow<Sprite>(Inactive::Included); icon && style.Icon) {
        icon->Image = style.Icon;
        icon->Object().SetActive(true);
    }
    SceneObject& moving = words->Object();
    moving.SetLocalScale({0.5f * style.Scale, 0.5f * style.Scale, 1});
    ScaleTo(moving, style.Scale, {.Time = 0.14f, .Ease = Ease::OutCubic});
    SlideTo(moving, {0, riseOfHint}, {.Time = style.Seconds, .Ease = Ease::OutCubic});
    FadeTo(*words, 0, {.Time = 0.3f, .Delay = style.Seconds});
    place->DestroyAfter(style.Seconds + 0.4f);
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
