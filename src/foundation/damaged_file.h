#pragma once

#include <filesystem>

namespace kestrova {

/// Renames an unusable file and returns its new name, for example "server.db.damaged". A new file can then be created,
/// and the old data are kept.
std::filesystem::path RenameDamagedFile(const std::filesystem::path& file);

}  // namespace kestrova
