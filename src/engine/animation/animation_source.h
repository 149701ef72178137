#pragma once

#include "engine/animation/animation_records.h"

#include <filesystem>

namespace kestrova {

/// The content of an animation file, merged with the files that it extends.
struct AnimationSource {
    struct Text {
        std::filesystem::path File;
        std::string Json;
    };

    AnimationRecord Record;
    std::vector<Text> Texts;  // of all merged files; each file comes before the one that it extends

    static AnimationSource Read(const std::filesystem::path& file);

    /// Throws a SerializationError. `way` leads to the place of the mistake in the files, e.g. {"Clips", "Attack",
    /// "Amied"}.
    [[noreturn]] void Fail(const std::string& why, std::initializer_list<std::string_view> way) const;
};

std::vector<std::string> Words(std::string_view text);

}  // namespace kestrova
