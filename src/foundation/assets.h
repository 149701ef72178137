#pragma once

#include "foundation/errors.h"

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace kestrova {

/// Finds the game's authored files by their path below assets/, and caches the textures, materials and models made of
/// them.
class Assets {
public:
    /// The folders to search, in this order: authored files first, then those that the build generates.
    static std::vector<std::filesystem::path>& Folders();

    static bool Exists(const std::string& name);
    // The path of an authored file such as "audio/sounds.json". Throws FileNotFoundError if it is missing.
    static std::filesystem::path File(const std::string& name);
    static std::string Read(const std::string& name);
    /// All files below `folder` that end in `ending`, sorted by name: FilesBelow("ui", ".json").
    static std::vector<std::filesystem::path> FilesBelow(const std::string& folder, std::string_view ending);

    /// Loads a texture, material or model by its name without folder and ending. All callers share one instance.
    template <class T>
    static std::shared_ptr<T> Load(const std::string& name);  // throws FileNotFoundError if it is missing
    template <class T>
    static std::shared_ptr<T> Find(const std::string& name);  // null if it is missing
    /// Frees the cached assets that no caller holds any more.
    static void ReleaseUnused();

private:
    template <class T>
    static std::map<std::string, std::shared_ptr<T>>& Loaded();
    [[noreturn]] static void ThrowMissing(const std::string& name, const std::exception& cause);

    static std::vector<std::function<void()>>& ReleaseFunctions();
};

/// The whole text of a file. Throws FileNotFoundError if it is missing or unreadable.
std::string ReadTextFile(const std::filesystem::path& file);

template <class T>
std::map<std::string, std::shared_ptr<T>>& Assets::Loaded() {
    static auto& loaded = *[] {
        // Never freed: static objects may hold assets until the program ends.
        auto* made = new std::map<std::string, std::shared_ptr<T>>;
        ReleaseFunctions().push_back([made] {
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
        made = T::Load(name);  // may load other assets of the same type
    } catch (const FileNotFoundError& cause) { ThrowMissing(name, cause); }
    return Loaded<T>()[name] = std::move(made);
}

template <class T>
std::shared_ptr<T> Assets::Find(const std::string& name) {
    try {
        return Load<T>(name);
    } catch (const FileNotFoundError&) { return nullptr; }
}

}  // namespace kestrova
