#include "model/shop/inventory.h"

#include "foundation/assert_utils.h"
#include "records/shop_data.h"

namespace kestrova::model {

std::vector<ItemQuantity> Inventory::GetItemsQuantities() const {
    std::vector<ItemQuantity> stacks;
    for (const Slot& slot : slots_)
        if (slot.Stack.Count) stacks.push_back(slot.Stack);
    return stacks;
}
int Inventory::GetItemsCount() const {
    int count = 0;
    for (const Slot& slot : slots_) count += slot.Stack.Count;
    return count;
}
Inventory::Slot* Inventory::Find(ChestQuality chest) {
    for (Slot& slot : slots_)
        if (slot.Stack.Count && slot.Stack.Item == chest) return &slot;
    return nullptr;
}
int Inventory::GetItemsCount(ChestQuality chest) const {
    const Slot* slot = const_cast<Inventory*>(this)->Find(chest);
    return slot ? slot->Stack.Count : 0;
}

void Inventory::UpdateData(const InventoryData& data) {
    std::vector<Slot> slots;
    for (const ChestSlotItemData& item : data.SlotItems) {
        AssertUtils::IsValidArg(item.ItemsCount > 0, "count");
        for (const Slot& earlier : slots)
            if (earlier.Stack.Item == item.ChestQuality)
                throw InvalidOperationError("Can't update inventory. InventoryData has duplicated slots.");
        slots.push_back({item.SlotIndex, {item.ChestQuality, item.ItemsCount}});
    }
    slots_ = std::move(slots);
    ++revision_;
    Changed.Raise();
}

void Inventory::PutItem(ChestQuality chest) {
    Slot* slot = Find(chest);
    if (!slot) {
        const auto empty = std::ranges::find(slots_, 0, [](const Slot& each) { return each.Stack.Count; });
        slot = empty != slots_.end() ? &*empty : &slots_.emplace_back(int(slots_.size()));
        slot->Stack.Item = chest;
    }
    ++slot->Stack.Count;
    Changed.Raise();
}

bool Inventory::TakeItem(ChestQuality chest) {
    Slot* slot = Find(chest);
    if (!slot) return false;
    --slot->Stack.Count;
    Changed.Raise();
    return true;
}

}  // namespace kestrova::model
