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
using battle::BattleSoldierView;
using battle::PreparationModes;
using enum configuration::TutorialWaitUserActionName;

constexpr float atHisChest = 0.5f;  // height at which the hand points at a soldier, in world units

/// The battle preparation if it is active and in this mode, otherwise null.
static PreparationModes* FindPreparationIn(BattlePreparationMode mode) {
    PreparationModes* const modes = PreparationModes::Instance().Get();
    return modes && modes->IsActive() && modes->CurrentMode() == mode ? modes : nullptr;
}

/// The target marks and all living soldiers. Both stay tappable, because a tap on a mark can hit the soldier beside it.
static std::vector<Handle<SceneObject>> TargetsAndSoldiers(const PreparationModes& modes) {
    std::vector<Handle<SceneObject>> all{modes.Object()};
    for (const auto& each : BattleGrid::Instance()->AliveSoldiers()) all.emplace_back(each->Object());
    return all;
}

static void WaitBattlePreparationModeSelected(WaitUserAction& wait) {
    const auto mode = BattlePreparationMode(wait.Integer(TutorialParameterName::PreparationMode));
    if (FindPreparationIn(mode)) return wait.Complete();
    const Handle<SceneObject> object = wait.FindTaggedOrInterrupt(TutorialParameterName::ButtonTag);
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

/// The soldier at whom the hand points: the wounded soldier with the least health, or one of the enemies. Null if there
/// is none.
static Handle<BattleSoldierView> FindTarget(const PreparationModes& modes) {
    BattleGrid::Soldiers targets;
    for (const SoldierIdentity each : modes.AvailableTargets())
        if (const auto target = BattleGrid::Instance()->GetAliveSoldier(each)) targets.push_back(target);
    if (targets.empty()) return {};
    if (modes.CurrentMode() != BattlePreparationMode::Healing) return targets[targets.size() / 2];
    return *std::ranges::min_element(targets, {}, [](const auto& each) { return each->HealthShare(); });
}

/// Completes the wait when the player has chosen a target or healed a soldier. The hand points at one soldier, but the
/// player may choose another.
static void WaitForTarget(WaitUserAction& wait, BattlePreparationMode mode) {
    PreparationModes* const modes = FindPreparationIn(mode);
    const auto target = modes ? FindTarget(*modes) : nullptr;
    if (!target) return wait.Interrupt();
    CompleteOnMode(wait, *modes, mode);
    wait.Lock(TargetsAndSoldiers(*modes));
    wait.PointAt(target->Object(), atHisChest);
    wait.On(modes->ModeSwitched, [&wait, mode](BattlePreparationMode chosen) {
        if (chosen != mode) wait.Interrupt();
    });
}
static void WaitBattleAirStrikeTargetSet(WaitUserAction& wait) {
    // The player already chose a target before he left the game, and can't choose it a second time.
    const auto& battle = battle::BattleVisualizer::Instance()->CurrentBattle();
    if (battle && battle->PlayerSquad().AirStrikeTarget()) return wait.Complete();
    WaitForTarget(wait, BattlePreparationMode::AirStrike);
}
static void WaitBattleAttackTargetSet(WaitUserAction& wait) {
    WaitForTarget(wait, BattlePreparationMode::AttackSettings);
}
static void WaitBattleSoldierHealing(WaitUserAction& wait) {
    WaitForTarget(wait, BattlePreparationMode::Healing);
}

/// Completes the wait when the player has revived a soldier. The hand points at one of the marks, which lie where the
/// soldiers fell.
static void WaitBattleSoldierReanimation(WaitUserAction& wait) {
    PreparationModes* const modes = FindPreparationIn(BattlePreparationMode::Reanimation);
    const int count = modes && !modes->AvailableTargets().empty() ? modes->Object().ChildCount() : 0;
    if (count == 0) return wait.Interrupt();
    CompleteOnMode(wait, *modes, BattlePreparationMode::Reanimation);
    wait.Lock(TargetsAndSoldiers(*modes));
    wait.PointAt(modes->Object().Child(Random().Range(0, count)), atHisChest);
}

static void WaitBattleSoldierSelected(WaitUserAction& wait) {
    PreparationModes* const modes = FindPreparationIn(BattlePreparationMode::AttackSettings);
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

/// Waits until the reward's animation has ended, then for a tap on a card that the player has won. If no card can be
/// tapped, a tap anywhere completes the wait.
static void WaitBattleRewardSkillTap(WaitUserAction& wait) {
    const Handle<SceneObject> cards =
        wait.FindTaggedOrInterrupt(scene::SceneObjectTagName::BattleRewardSkill);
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
