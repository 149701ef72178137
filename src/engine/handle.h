#pragma once

#include <concepts>
#include <cstdint>
#include <vector>

namespace kestrova {

/// The base of everything that a Handle can refer to. EndLife marks it as destroyed; its memory is freed later.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

protected:
    Tracked() : slot_(TakeSlot()), life_(lives_[slot_]) {}
    ~Tracked();

    /// Makes all handles to this object null.
    void EndLife() noexcept {
        if (lives_[slot_] == life_) ++lives_[slot_];
    }

private:
    template <class>
    friend class Handle;

    static std::uint32_t TakeSlot();
    [[noreturn]] static void ThrowAbsent();

    // The generation number of each slot, which EndLife increases. A handle is valid while its own number equals it.
    static std::vector<std::uint32_t> lives_;
    static std::vector<std::uint32_t> freeSlots_;

    std::uint32_t slot_;
    std::uint32_t life_;
};

/// A weak reference: it becomes null when its target is destroyed. Store scene objects and components this way. T may
/// be an interface that a component implements.
template <class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T& target) : Handle(&target) {}
    Handle(T* target) : target_(target) {
        if (!target) return;
        const Tracked& tracked = AsTracked(*target);
        slot_ = tracked.slot_;
        life_ = tracked.life_;
    }
    template <class U>
        requires(!std::same_as<U, T> && std::convertible_to<U*, T*>)
    Handle(const Handle<U>& other) : target_(other.target_), slot_(other.slot_), life_(other.life_) {}

    /// The target or nullptr. Don't store the pointer, because the target may be destroyed.
    T* Get() const { return target_ && Tracked::lives_[slot_] == life_ ? target_ : nullptr; }
    /// For optional arguments: nullptr if the handle was never set. Throws NullReferenceError if its target was
    /// destroyed.
    T* GetIfGiven() const { return target_ ? &**this : nullptr; }

    explicit operator bool() const { return Get() != nullptr; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        Tracked::ThrowAbsent();
    }
    T* operator->() const { return &**this; }
    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }

private:
    template <class>
    friend class Handle;

    static const Tracked& AsTracked(const T& target) {
        if constexpr (std::derived_from<T, Tracked>) return target;
        else return dynamic_cast<const Tracked&>(target);
    }

    T* target_ = nullptr;
    std::uint32_t slot_ = 0;
    std::uint32_t life_ = 0;
};

}  // namespace kestrova
