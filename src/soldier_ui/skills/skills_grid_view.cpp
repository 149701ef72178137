#include "soldier_ui/skills/skills_grid_view.h"

#include "configuration/document/soldier_config.h"
#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "foundation/logger.h"
#include "model/army/arsenal.h"
#include "model/army/soldier.h"
#include "ui/text/chances.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(SkillSlotsView)
REGISTER_COMPONENT(SkillsGridView)
REGISTER_COMPONENT(ArsenalGridView)

constexpr int slotsInColumn = 4;

Handle<SkillSlotView> SkillSlotsView::FindSlot(int slotIndex) const {
    const auto found = std::ranges::find_if(slots_, [&](const auto& slot) {
        return slot->SlotIndex == slotIndex && !slot->IsLocked() && slot->Object().IsActiveSelf();
    });
    return found == slots_.end() ? nullptr : *found;
}

void SkillSlotsView::Add(SkillSlotView& slot, int slotIndex) {
    slot.SlotIndex = slotIndex;
    slots_.push_back(slot);
    Listen(slot.Selected, [this](SkillSlotView& selected) { SlotSelected.Raise(selected); });
}

void SkillsGridView::Created() {
    int index = 0;
    for (const auto& slot : CommonSlots) Add(*slot, index++);
    index = Constants::SoldierActiveSlotsStartIndex;
    for (const auto& slot : ActiveSlots) Add(*slot, index++);
    for (const auto& slot : Slots()) {
        slot->Object().Get<Hitbox>()->SetPrice("Stars");
        Listen(slot->TappedTooEarly, [this] { NewSkill->TapIgnored(); });
    }
}

/// The chances of the grades that a new card can have.
static std::string DescribeChances(const model::SoldierData& soldier) {
    std::map<SoldierGrade, double> weights;
    for (const auto& each : GameConfigProvider().GetSoldierClassConfig(soldier.Class).AvailableSkills)
        if (each.DropWeight > 0 && each.SoldierLevelRequired <= soldier.Level)
            weights[SoldierGrade(each.Grade)] += each.DropWeight;  // cards and soldiers have the same grades
    return ui::DescribeChances(weights);
}

void SkillsGridView::Setup(const model::Soldier& soldier) {
    Logger::Log("Initialize SkillsGridView", DebugGroup::UI);
    NewSkill->Show({PriceType::Stars, GameConfigProvider().NewSkillPrice()});
    Chances->Text = DescribeChances(soldier.Data());
    for (const auto& slot : model::GetActiveSkillSlots(soldier.SkillsCollection.SkillSlots())) {
        const bool isOpen = slot->State == SlotState::Unlocked;
        const int place = slot->Index - Constants::SoldierActiveSlotsStartIndex;
        ActiveSlots.at(std::size_t(place))
            ->SetLocked(isOpen ? std::nullopt : std::optional(slot->UnlockLevel()));
    }
}

void ArsenalGridView::Setup(const model::Arsenal& arsenal) {
    unlockLevels_.assign(std::size_t(arsenal.UnlockedSlotsCount()), {});
    for (int level = arsenal.Level() + 1; level <= arsenal.MaxLevel(); ++level)
        unlockLevels_.insert(unlockLevels_.end(), std::size_t(arsenal.GetSlotCountAtLevel(level)), level);
    const int count = (int(unlockLevels_.size()) + slotsInColumn - 1) / slotsInColumn;
    ui::FillWhenSeen(*this, Content->Object(), Column, count, [this](ui::VisibleChecker& column, int place) {
        if (!column.Child) MakeSlots(column, place);
        ShowSlots(column);
    });
}

void ArsenalGridView::MakeSlots(ui::VisibleChecker& column, int place) {
    column.Child = CreateObject("Slots", column.Object());
    for (int i = 0; i < slotsInColumn; ++i) {
        const Handle<SkillSlotView> slot = Slot.Create<SkillSlotView>(column.Child);
        slot->Object().SetLocalPosition({0, (float(slotsInColumn - 1) / 2 - float(i)) * Content->Cell.x, 0});
        Add(*slot, Constants::ArsenalSlotsStartIndex + place * slotsInColumn + i);
    }
}

void ArsenalGridView::ShowSlots(const ui::VisibleChecker& column) {
    for (const auto& slot : column.Child->GetAllBelow<SkillSlotView>(Inactive::Included)) {
        const auto place = std::size_t(slot->SlotIndex - Constants::ArsenalSlotsStartIndex);
        const bool isThere = place < unlockLevels_.size();
        slot->Object().SetActive(isThere);
        slot->SetLocked(isThere ? unlockLevels_[place] : 0);
        SlotAppeared.Raise(*slot);
    }
}

}  // namespace kestrova::soldier_ui
