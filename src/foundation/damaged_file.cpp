#include "foundation/damaged_file.h"

#include "foundation/errors.h"

namespace kestrova {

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
