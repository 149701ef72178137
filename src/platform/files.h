#pragma once

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace kestrova::platform {

/// The game's own folder of data. Whatever fails raises InputOutputError, and what was stored before is still there.
class Files {
public:
    /// Makes the folder where it is missing, for this user alone.
    explicit Files(std::filesystem::path folder);
    const std::filesystem::path& Folder() const { return folder_; }

    std::optional<std::string> Read(const std::string& name) const;  // none: there is no such file
    /// The whole file is new or as it was, whenever the program or the machine dies.
    void Write(const std::string& name, std::string_view text) const;
    /// The same without waiting for the disk: with the machine the last seconds may be lost.
    void WriteSoon(const std::string& name, std::string_view text) const;
    void Append(const std::string& name, std::string_view text) const;
    void Delete(const std::string& name) const;
    void SetAside(const std::string& name) const;  // under another name, for whoever can still read it
    /// While somebody keeps it, other games that use this folder wait: for what is made once and then kept for good.
    [[nodiscard]] std::shared_ptr<const void> Lock() const;

private:
    enum class Wait { ForDisk, Never };
    void Replace(const std::string& name, std::string_view text, Wait wait) const;

    std::filesystem::path folder_;
};

}  // namespace kestrova::platform
