#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace kestrova {

/// The names and values of an enumeration, parsed from the text of its declaration on first use.
class EnumTable {
public:
    EnumTable(std::string_view type, std::string_view declaration);

    std::string_view Type() const { return type_; }
    std::string_view Name(std::int32_t value) const;  // empty for a value without a name
    const std::int32_t* Find(std::string_view name) const;
    /// Combines flags: "Boss, Farm" is Boss | Farm. Empty if a name is unknown.
    std::optional<std::int32_t> FindFlags(std::string_view names) const;
    /// In order of declaration, without duplicates
    const std::vector<std::int32_t>& Values() const { return values_; }

private:
    struct Member {
        std::string_view Name;
        std::int32_t Value;
    };
    std::string_view type_;
    std::vector<Member> members_;
    std::vector<std::int32_t> values_;
    bool countsFromZero_ = true;  // true: the values are 0, 1, 2 …, so a value is its own index
};

/// Declares an enumeration with names at run time: ENUM(Camp, Attacker, Defender). Use it at namespace scope. Explicit
/// values must be decimal numbers. If two names share a value, EnumName returns the first.
#define ENUM(Name, ...)           \
    ENUM_NAMES(Name, __VA_ARGS__) \
    inline ENUM_TABLE(Name)

/// Almost all files know the type of a list that grows, such as the sounds of battles, but few write its names. So that
/// a new sound compiles only these few, the names have a header of their own:
///     battle_sfx.h:        enum class BattleSfx : std::int32_t;
///                          const EnumTable& TableOf(BattleSfx);
///     battle_sfx_names.h:  ENUM_NAMES(BattleSfx, None, Knife)  // include it to write BattleSfx::Knife
///     battle_sfx.cpp:      ENUM_TABLE(BattleSfx)
#define ENUM_NAMES(Name, ...)                       \
    enum class Name : std::int32_t { __VA_ARGS__ }; \
    constexpr std::string_view DeclarationOf(Name) { return #__VA_ARGS__; }
#define ENUM_TABLE(Name)                                                        \
    const ::kestrova::EnumTable& TableOf(Name) {                                \
        static const ::kestrova::EnumTable table(#Name, DeclarationOf(Name{})); \
        return table;                                                           \
    }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { TableOf(value); };

/// The name of the value, or its number if it has none.
template <NamedEnum E>
std::string EnumName(E value) {
    const std::string_view name = TableOf(value).Name(std::int32_t(value));
    return name.empty() ? std::to_string(std::int32_t(value)) : std::string(name);
}

template <NamedEnum E>
std::optional<E> FindEnum(std::string_view name) {
    const std::int32_t* value = TableOf(E{}).Find(name);
    if (!value) return {};
    return E(*value);
}

template <NamedEnum E>
std::vector<E> EnumValues() {
    std::vector<E> values;
    for (const std::int32_t each : TableOf(E{}).Values()) values.push_back(E(each));
    return values;
}

}  // namespace kestrova
