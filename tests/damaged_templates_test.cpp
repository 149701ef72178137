// Authored files with typing errors, or cut off by a full disk or an editor that is still saving. CHAOS=100 tests a
// hundred times as many.
#include "engine/animation/animation.h"
#include "engine/render/rendering.h"
#include "foundation/assets.h"
#include "foundation/random.h"
#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"

#include <cstdlib>

namespace kestrova {
namespace {

class DamagedTemplates : public UiTest {
protected:
    std::string Damage(std::string text) {
        const auto at = std::size_t(Dice.Range(0, int(text.size())));
        const auto length = std::size_t(Dice.Range(1, 10));
        switch (Dice.Range(0, 4)) {
            case 0: return text.substr(0, at);
            case 1: return text.erase(at, length);
            case 2: return text.insert(at, text.substr(at / 2, length));
            default: text[at] = "{}[]\",:0a-."[Dice.Range(0, 11)]; return text;
        }
    }

    AssetsFolder Folder;
    Random Dice{7};
    Animation Figures;
    Physics World;
    Rendering Picture;
};

TEST_F(DamagedTemplates, LeaveTheGameRunning) {
    const auto files = Assets::FilesBelow("ui", ".json");
    const char* chaos = std::getenv("CHAOS");
    int reported = 0;
    const int count = 100 * (chaos ? std::atoi(chaos) : 1);
    for (int i = 0; i < count; ++i) {
        const auto& file = files[std::size_t(Dice.Range(0, int(files.size())))];
        Folder.Write("damaged/" + file.filename().string(), Damage(ReadTextFile(file)));
        const Templates authored({"damaged", "ui", "objects"});
        Log.clear();
        const Handle<SceneObject> made = Template{file.stem().string()}.Create(Root);
        Step();
        reported += !Log.empty();
        if (made) made->Destroy();
        Step();
        std::filesystem::remove_all(Folder.Path / "damaged");
    }
    EXPECT_GT(reported, 0);
}

}  // namespace
}  // namespace kestrova
