#pragma once

#include "foundation/errors.h"

#include <filesystem>
#include <optional>
#include <string>

namespace kestrova {

/// Thrown if the disk fails to read a file. The file itself may be undamaged, so don't rename or replace it.
struct UnreadableFile : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// The whole file, or nullopt if there is none. Throws UnreadableFile if it cannot be read.
std::optional<std::string> TryReadFile(const std::filesystem::path& file);

}  // namespace kestrova
