#pragma once

#include "foundation/assets.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

namespace kestrova {

/// An empty folder that is deleted after the test.
class TempFolder {
public:
    TempFolder() : TempFolder(std::filesystem::temp_directory_path()) {}
    explicit TempFolder(const std::filesystem::path& parent) {
        std::string name = (parent / "kestrova-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("No folder for the test.");
        Path = name;
    }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;
    ~TempFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(Path, ignored);
    }

    void Write(const std::string& name, std::string_view text) const {
        std::filesystem::create_directories((Path / name).parent_path());
        std::ofstream(Path / name, std::ios::binary) << text;
    }

    std::filesystem::path Path;
};

/// A folder whose files replace assets of the game.
struct AssetsFolder : TempFolder {
    AssetsFolder() { Assets::Folders().insert(Assets::Folders().begin(), Path); }
    ~AssetsFolder() { std::erase(Assets::Folders(), Path); }
};

}  // namespace kestrova
