#include "soldier_ui/skills/skills_grid_view.h"

#include "configuration/game_config_provider.h"
#include "engine/templates/register_component.h"
#include "foundation/constants.h"
#include "model/army/arsenal.h"
#include "model/army/soldier.h"

namespace kestrova::soldier_ui {

REGISTER_COMPONENT(SkillSlotsView)
REGISTER_COMPONENT(SkillsGridView)
REGISTER_COMPONENT(ArsenalGridView)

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
}

void SkillsGridView::Setup(const model::Soldier& soldier) {
    NewSkill->Show({PriceType::Stars, GameConfigProvider().NewSkillPrice()});
    for (const auto& slot : model::GetActiveSkillSlots(soldier.SkillsCollection.SkillSlots())) {
        const bool isOpen = slot->State == SlotState::Unlocked;
        const int place = slot->Index - Constants::SoldierActiveSlotsStartIndex;
        ActiveSlots.at(std::size_t(place))
            ->SetLocked(isOpen ? std::nullopt : std::optional(slot->UnlockLevel()));
    }
}

void ArsenalGridView::Setup(const model::Arsenal& arsenal) {
    std::vector<std::optional<int>> unlockLevels(std::size_t(arsenal.UnlockedSlotsCount()));
    for (int level = arsenal.Level() + 1; level <= arsenal.MaxLevel(); ++level)
        unlockLevels.insert(unlockLevels.end(), std::size_t(arsenal.GetSlotCountAtLevel(level)), level);
    while (Slots().size() < unlockLevels.size())
        Add(*Slot.Create<SkillSlotView>(Content->Object()),
            Constants::ArsenalSlotsStartIndex + int(Slots().size()));
    for (std::size_t i = 0; i < Slots().size(); ++i) {
        const bool isThere = i < unlockLevels.size();
        Slots()[i]->Object().SetActive(isThere);
        if (isThere) Slots()[i]->SetLocked(unlockLevels[i]);
    }
    Content->Reposition();
}

}  // namespace kestrova::soldier_ui
