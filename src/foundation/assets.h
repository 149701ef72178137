#pragma once

#include "foundation/errors.h"

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace kestrova {

/// The game's authored files, named by their path below assets/, and what was made of them.
class Assets {
public:
    /// Where files are looked for, in this order: what is authored, then what the build makes of it.
    static std::vector<std::filesystem::path>& Folders();

    static bool Exists(const std::string& name);
    // Of "audio/sounds.json"; a missing one is a FileNotFoundError.
    static std::filesystem::path File(const std::string& name);
    static std::string Read(const std::string& name);
    /// All files below a folder with that ending, by name, each once: ("ui", ".json").
    static std::vector<std::filesystem::path> FilesBelow(const std::string& folder, std::string_view ending);

    /// A texture, material or model by its name without folder and ending. It is made once and shared by all who ask.
    template <class T>
    static std::shared_ptr<T> Load(const std::string& name);  // missing: FileNotFoundError
    template <class T>
    static std::shared_ptr<T> Find(const std::string& name);  // missing: none
    /// Lets go of those that nobody else holds.
    static void ReleaseUnused();

private:
    template <class T>
    static std::map<std::string, std::shared_ptr<T>>& Loaded();
    [[noreturn]] static void Miss(const std::string& name, const std::exception& cause);

    static std::vector<std::function<void()>>& Releases();
};

/// A whole file; missing or unreadable: FileNotFoundError.
std::string ReadTextFile(const std::filesystem::path& file);

template <class T>
std::map<std::string, std::shared_ptr<T>>& Assets::Loaded() {
    static auto& loaded = *[] {
        // Outlives whoever holds its assets at the end.
        auto* made = new std::map<std::string, std::shared_ptr<T>>;
        Releases().push_back([made] {
            std::erase_if(*made, [](const auto& entry) { return entry.second.use_count() == 1; });
        });
        return made;
    }();
    return loaded;
}

template <class T>
std::shared_ptr<T> Assets::Load(const std::string& name) {
    if (const auto known = Loaded<T>().find(name); known != Loaded<T>().end()) return known->second;
    std::shared_ptr<T> made;
    try {
        made = T::Load(name);  // may load others of its kind
    } catch (const FileNotFoundError& cause) { Miss(name, cause); }
    return Loaded<T>()[name] = std::move(made);
}

template <class T>
std::shared_ptr<T> Assets::Find(const std::string& name) {
    try {
        return Load<T>(name);
    } catch (const FileNotFoundError&) { return nullptr; }
}

}  // namespace kestrova
