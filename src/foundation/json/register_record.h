#pragma once

// Include this in .cpp files that register records, and in headers that declare GENERIC_RECORDs.

#include "foundation/json/codecs.h"
#include "foundation/json/value.h"

#include <array>
#include <new>

namespace kestrova {

/// By default, "$type" contains only a record's own name. A C++ namespace whose records have longer names there
/// declares its own RecordSpace.
inline constexpr RecordSpaceName RecordSpace{};

namespace record_detail {

template <class T, int Line>
using NearestField =
    decltype(T::DescribeField(static_cast<UpToLine<Line>*>(nullptr), static_cast<T*>(nullptr)));

/// Calls `take` for each field of T, from the last to the first.
template <class T, int Line = MostLines, class Take>
constexpr void ForEachField(Take take) {
    if constexpr (!std::is_void_v<NearestField<T, Line>>) {
        take(T::DescribeField(static_cast<UpToLine<Line>*>(nullptr), static_cast<T*>(nullptr)));
        ForEachField<T, NearestField<T, Line>::AtLine - 1>(take);
    }
}

template <class T>
constexpr std::size_t CountFields() {
    std::size_t count = 0;
    ForEachField<T>([&](auto) { ++count; });
    return count;
}

template <class T>
constexpr auto MakeFields() {
    std::array<Field, CountFields<T>()> fields{};
    std::size_t place = fields.size();
    ForEachField<T>([&]<class Member, int Line>(FieldAt<Member, Line> field) {
        fields[--place] = {field.Name, field.Offset, &CodecOf<Member>, field.IsOptional};
    });
    return fields;
}
template <class T>
inline constexpr auto FieldsOf = MakeFields<T>();

[[noreturn]] void ThrowMisplacedBase(std::string_view record);

/// The description of T's base class, or null. Checks at compile time that RECORD names the base class, and that the
/// base class lies at the start of T, because its fields are accessed through T's address.
template <class T>
const RecordInfo* BaseInfo() {
    using Base = typename T::RecordBase;
    if constexpr (std::is_void_v<Base>) {
        constexpr std::size_t start = std::is_polymorphic_v<T> ? sizeof(void*) : 0;
        if constexpr (FieldsOf<T>.empty())
            static_assert(sizeof(T) <= sizeof(void*), "Name the base in RECORD.");
        else static_assert(FieldsOf<T>[0].Offset == start, "Name the base in RECORD; fields come first.");
        return nullptr;
    } else {
        T* const somewhere = reinterpret_cast<T*>(0x10000);
        if (static_cast<void*>(static_cast<Base*>(somewhere)) != somewhere) ThrowMisplacedBase(T::RecordName);
        if constexpr (requires { Base::RecordName; }) return &Base::Info();
        else return nullptr;
    }
}

template <class T>
RecordInfo& MakeInfo() {
    void (*construct)(void*) = nullptr;
    if constexpr (!T::IsAbstractRecord && !std::is_abstract_v<T>)
        construct = [](void* place) { new (place) T(); };
    return *new RecordInfo(T::RecordName, BaseInfo<T>(), FieldsOf<T>, sizeof(T), construct,
                           [](void* record) { static_cast<T*>(record)->~T(); });
}

}  // namespace record_detail

/// Like RECORD, for a class template. Needs no REGISTER_RECORD and is written without "$type".
#define GENERIC_RECORD(Type, ...)                                              \
    BEGIN_RECORD(Type, false, __VA_ARGS__)                                     \
    static const ::kestrova::RecordInfo& Info() {                              \
        static const auto& info = ::kestrova::record_detail::MakeInfo<Type>(); \
        return info;                                                           \
    }

#define REGISTER_RECORD(Type) REGISTER_RECORD_IN(RecordSpace, Type)
#define REGISTER_RECORD_IN(Space, Type)                                                        \
    const ::kestrova::RecordInfo& Type::Info() {                                               \
        static const auto& info = ::kestrova::record_detail::MakeInfo<Type>().Register(Space); \
        return info;                                                                           \
    }                                                                                          \
    [[maybe_unused]] static const auto& registered##Type = Type::Info();

}  // namespace kestrova
