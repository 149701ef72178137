#include "analytics/analytic_events.h"
#include "configuration/game_config_provider.h"
#include "model/player/player.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/skills/skills_grid_view.h"
#include "tutorial/on_show.h"
#include "tutorial/skill_pairs.h"
#include "tutorial/wait_kinds.h"
#include "ui/controls/game_objects_switcher.h"
#include "ui/popups/popup_manager.h"

namespace kestrova::tutorial {

using scene::SceneObjectTagName;
using soldier_ui::SkillSlotsView;
using enum configuration::TutorialWaitUserActionName;

namespace {

/// The soldier whose file is open. As soon as it is another one, the wait is over. Null: nobody, and it is over now.
std::shared_ptr<model::Soldier> Watch(WaitUserAction& wait) {
    auto soldier = SoldierOnShow();
    if (!soldier) {
        wait.Interrupt();
        return nullptr;
    }
    wait.InterruptOn(FindTagged<ui::GameObjectsSwitcher>(SceneObjectTagName::SoldierSwitcher)->Moved);
    wait.On(model::ThePlayer().Army.Updated, [&wait, soldier] {
        if (SoldierOnShow() != soldier) wait.Interrupt();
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

/// A slot that the list has not made, say.
void LogMissingSlot(const SlotsToJoin& pair) {
    const auto nameOf = [](const auto& grid) { return grid ? grid->Object().Name : "null"; };
    const int missing = FindView(pair.From) ? pair.To : pair.From;
    Logger::LogError(Format("Can't show tutorial hand (ArsenalGridView = {0}, SkillGridView = {1}): {2}",
                            nameOf(ArsenalGrid()), nameOf(SoldierGrid()),
                            Format("slot {0} is not on the screen", missing)));
}

/// The hand drags a card from slot to slot; all cards can be moved meanwhile. No pair, or a slot that is not on the
/// screen: the wait is over.
void ShowWay(WaitUserAction& wait, const SlotPair& pair) {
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
    const auto soldier = Watch(wait);
    if (!soldier) return;
    wait.CompleteOn(soldier->SkillsCollection.SkillEquipped);
    wait.InterruptOn(soldier->SkillsCollection.Changed);  // comes after it: the cards lie otherwise now
    ShowWay(wait, findPair(*soldier));
}
void WaitEquipSkill(WaitUserAction& wait) { WaitForEquipment(wait, FindPairToEquip); }
void WaitEquipSkillFromArsenal(WaitUserAction& wait) { WaitForEquipment(wait, FindPairFromArsenal); }

void WaitMergeSkill(WaitUserAction& wait) {
    const auto soldier = Watch(wait);
    if (!soldier) return;
    wait.On(soldier->SkillsCollection.SkillMerged, [&wait] {
        AnalyticLogger::LogTutorialCompleted(model::ThePlayer().Name.Value());  // he knows what he needs
        wait.Complete();
    });
    const auto show = [&wait, soldier] { ShowWay(wait, FindTwins(*soldier)); };
    wait.On(soldier->SkillsCollection.Changed, show);  // he has put them elsewhere
    show();
}

void WaitSkillTap(WaitUserAction& wait) {
    const auto soldier = Watch(wait);
    if (!soldier) return;
    wait.CompleteWhen([] {  // he may be led away to a place without popups
        return ui::PopupManager::Instance() && ui::PopupManager::IsPopupActive<soldier_ui::PopupSkillInfo>();
    });
    const auto show = [&wait, soldier] {
        const std::optional<int> slot = FindSkillToTap(*soldier);
        const auto view = slot ? FindView(*slot) : nullptr;
        if (!view) return wait.Interrupt();
        wait.Lock({view->Object()});
        wait.PointAt(view->Object());
    };
    // An emptied slot would sell another card to the player who taps it.
    wait.On(soldier->SkillsCollection.Changed, show);
    show();
}

/// The first is pointed at; any will do.
void ShowEmptySlot(WaitUserAction& wait, const model::Soldier& soldier) {
    std::vector<Handle<SceneObject>> free;
    for (const int slot : EmptyPassiveSlots(soldier))
        if (const auto view = FindView(slot)) free.emplace_back(view->Object());
    if (free.empty()) return wait.Interrupt();
    wait.Lock(free);
    wait.PointAt(*free.front());
}
void WaitBuySkill(WaitUserAction& wait) {
    const auto soldier = Watch(wait);
    if (!soldier) return;
    // He has bought one already, and was interrupted then: nobody pays for a lesson twice.
    if (FindTwins(*soldier)) return wait.Complete();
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
