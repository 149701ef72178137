#pragma once

#include <cstddef>
#include <string_view>
#include <utility>

// offsetof of records that derive from others: the compilers used here lay them out like plain structs.
#pragma GCC diagnostic ignored "-Winvalid-offsetof"

namespace kestrova {

struct RecordInfo;

/// The first line of a record, with its base if it has one: RECORD(SoldierDTO, AbstractSoldierDTO). The .cpp beside
/// the header says REGISTER_RECORD(SoldierDTO).
#define RECORD(Type, ...)                  \
    BEGIN_RECORD(Type, false, __VA_ARGS__) \
    static const ::kestrova::RecordInfo& Info();

/// A record that exists only as one of its derived records.
#define ABSTRACT_RECORD(Type, ...)        \
    BEGIN_RECORD(Type, true, __VA_ARGS__) \
    static const ::kestrova::RecordInfo& Info();

/// A member that travels, with its default: FIELD(int, FightingSquadIndex, -1). One a line, below RECORD. A type with
/// a comma goes in brackets: FIELD((Dictionary<BaseParameter, int>), Points).
#define FIELD(Type, Name, ...) DECLARE_FIELD(#Name, false, Type, Name, __VA_ARGS__)

/// A member whose name in JSON cannot be one in C++: FIELD_AS("$values", std::vector<Impact>, Items).
#define FIELD_AS(JsonName, Type, Name, ...) DECLARE_FIELD(JsonName, false, Type, Name, __VA_ARGS__)

/// A reference of an authored component that may stay empty.
#define OPTIONAL(Type, Name) DECLARE_FIELD(#Name, true, Type, Name, )

#define BEGIN_RECORD(Type, Abstract, ...)                                  \
    using RecordBase = ::kestrova::record_detail::BaseOrVoid<__VA_ARGS__>; \
    [[maybe_unused]] static constexpr std::string_view RecordName = #Type; \
    [[maybe_unused]] static constexpr bool IsAbstractRecord = Abstract;    \
    [[maybe_unused]] static constexpr int RecordLine = __LINE__;           \
    static void DescribeField(::kestrova::record_detail::UpToLine<0>*, void*);

#define DECLARE_FIELD(JsonName, IsOptional, Type, Name, ...)                                                 \
    WITHOUT_BRACKETS(Type) Name{__VA_ARGS__};                                                                \
    static_assert(__LINE__ - RecordLine <= ::kestrova::record_detail::MostLines, "The record is too long."); \
    template <class R>                                                                                       \
    static constexpr auto DescribeField(::kestrova::record_detail::UpToLine<__LINE__ - RecordLine>*, R*) {   \
        return ::kestrova::record_detail::FieldAt<decltype(R::Name), __LINE__ - RecordLine>{                 \
            JsonName, offsetof(R, Name), IsOptional};                                                        \
    }

// WITHOUT_BRACKETS((A<B, C>)) and WITHOUT_BRACKETS(A) give the bare type.
#define WITHOUT_BRACKETS(Type) JOIN_BRACKETS(OPEN_BRACKETS Type)
#define OPEN_BRACKETS(...) OPEN_BRACKETS __VA_ARGS__
#define JOIN_BRACKETS(...) DROP_BRACKETS(__VA_ARGS__)
#define DROP_BRACKETS(...) DROP_##__VA_ARGS__
#define DROP_OPEN_BRACKETS

namespace record_detail {

template <class Base = void>
using BaseOrVoid = Base;

constexpr int MostLines = 250;

// How the fields are found: every FIELD line adds an overload of DescribeField for its own line. A call with
// UpToLine<n>* takes the closest base class, which is the nearest field at or above line n. So one call after the
// other walks from the last field to the first, without a list that somebody must keep.
template <int Line>
struct UpToLine : UpToLine<Line - 1> {};
template <>
struct UpToLine<0> {};

template <class T, int Line>
struct FieldAt {
    static constexpr int AtLine = Line;
    std::string_view Name;
    std::size_t Offset;
    bool IsOptional;
};

[[noreturn]] void ThrowNullReference();

}  // namespace record_detail

/// A counted reference to any record on the heap, which knows its type. Ref<T> is the one to use.
class RecordRef {
public:
    RecordRef() = default;
    RecordRef(const RecordRef& other) : record_(other.record_) {
        if (record_) AddOwner(record_);
    }
    RecordRef(RecordRef&& other) noexcept : record_(std::exchange(other.record_, nullptr)) {}
    RecordRef& operator=(RecordRef other) noexcept {
        std::swap(record_, other.record_);
        return *this;
    }
    ~RecordRef() {
        if (record_) RemoveOwner(record_);
    }

    explicit operator bool() const { return record_ != nullptr; }
    friend bool operator==(const RecordRef&, const RecordRef&) = default;  // one and the same record

    void* Address() const { return record_; }
    const RecordInfo& Type() const;         // the type it was made with; not for null
    bool Is(const RecordInfo& type) const;  // of that type or derived from it; null is nothing
    static RecordRef Make(const RecordInfo& type);

protected:
    static void AddOwner(void* record);
    static void RemoveOwner(void* record) noexcept;

    void* record_ = nullptr;
};

/// A record that may be null, shared, derived or recursive. A copy is the same record; `->` on null raises
/// NullReferenceError.
template <class T>
class Ref : public RecordRef {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <class Derived>
        requires requires(Derived* derived, T*& base) { base = derived; }
    Ref(const Ref<Derived>& other) : RecordRef(other) {}

    T* Get() const { return static_cast<T*>(record_); }
    T& operator*() const {
        if (!record_) record_detail::ThrowNullReference();
        return *Get();
    }
    T* operator->() const { return &**this; }

    /// The record as a derived type; null when it is something else.
    template <class Derived>
    Ref<Derived> As() const {
        return Is(Derived::Info()) ? Ref<Derived>::Cast(*this) : Ref<Derived>();
    }
    /// For a reference whose type has been tested.
    static Ref Cast(const RecordRef& tested) {
        Ref result;
        static_cast<RecordRef&>(result) = tested;
        return result;
    }
};

/// A new record on the heap: New<LoginRequestDTO>(), New(SoldierIdentity{7, Camp::Defender}).
template <class T>
Ref<T> New(T value = {}) {
    const RecordRef made = RecordRef::Make(T::Info());
    *static_cast<T*>(made.Address()) = std::move(value);
    return Ref<T>::Cast(made);
}

}  // namespace kestrova
