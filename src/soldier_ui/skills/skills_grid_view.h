#pragma once

#include "engine/templates/templates.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "soldier_ui/skills/skill_slot_view.h"
#include "ui/controls/visible_checker.h"
#include "ui/controls/price_view.h"

namespace kestrova::model {
class Arsenal;
class Soldier;
}  // namespace kestrova::model

namespace kestrova::soldier_ui {

/// A group of slots. SkillsGridsManager puts the cards into them.
class SkillSlotsView : public Component {
    COMPONENT(SkillSlotsView, Component)
    Event<SkillSlotView&> SlotSelected;

    const std::vector<Handle<SkillSlotView>>& Slots() const { return slots_; }
    /// The slot with this index. Null if this grid doesn't show the slot, or if it's locked.
    Handle<SkillSlotView> FindSlot(int slotIndex) const;

protected:
    void Add(SkillSlotView& slot, int slotIndex);

private:
    std::vector<Handle<SkillSlotView>> slots_;
};

/// The slots for a soldier's cards: the common ones, and the active ones that he uses in battle.
class SkillsGridView : public SkillSlotsView {
    COMPONENT(SkillsGridView, SkillSlotsView)
    FIELD(std::vector<Handle<SkillSlotView>>, CommonSlots)
    FIELD(std::vector<Handle<SkillSlotView>>, ActiveSlots)
    FIELD(Handle<ui::PriceView>, NewSkill)  // the price of a card for an empty slot
    FIELD(Handle<Label>, Chances)           // of the grades that this card can have

    void Created() override;
    void Setup(const model::Soldier& soldier);
};

/// The slots of the arsenal in columns of four, including the locked slots of higher arsenal levels.
class ArsenalGridView : public SkillSlotsView {
    COMPONENT(ArsenalGridView, SkillSlotsView)
    FIELD(Template, Slot)
    FIELD(Template, Column, "arsenal_column")
    FIELD(Handle<ScrollView>, List)
    FIELD(Handle<Grid>, Content)

    Event<SkillSlotView&> SlotAppeared;

    void Setup(const model::Arsenal& arsenal);

private:
    void MakeSlots(ui::VisibleChecker& column, int place);
    void ShowSlots(const ui::VisibleChecker& column);

    /// The arsenal's level that unlocks each slot; empty: unlocked.
    std::vector<std::optional<int>> unlockLevels_;
};

}  // namespace kestrova::soldier_ui
