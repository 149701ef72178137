#pragma once

#include "foundation/event.h"
#include "foundation/game/chest_quality.h"

#include <optional>
#include <vector>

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
    int Revision() const { return revision_; }  // another number each time that the server has told it
    void PutItem(ChestQuality chest);
    bool TakeItem(ChestQuality chest);  // false: there is none

private:
    struct Slot {
        int Index;
        ItemQuantity Stack;
    };
    Slot* Find(ChestQuality chest);

    std::vector<Slot> slots_;
    int revision_ = 0;
};

}  // namespace kestrova::model
