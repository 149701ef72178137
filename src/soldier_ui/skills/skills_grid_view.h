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

/// Slots in which the manager of the grids lays cards.
class SkillSlotsView : public Component {
    COMPONENT(SkillSlotsView, Component)
    Event<SkillSlotView&> SlotSelected;

    const std::vector<Handle<SkillSlotView>>& Slots() const { return slots_; }
    Handle<SkillSlotView> FindSlot(int slotIndex) const;  // none: another grid has it

protected:
    void Add(SkillSlotView& slot, int slotIndex);

private:
    std::vector<Handle<SkillSlotView>> slots_;
};

/// What a soldier carries: common cards, and those that he uses in battle.
class SkillsGridView : public SkillSlotsView {
    COMPONENT(SkillsGridView, SkillSlotsView)
    FIELD(std::vector<Handle<SkillSlotView>>, CommonSlots)
    FIELD(std::vector<Handle<SkillSlotView>>, ActiveSlots)
    FIELD(Handle<ui::PriceView>, NewSkill)  // what a card for an empty slot costs

    void Created() override;
    void Setup(const model::Soldier& soldier);
};

/// The cards that nobody carries, in columns of four, and the columns that better arsenals will have.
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

    std::vector<std::optional<int>> unlockLevels_;  // of each slot; none: it is open
};

}  // namespace kestrova::soldier_ui
