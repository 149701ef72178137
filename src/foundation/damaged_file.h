#pragma once

#include <filesystem>

namespace kestrova {

/// Gives a file that cannot be used another name, which it returns: "server.db.damaged". A new one can take its place, and
/// nothing is lost.
std::filesystem::path SetAside(const std::filesystem::path& file);

}  // namespace kestrova
