#pragma once

#include <array>
#include <cstddef>
#include <string>

namespace kestrova {

/// The functions that are running in a thread, the innermost first. Safe in a crash handler after a first use.
struct StackTrace {
    static StackTrace Now();

    static constexpr std::size_t MaxDepth = 48;
    std::array<const void*, MaxDepth> Places{};  // return addresses
    std::size_t Depth = 0;
};

/// The mangled name of the program's function that contains this return address. Null for functions of libraries. Safe
/// in a crash handler after a first use.
const char* FindFunctionName(const void* place);
/// "_ZN8kestrova4MoveEv" becomes "kestrova::Move()". Other texts are returned unchanged.
std::string Demangle(const char* name);

/// The game's functions through which the exception came that is being handled, from its throw to the caller of this
/// function, each on a line of its own. Empty if they are unknown.
std::string DescribeThrow();

}  // namespace kestrova
