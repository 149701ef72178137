#pragma once

#include "foundation/errors.h"

#include <filesystem>

namespace kestrova {

/// The disk does not give what a file holds. It may be whole: it must not be set aside.
struct UnreadableFile : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// Gives a file that cannot be used another name, which it returns: "server.db.damaged". A new one can take its place, and
/// nothing is lost.
std::filesystem::path SetAside(const std::filesystem::path& file);

}  // namespace kestrova
