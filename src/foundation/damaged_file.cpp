#include "foundation/damaged_file.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <memory>

namespace kestrova {

// With some C++ libraries, a stream takes a failed read for the end of the file.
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

std::filesystem::path RenameDamagedFile(const std::filesystem::path& file) {
    const std::string name = file.string() + ".damaged";
    std::filesystem::path free = name;
    for (int number = 2; std::filesystem::exists(free); ++number) free = name + std::to_string(number);
    std::error_code error;
    std::filesystem::rename(file, free, error);
    if (error) throw InputOutputError(file.string() + " cannot be set aside: " + error.message() + ".");
    return free;
}

}  // namespace kestrova
