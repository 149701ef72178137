#pragma once

#include "foundation/errors.h"

#include <filesystem>

namespace kestrova {

/// Thrown if the disk fails to read a file. The file itself may be undamaged, so don't rename or replace it.
struct UnreadableFile : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// Renames an unusable file and returns its new name, for example "server.db.damaged". A new file can then be created,
/// and the old data are kept.
std::filesystem::path RenameDamagedFile(const std::filesystem::path& file);

}  // namespace kestrova
