#pragma once

#include <cstddef>
#include <string_view>
#include <utility>

// offsetof is used on derived records, which is only conditionally supported. clang and gcc support it.
#pragma GCC diagnostic ignored "-Winvalid-offsetof"

namespace kestrova {

struct RecordInfo;

/// The first line in the body of a record, with its base class if it has one: RECORD(SoldierDTO, AbstractSoldierDTO).
/// The .cpp file needs REGISTER_RECORD(SoldierDTO).
#define RECORD(Type, ...)                  \
    BEGIN_RECORD(Type, false, __VA_ARGS__) \
    static const ::kestrova::RecordInfo& Info();

/// Like RECORD, for an abstract base class.
#define ABSTRACT_RECORD(Type, ...)        \
    BEGIN_RECORD(Type, true, __VA_ARGS__) \
    static const ::kestrova::RecordInfo& Info();

/// Declares a member that is read and written as JSON, with its default value: FIELD(int, FightingSquadIndex, -1).
/// Write each on its own line below RECORD. A type with a comma needs brackets: FIELD((Dictionary<BaseParameter, int>),
/// Points).
#define FIELD(Type, Name, ...) DECLARE_FIELD(#Name, false, Type, Name, __VA_ARGS__)

/// Like FIELD, with another name in JSON: FIELD_AS("$values", std::vector<Impact>, Items).
#define FIELD_AS(JsonName, Type, Name, ...) DECLARE_FIELD(JsonName, false, Type, Name, __VA_ARGS__)

/// Like FIELD, for a component's reference that templates may leave out.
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

// Removes optional brackets: both WITHOUT_BRACKETS((A<B, C>)) and WITHOUT_BRACKETS(A) are types.
#define WITHOUT_BRACKETS(Type) JOIN_BRACKETS(OPEN_BRACKETS Type)
#define OPEN_BRACKETS(...) OPEN_BRACKETS __VA_ARGS__
#define JOIN_BRACKETS(...) DROP_BRACKETS(__VA_ARGS__)
#define DROP_BRACKETS(...) DROP_##__VA_ARGS__
#define DROP_OPEN_BRACKETS

namespace record_detail {

template <class Base = void>
using BaseOrVoid = Base;

constexpr int MostLines = 250;

// Enumerates the fields without a list: each FIELD adds an overload of DescribeField for its own line number. Overload
// resolution for UpToLine<n>* chooses the nearest field at or above line n. So repeated calls visit all fields from the
// last to the first.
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

/// A reference-counted pointer to a record of any type. Prefer Ref<T>, which knows the type.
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
    /// Whether both point to the same record. Different records with equal content are not equal here.
    friend bool operator==(const RecordRef&, const RecordRef&) = default;

    void* Address() const { return record_; }
    const RecordInfo& Type() const;  // the record's dynamic type; don't call it on null
    /// Whether the record has this type or a type derived from it. False for null.
    bool Is(const RecordInfo& type) const;
    static RecordRef Make(const RecordInfo& type);

protected:
    static void AddOwner(void* record);
    static void RemoveOwner(void* record) noexcept;

    void* record_ = nullptr;
};

/// A reference-counted pointer to a record of type T or a derived type. Copies share the record. `->` on null throws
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

    /// Casts to a derived type. Null if the record has another type.
    template <class Derived>
    Ref<Derived> As() const {
        return Is(Derived::Info()) ? Ref<Derived>::Cast(*this) : Ref<Derived>();
    }
    /// Casts without checking the type, so check it with Is before.
    static Ref Cast(const RecordRef& tested) {
        Ref result;
        static_cast<RecordRef&>(result) = tested;
        return result;
    }
};

/// Creates a record on the heap: New<LoginRequestDTO>(), New(SoldierIdentity{7, Camp::Defender}).
template <class T>
Ref<T> New(T value = {}) {
    const RecordRef made = RecordRef::Make(T::Info());
    *static_cast<T*>(made.Address()) = std::move(value);
    return Ref<T>::Cast(made);
}

}  // namespace kestrova
