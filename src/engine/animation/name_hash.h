#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace kestrova {

/// The hash of a parameter's name ("speed") or of a state's path ("Locomotions.Empty"). The compiler can calculate it.
struct NameHash {
    std::uint32_t Value = 0;

    constexpr NameHash() = default;
    constexpr NameHash(std::string_view text) : Value(2166136261u) {
        for (const char each : text) Value = (Value ^ static_cast<unsigned char>(each)) * 16777619u;
    }
    constexpr NameHash(const char* text) : NameHash(std::string_view(text)) {}
    NameHash(const std::string& text) : NameHash(std::string_view(text)) {}
    friend constexpr bool operator==(NameHash, NameHash) = default;
};

}  // namespace kestrova
