#pragma once

#include "foundation/event.h"
#include "foundation/game/chest_quality.h"
#include "model/pending.h"

namespace kestrova::model {

struct InventoryData;

/// A number of chests of one kind.
struct ItemQuantity {
    ChestQuality Item{};
    int Count = 0;
};

/// The player's unopened chests, with a slot for each kind.
class Inventory {
public:
    Event<> Changed;

    /// Without empty slots.
    std::vector<ItemQuantity> GetItemsQuantities() const;
    int GetItemsCount() const;
    int GetItemsCount(ChestQuality chest) const;
    bool HasStackWithItem(ChestQuality chest) const { return GetItemsCount(chest) > 0; }

    /// Throws if `data` have two slots with the same kind of chest, or an empty slot. The inventory then stays
    /// unchanged.
    void UpdateData(const InventoryData& data);
    // `order` is the request that makes the same change on the server.
    void PutItem(ChestQuality chest, const Pending& order = {}, int count = 1) {
        ChangeCount(chest, count, order);
    }
    bool TakeItem(ChestQuality chest, const Pending& order = {});  // returns false if there is no such chest

private:
    struct Slot {
        int Index;
        ItemQuantity Stack;
    };
    using Slots = std::vector<Slot>;
    static Slot& FindOrAddSlot(ChestQuality chest, Slots& slots);
    void ChangeCount(ChestQuality chest, int by, const Pending& order);

    Slots slots_;
    PendingChanges<Slots> pending_;
};

}  // namespace kestrova::model
