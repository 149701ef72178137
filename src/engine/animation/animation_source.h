#pragma once

#include "engine/animation/animation_records.h"

#include <filesystem>

namespace kestrova {

/// An animation file as it was written, together with all that it extends.
struct AnimationSource {
    struct Text {
        std::filesystem::path File;
        std::string Json;
    };

    AnimationRecord Record;
    std::vector<Text> Texts;  // the file itself first

    static AnimationSource Read(const std::filesystem::path& file);

    /// Raises a SerializationError with the place in the files to which the names lead: "Clips", "Attack", "Amied".
    [[noreturn]] void Fail(const std::string& why, std::initializer_list<std::string_view> way) const;
};

std::vector<std::string> Words(std::string_view text);

}  // namespace kestrova
