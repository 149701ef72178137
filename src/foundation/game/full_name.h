#pragma once

#include "foundation/json/record.h"

#include <string>

namespace kestrova {

/// What a soldier is called. Only the first name is always there.
struct FullName {
    RECORD(FullName)
    FIELD(std::string, FirstName)
    FIELD(std::string, LastName)
    FIELD(std::string, Nickname)

    friend bool operator==(const FullName&, const FullName&) = default;
};

}  // namespace kestrova
