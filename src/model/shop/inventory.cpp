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
int Inventory::GetItemsCount(ChestQuality chest) const {
    int count = 0;
    for (const Slot& slot : slots_)
        if (slot.Stack.Item == chest) count += slot.Stack.Count;
    return count;
}

void Inventory::UpdateData(const InventoryData& data) {
    Slots slots;
    for (const ChestSlotItemData& item : data.SlotItems) {
        AssertUtils::IsValidArg(item.ItemsCount > 0, "count");
        for (const Slot& earlier : slots)
            if (earlier.Stack.Item == item.ChestQuality)
                throw InvalidOperationError("Can't update inventory. InventoryData has duplicated slots.");
        slots.push_back({item.SlotIndex, {item.ChestQuality, item.ItemsCount}});
    }
    pending_.ApplyTo(slots);
    slots_ = std::move(slots);
    Changed.Raise();
}

/// Finds the slot with chests of this kind. If there is none, finds or adds an empty slot.
Inventory::Slot& Inventory::FindOrAddSlot(ChestQuality chest, Slots& slots) {
    auto slot = std::ranges::find_if(
        slots, [=](const Slot& each) { return each.Stack.Count && each.Stack.Item == chest; });
    if (slot == slots.end())
        slot = std::ranges::find(slots, 0, [](const Slot& each) { return each.Stack.Count; });
    if (slot == slots.end()) slot = slots.insert(slot, {int(slots.size()), {}});
    slot->Stack.Item = chest;
    return *slot;
}

void Inventory::ChangeCount(ChestQuality chest, int by, const Pending& order) {
    const int after = GetItemsCount(chest) + by;
    pending_.Apply(slots_, order, [=](Slots& slots) {
        int& count = FindOrAddSlot(chest, slots).Stack.Count;
        // If the count is `after`, the server's data already contain the change.
        if (count != after) count = std::max(count + by, 0);
    });
    Changed.Raise();
}

bool Inventory::TakeItem(ChestQuality chest, const Pending& order) {
    if (!HasStackWithItem(chest)) return false;
    ChangeCount(chest, -1, order);
    return true;
}

}  // namespace kestrova::model
