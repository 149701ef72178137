#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "foundation/logger.h"
#include "model/player/player.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/skills/skills_grid_view.h"
#include "tutorial/shown_objects.h"
#include "tutorial/skill_pairs.h"
#include "tutorial/wait_kinds.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/popups/popup_manager.h"

namespace kestrova::tutorial {

using scene::SceneObjectTagName;
using soldier_ui::SkillSlotsView;
using enum configuration::TutorialWaitUserActionName;

namespace {

/// Returns the soldier whose screen is open, and interrupts the wait when the player switches to another soldier. Null
/// if no soldier's screen is open: the wait is then already interrupted.
std::shared_ptr<model::Soldier> GetSoldierOrInterrupt(WaitUserAction& wait) {
    auto soldier = FindShownSoldier();
    if (!soldier) {
        wait.Interrupt();
        return nullptr;
    }
    wait.InterruptOn(FindTagged<ui::GameObjectsSwitcher>(SceneObjectTagName::SoldierSwitcher)->Moved);
    wait.On(model::ThePlayer().Army.Updated, [&wait, soldier] {
        if (FindShownSoldier() != soldier) wait.Interrupt();
    });
    return soldier;
}

Handle<SkillSlotsView> SoldierGrid() {
    return FindTagged<SkillSlotsView>(SceneObjectTagName::SkillsGridView);
}
Handle<SkillSlotsView> ArsenalGrid() {
    return FindTagged<SkillSlotsView>(SceneObjectTagName::ArsenalGridView);
}

Handle<soldier_ui::SkillSlotView> FindView(int slotIndex) {
    for (const auto& grid : {SoldierGrid(), ArsenalGrid()})
        if (const auto view = grid ? grid->FindSlot(slotIndex) : nullptr) return view;
    return {};
}

/// Logs that one of the slots has no view on the screen.
void LogMissingSlot(const SlotsToJoin& pair) {
    const auto nameOf = [](const auto& grid) { return grid ? grid->Object().Name : "null"; };
    const int missing = FindView(pair.From) ? pair.To : pair.From;
    Logger::LogError(Format("Can't show tutorial hand (ArsenalGridView = {0}, SkillGridView = {1}): {2}",
                            nameOf(ArsenalGrid()), nameOf(SoldierGrid()),
                            Format("slot {0} is not on the screen", missing)));
}

/// Lets the hand drag a card from one slot of the pair to the other. The player can still move all cards. Interrupts
/// the wait if there is no pair, or a slot isn't on the screen.
void ShowDragging(WaitUserAction& wait, const SlotPair& pair) {
    const auto from = pair ? FindView(pair->From) : nullptr, to = pair ? FindView(pair->To) : nullptr;
    if (!from || !to) {
        wait.Interrupt();
        if (pair && wait.Settings.Name == EquipSkillFromArsenal) LogMissingSlot(*pair);
        return;
    }
    std::vector<Handle<SceneObject>> free;
    for (const auto& grid : {SoldierGrid(), ArsenalGrid()})
        if (grid) free.emplace_back(grid->Object());
    wait.Lock(free);
    wait.PointAlong(from->Object(), to->Object());
}

void WaitForEquipment(WaitUserAction& wait, SlotPair (*findPair)(const model::Soldier&)) {
    const auto soldier = GetSoldierOrInterrupt(wait);
    if (!soldier) return;
    wait.CompleteOn(soldier->SkillsCollection.SkillEquipped);
    // SkillEquipped, which completes the wait, is raised before Changed. So only other changes interrupt the wait.
    wait.InterruptOn(soldier->SkillsCollection.Changed);
    ShowDragging(wait, findPair(*soldier));
}
void WaitEquipSkill(WaitUserAction& wait) { WaitForEquipment(wait, FindPairToEquip); }
void WaitEquipSkillFromArsenal(WaitUserAction& wait) { WaitForEquipment(wait, FindPairFromArsenal); }

void WaitMergeSkill(WaitUserAction& wait) {
    const auto soldier = GetSoldierOrInterrupt(wait);
    if (!soldier) return;
    wait.On(soldier->SkillsCollection.SkillMerged, [&wait] {
        // For analytics, merging cards completes the tutorial
        AnalyticLogger::LogTutorialCompleted(model::ThePlayer().Name.Value());
        wait.Complete();
    });
    const auto show = [&wait, soldier] { ShowDragging(wait, FindCardsToMerge(*soldier)); };
    wait.On(soldier->SkillsCollection.Changed, show);  // the player has moved cards: show their new slots
    show();
}

void WaitSkillTap(WaitUserAction& wait) {
    const auto soldier = GetSoldierOrInterrupt(wait);
    if (!soldier) return;
    wait.CompleteWhen([] {  // scenes without popups have no PopupManager
        return ui::PopupManager::Instance() && ui::PopupManager::IsPopupActive<soldier_ui::PopupSkillInfo>();
    });
    const auto show = [&wait, soldier] {
        const std::optional<int> slot = FindSkillToTap(*soldier);
        const auto view = slot ? FindView(*slot) : nullptr;
        if (!view) return wait.Interrupt();
        wait.Lock({view->Object()});
        wait.PointAt(view->Object());
    };
    // Point at another card when this one has been moved: a tap on the empty slot would offer to buy a card.
    wait.On(soldier->SkillsCollection.Changed, show);
    show();
}

/// Waits for a tap on an empty passive slot. The hand points at the first one, but any is accepted.
void ShowEmptySlot(WaitUserAction& wait, const model::Soldier& soldier) {
    std::vector<Handle<SceneObject>> free;
    for (const int slot : EmptyPassiveSlots(soldier))
        if (const auto view = FindView(slot)) free.emplace_back(view->Object());
    if (free.empty()) return wait.Interrupt();
    wait.Lock(free);
    wait.PointAt(*free.front());
}
void WaitBuySkill(WaitUserAction& wait) {
    const auto soldier = GetSoldierOrInterrupt(wait);
    if (!soldier) return;
    // The player already bought a card before this lesson was interrupted, and must not pay a second time.
    if (FindCardsToMerge(*soldier)) return wait.Complete();
    const int count = wait.Integer(TutorialParameterName::RepeatTimes);
    if (model::ThePlayer().Resources.SkillPoints() < GameConfigProvider().NewSkillPrice())
        return wait.Interrupt();
    if (int(EmptyPassiveSlots(*soldier).size()) < count) return wait.Interrupt();
    wait.On(soldier->SkillPurchased, [&wait, soldier, left = count]() mutable {
        if (--left > 0) ShowEmptySlot(wait, *soldier);
        else wait.Complete();
    });
    ShowEmptySlot(wait, *soldier);
}

}  // namespace

const WaitKinds& SkillWaits() {
    static const WaitKinds kinds{
        {PurchaseSkill, "WaitBuySkill", WaitBuySkill},
        {EquipSkill, "WaitEquipSkill", WaitEquipSkill},
        {EquipSkillFromArsenal, "WaitEquipSkillFromArsenal", WaitEquipSkillFromArsenal},
        {MergeSkill, "WaitMergeSkill", WaitMergeSkill},
        {TapSkill, "WaitSkillTap", WaitSkillTap}};
    return kinds;
}

}  // namespace kestrova::tutorial
