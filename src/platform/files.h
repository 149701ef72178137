#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace kestrova::platform {

/// The game's data folder. Failed operations throw InputOutputError and leave the stored files unchanged.
class Files {
public:
    /// Creates the folder if it is missing, readable by this user only.
    explicit Files(std::filesystem::path folder);
    const std::filesystem::path& Folder() const { return folder_; }

    std::optional<std::string> Read(const std::string& name) const;  // empty if the file does not exist
    /// Replaces the file atomically: after a crash it has either the old or the new text.
    void Write(const std::string& name, std::string_view text) const;
    /// Like Write, but does not wait for the disk. If the machine crashes, the last seconds may be lost.
    void WriteWithoutSync(const std::string& name, std::string_view text) const;
    void Append(const std::string& name, std::string_view text) const;
    void Delete(const std::string& name) const;
    void RenameDamaged(const std::string& name) const;  // renames a damaged file, so that its data are kept
    /// Locks the folder against other running games until the result is released. For files that are created only once.
    [[nodiscard]] std::shared_ptr<const void> Lock() const;

private:
    enum class Wait { ForDisk, Never };
    void Replace(const std::string& name, std::string_view text, Wait wait) const;

    std::filesystem::path folder_;
};

}  // namespace kestrova::platform
