#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace kestrova {

/// Where an authored file has rows that add names to an enumeration.
struct AuthoredRows {
    std::string File;     // its path below assets/
    std::string List;     // the member that lists the rows. Empty: the file's members are the rows
    std::string Name;     // the member of a listed row that contains its name
    std::string Numbers;  // which numbers a new row can have, for error messages
    bool (*IsAllowed)(std::string_view name, std::int32_t number);
};

/// Returns the text of an enumeration's declaration with the names that the rows add. So a card or weapon that behaves
/// like others needs no C++: its row brings its own "Number". Throws SerializationError with the file and the row if
/// the number is missing, taken or not allowed.
std::string WithAuthoredNames(std::string_view declaration, const AuthoredRows& rows);

}  // namespace kestrova
