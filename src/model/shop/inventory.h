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

    /// Throws if two slots have the same kind of chest or a slot is empty. The inventory stays unchanged then.
    void UpdateData(const InventoryData& data);
    // `order` is the request with the same effect on the server.
    void PutItem(ChestQuality chest, const Pending& order = {}, int count = 1) {
        ChangeCount(chest, count, order);
    }
    bool TakeItem(ChestQuality chest, const Pending& order = {});  // false if there is no such chest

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
