#include "foundation/read_file.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <memory>

namespace kestrova {

// Without std::ifstream, which takes a failed read for the end of the file in some C++ libraries.
std::optional<std::string> TryReadFile(const std::filesystem::path& file) {
    const std::unique_ptr<std::FILE, int (*)(std::FILE*)> source(std::fopen(file.c_str(), "rb"),
                                                                 &std::fclose);
    if (!source && errno == ENOENT) return {};
    std::string text;
    while (source && !std::feof(source.get()) && !std::ferror(source.get())) {
        char piece[1 << 14];
        text.append(piece, std::fread(piece, 1, sizeof piece, source.get()));
    }
    if (!source || std::ferror(source.get()))
        throw UnreadableFile(file.string() + " cannot be read: " + std::strerror(errno) + ".");
    return text;
}

}  // namespace kestrova
