#pragma once

#include "foundation/json/record.h"

#include <string>

namespace kestrova {

/// A soldier's name. Only FirstName is never empty.
struct FullName {
    RECORD(FullName)
    FIELD(std::string, FirstName)
    FIELD(std::string, LastName)
    FIELD(std::string, Nickname)

    friend bool operator==(const FullName&, const FullName&) = default;
};

/// Formats the names that the soldier has: Ann "Hawk" Miller.
inline std::string ToText(const FullName& name) {
    std::string text = name.FirstName;
    const auto add = [&](const std::string& part) { text += (text.empty() ? "" : " ") + part; };
    if (!name.Nickname.empty()) add('"' + name.Nickname + '"');
    if (!name.LastName.empty()) add(name.LastName);
    return text;
}

}  // namespace kestrova
