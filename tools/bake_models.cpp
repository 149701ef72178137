// bake_models OUT: converts each assets/models/<name>.model that has changed into OUT/<name>.mesh, on all cores.
#include "engine/render/model_text.h"
#include "foundation/assets.h"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <thread>

namespace fs = std::filesystem;

int main(int count, char** words) {
    if (count != 2) {
        std::fprintf(stderr, "bake_models OUT\n");
        return 1;
    }
    const fs::path out = words[1], folder = kestrova::Assets::File("models");
    // A newer version of this tool converts all models again.
    const fs::file_time_type toolTime = fs::last_write_time(words[0]);
    std::vector<std::string> names;
    for (const fs::path& file : kestrova::Assets::FilesBelow("models", ".model"))
        names.push_back(fs::relative(file, folder).replace_extension().string());

    std::atomic<std::size_t> next = 0;
    std::atomic<bool> hasFailed = false;
    std::mutex leaving;
    const auto bake = [&] {
        for (std::size_t i = next++; i < names.size(); i = next++) {
            const fs::path file = out / (names[i] + ".mesh");
            try {
                std::error_code missing;
                const auto time = fs::last_write_time(file, missing);
                const bool isFresh =
                    !missing && time >= toolTime && time >= kestrova::LastChangeOfModel(names[i]);
                if (isFresh) continue;
                std::shared_ptr<const kestrova::Mesh> mesh = kestrova::BakeModel(names[i]);
                mesh->Save(file);
                // Destroyed meshes are added to one global list for the graphics card, which needs a lock.
                const std::scoped_lock lock(leaving);
                mesh.reset();
            } catch (const std::exception& error) {
                std::fprintf(stderr, "assets/models/%s\n", error.what());
                hasFailed = true;
            }
        }
    };
    {
        std::vector<std::jthread> workers;
        for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
            workers.emplace_back(bake);
    }
    return hasFailed ? 1 : 0;
}
