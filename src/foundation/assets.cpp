#include "foundation/assets.h"

#include "foundation/engine_log.h"
#include "foundation/read_file.h"

#include <SDL.h>

#include <algorithm>
#include <set>

namespace kestrova {

namespace fs = std::filesystem;

std::vector<fs::path>& Assets::Folders() {
    static std::vector<fs::path> folders = [] {
        const std::unique_ptr<char, decltype(&SDL_free)> found(SDL_GetBasePath(), &SDL_free);
        // Null on Android, whose programs have no folder: there, main has to name others
        const fs::path program = found ? found.get() : "";
        return std::vector{program / AUTHORED_ASSETS, program / GENERATED_ASSETS};
    }();
    return folders;
}

std::vector<std::function<void()>>& Assets::ReleaseFunctions() {
    static std::vector<std::function<void()>> releases;
    return releases;
}

bool Assets::Exists(const std::string& name) {
    return std::ranges::any_of(Folders(), [&](const fs::path& folder) { return fs::exists(folder / name); });
}

fs::path Assets::File(const std::string& name) {
    for (const fs::path& folder : Folders())
        if (fs::exists(folder / name)) return folder / name;
    throw FileNotFoundError("There is no file " + name + ".");
}

std::string Assets::Read(const std::string& name) { return ReadTextFile(File(name)); }

fs::path Assets::SystemFile(const fs::path& path) {
    const std::string copy = "system/" + path.filename().string();
    return Exists(copy) ? File(copy) : path;
}

std::vector<fs::path> Assets::FilesBelow(const std::string& folder, std::string_view ending) {
    std::vector<fs::path> files;
    std::set<fs::path> seen;  // a file hides files of the same name in later folders
    for (const fs::path& root : Folders()) {
        if (!fs::is_directory(root / folder)) continue;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root / folder)) {
            const fs::path& file = entry.path();
            if (entry.is_regular_file() && file.extension() == ending &&
                seen.insert(file.lexically_relative(root)).second)
                files.push_back(file);
        }
    }
    std::ranges::sort(files);
    return files;
}

void Assets::ThrowMissing(const std::string& name, const std::exception& cause) {
    EngineLog::Write(LogKind::Error, "Resource was not loaded: " + name);
    // Log the cause: the file itself may exist, but be damaged or need another file that is missing.
    EngineLog::Write(LogKind::Error, cause.what());
    throw FileNotFoundError("Resource file not found. Path: " + name);
}

void Assets::ReleaseUnused() {
    for (const auto& release : ReleaseFunctions()) release();
}

std::string ReadTextFile(const fs::path& file) try {
    if (std::optional<std::string> text = TryReadFile(file)) return *std::move(text);
    throw FileNotFoundError("There is no file " + file.string() + ".");
} catch (const UnreadableFile& error) { throw FileNotFoundError(error.what()); }

}  // namespace kestrova
