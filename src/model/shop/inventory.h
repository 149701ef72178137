#pragma once

#include "foundation/event.h"
#include "foundation/game/chest_quality.h"
#include "model/pending.h"

namespace kestrova::model {

struct InventoryData;

/// Chests of one kind, and how many there are.
struct ItemQuantity {
    ChestQuality Item{};
    int Count = 0;
};

/// What the player owns and has not used yet: chests, a slot for each kind.
class Inventory {
public:
    Event<> Changed;

    /// Slots without chests are left out.
    std::vector<ItemQuantity> GetItemsQuantities() const;
    int GetItemsCount() const;
    int GetItemsCount(ChestQuality chest) const;
    bool HasStackWithItem(ChestQuality chest) const { return GetItemsCount(chest) > 0; }

    /// Two slots of one kind, or one without chests, are refused; then nothing changes.
    void UpdateData(const InventoryData& data);
    // `order`: by which the server does the same.
    void PutItem(ChestQuality chest, const Pending& order = {}, int count = 1) {
        Change(chest, count, order);
    }
    bool TakeItem(ChestQuality chest, const Pending& order = {});  // false: there is none

private:
    struct Slot {
        int Index;
        ItemQuantity Stack;
    };
    using Slots = std::vector<Slot>;
    static Slot& PlaceFor(ChestQuality chest, Slots& slots);
    void Change(ChestQuality chest, int by, const Pending& order);

    Slots slots_;
    PendingChanges<Slots> pending_;
};

}  // namespace kestrova::model
