#include "battle/field/battle_grid.h"
#include "battle/field/battle_visualizer.h"
#include "battle/screens/preparation_modes.h"
#include "scene/scene_object_tag.h"
#include "tutorial/wait_kinds.h"
#include "ui/rewards/reward_view.h"
#include "ui/skills/skill_view.h"

namespace kestrova::tutorial {

using battle::BattleGrid;
using battle::BattlePreparationMode;
using battle::PreparationModes;
using enum configuration::TutorialWaitUserActionName;

constexpr float atHisChest = 0.5f;  // units of the world; above his head somebody may be speaking

/// Null: nothing is prepared, or something else than this.
static PreparationModes* ModesAt(BattlePreparationMode mode) {
    PreparationModes* const modes = PreparationModes::Instance().Get();
    return modes && modes->IsActive() && modes->CurrentMode() == mode ? modes : nullptr;
}

/// The squads and the marks between them, where a finger can take a mark for its soldier.
static std::vector<Handle<SceneObject>> Battlefield(const PreparationModes& modes) {
    std::vector<Handle<SceneObject>> all{modes.Object()};
    for (const auto& each : BattleGrid::Instance()->AliveSoldiers()) all.emplace_back(each->Object());
    return all;
}

static void WaitBattlePreparationModeSelected(WaitUserAction& wait) {
    const auto mode = BattlePreparationMode(wait.Integer(TutorialParameterName::PreparationMode));
    if (ModesAt(mode)) return wait.Complete();
    const Handle<SceneObject> object = wait.Tagged(TutorialParameterName::ButtonTag);
    if (!object) return;
    const Handle<Button> button = object->GetBelow<Button>(Inactive::Included);
    if (!button) return wait.Interrupt();
    wait.CompleteOn(button->Click);
    wait.Lock({button->Object()});
    wait.PointAt(button->Object());
}

static void CompleteOnMode(WaitUserAction& wait, PreparationModes& modes, BattlePreparationMode mode) {
    wait.On(modes.Completed, [&wait, mode](BattlePreparationMode completed) {
        if (completed == mode) wait.Complete();
    });
}

/// An enemy in the middle is pointed at; any will do.
static void WaitForTarget(WaitUserAction& wait, BattlePreparationMode mode) {
    PreparationModes* const modes = ModesAt(mode);
    const std::vector<SoldierIdentity> targets = modes ? modes->Targets() : std::vector<SoldierIdentity>();
    const auto target =
        targets.empty() ? nullptr : BattleGrid::Instance()->GetAliveSoldier(targets[targets.size() / 2]);
    if (!target) return wait.Interrupt();
    CompleteOnMode(wait, *modes, mode);
    wait.Lock(Battlefield(*modes));
    wait.PointAt(target->Object(), atHisChest);
}
static void WaitBattleAirStrikeTargetSet(WaitUserAction& wait) {
    // He has chosen before he left the game, and the same target cannot be chosen twice.
    const auto& battle = battle::BattleVisualizer::Instance()->CurrentBattle();
    if (battle && battle->PlayerSquad().AirStrikeTarget()) return wait.Complete();
    WaitForTarget(wait, BattlePreparationMode::AirStrike);
    if (!wait.IsAwaiting()) return;
    wait.On(PreparationModes::Instance()->ModeSwitched, [&wait](BattlePreparationMode mode) {
        if (mode != BattlePreparationMode::AirStrike) wait.Interrupt();
    });
}
static void WaitBattleAttackTargetSet(WaitUserAction& wait) {
    WaitForTarget(wait, BattlePreparationMode::AttackSettings);
    if (wait.IsAwaiting()) wait.InterruptOn(PreparationModes::Instance()->ModeSwitched);
}

/// Somebody who lies or limps there: a mark lies below each who can be helped.
static void WaitForHelp(WaitUserAction& wait, BattlePreparationMode mode) {
    PreparationModes* const modes = ModesAt(mode);
    const int count = modes && !modes->Targets().empty() ? modes->Object().ChildCount() : 0;
    if (count == 0) return wait.Interrupt();
    CompleteOnMode(wait, *modes, mode);
    wait.Lock(Battlefield(*modes));
    wait.PointAt(modes->Object().Child(Random().Range(0, count)), atHisChest);
}
static void WaitBattleSoldierHealing(WaitUserAction& wait) {
    WaitForHelp(wait, BattlePreparationMode::Healing);
    if (!wait.IsAwaiting()) return;
    wait.On(PreparationModes::Instance()->ModeSwitched, [&wait](BattlePreparationMode mode) {
        if (mode != BattlePreparationMode::Healing) wait.Interrupt();
    });
}
static void WaitBattleSoldierReanimation(WaitUserAction& wait) {
    WaitForHelp(wait, BattlePreparationMode::Reanimation);
}

static void WaitBattleSoldierSelected(WaitUserAction& wait) {
    PreparationModes* const modes = ModesAt(BattlePreparationMode::AttackSettings);
    if (!modes) return wait.Interrupt();
    BattleGrid::Soldiers soldiers = BattleGrid::Instance()->AliveSoldiers();
    std::erase_if(soldiers, [camp = Camp(wait.Integer(TutorialParameterName::BattleCamp))](const auto& each) {
        return each->Identity().Camp != camp;
    });
    if (soldiers.empty()) return wait.Interrupt();
    std::vector<Handle<SceneObject>> free;
    for (const auto& each : soldiers) {
        wait.CompleteOn(each->Tapped);
        free.emplace_back(each->Object());
    }
    wait.Lock(free);
    wait.PointAt(*free[std::size_t(Random().Range(0, int(free.size())))], atHisChest);
}

/// A card that the battle has brought, once everything is counted. Without one that he can look at, any tap leads on.
static void WaitBattleRewardSkillTap(WaitUserAction& wait) {
    const Handle<SceneObject> cards = wait.Tagged(scene::SceneObjectTagName::BattleRewardSkill);
    if (!cards) return;
    const auto show = [&wait, cards] {
        const Handle<ui::SkillView> card = cards->GetBelow<ui::SkillView>(Inactive::Included);
        if (!card || !card->IsInteractive) return wait.OnTap([&wait] { wait.Complete(); });
        wait.CompleteOn(card->Tapped);
        wait.Lock({card->Object()});
        wait.PointAt(card->Object());
    };
    const Handle<ui::RewardView> reward = cards->GetAbove<ui::RewardView>();
    if (!reward || reward->IsShowAnimationFinished()) show();
    else wait.On(reward->ShowingFinished, show);
}

const WaitKinds& BattleWaits() {
    static const WaitKinds kinds{
        {SelectBattlePreparationMode, "WaitBattlePreparationModeSelected", WaitBattlePreparationModeSelected},
        {SetBattleAirStrikeTarget, "WaitBattleAirStrikeTargetSet", WaitBattleAirStrikeTargetSet},
        {SetBattleAttackTarget, "WaitBattleAttackTargetSet", WaitBattleAttackTargetSet},
        {HealBattleSoldier, "WaitBattleSoldierHealing", WaitBattleSoldierHealing},
        {ResurrectBattleSoldier, "WaitBattleSoldierReanimation", WaitBattleSoldierReanimation},
        {SelectBattleSoldier, "WaitBattleSoldierSelected", WaitBattleSoldierSelected},
        {TapBattleRewardSkill, "WaitBattleRewardSkillTap", WaitBattleRewardSkillTap}};
    return kinds;
}

}  // namespace kestrova::tutorial
