#pragma once

#include "foundation/errors.h"

#include <filesystem>

namespace kestrova {

/// The disk failed to read a file, which may be undamaged. Don't rename or replace the file then.
struct UnreadableFile : InputOutputError {
    using InputOutputError::InputOutputError;
};

/// Renames an unusable file and returns its new name, for example "server.db.damaged". A new file can then be created,
/// and the old data are kept.
std::filesystem::path RenameDamagedFile(const std::filesystem::path& file);

}  // namespace kestrova
