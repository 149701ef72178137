#include "engine/handle.h"

#include "foundation/errors.h"

namespace kestrova {

std::vector<std::uint32_t> Tracked::lives_;
std::vector<std::uint32_t> Tracked::freeSlots_;

Tracked::~Tracked() {
    EndLife();
    freeSlots_.push_back(slot_);
}

std::uint32_t Tracked::TakeSlot() {
    if (freeSlots_.empty()) {
        lives_.push_back(0);
        return std::uint32_t(lives_.size() - 1);
    }
    const std::uint32_t slot = freeSlots_.back();
    freeSlots_.pop_back();
    return slot;
}

void Tracked::ThrowAbsent() { throw NullReferenceError("The object is absent or was destroyed."); }

}  // namespace kestrova
