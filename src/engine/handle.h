#pragma once

#include <concepts>
#include <cstdint>
#include <vector>

namespace kestrova {

/// What a Handle can watch. Its life ends when the game destroys it; the memory goes later.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;

protected:
    Tracked() : slot_(TakeSlot()), life_(lives_[slot_]) {}
    ~Tracked();

    /// From now on every handle to it reads as none.
    void EndLife() noexcept {
        if (lives_[slot_] == life_) ++lives_[slot_];
    }

private:
    template <class>
    friend class Handle;

    static std::uint32_t TakeSlot();
    [[noreturn]] static void ThrowAbsent();

    // One number a slot says which life runs there now: all that a handle has to look at.
    static std::vector<std::uint32_t> lives_;
    static std::vector<std::uint32_t> freeSlots_;

    std::uint32_t slot_;
    std::uint32_t life_;
};

/// A reference that reads as none once its target is destroyed: the way to keep scene objects and components. T may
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

    /// The target or nullptr: for use within the call, never to keep.
    T* Get() const { return target_ && Tracked::lives_[slot_] == life_ ? target_ : nullptr; }
    /// For optional arguments: nullptr only if none was given. One that was destroyed since throws.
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
