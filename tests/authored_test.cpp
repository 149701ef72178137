#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/render/rendering.h"
#include "foundation/assets.h"
#include "platform/platform.h"
#include "startup/game_services.h"
#include "tests/engine/ui_fixture.h"
#include "tests/platform/scripted_http.h"
#include "tests/temp_folder.h"
#include "tests/ui/layout_faults.h"
#include "ui/popups/popup.h"
#include "ui/text/loc.h"

namespace kestrova {
namespace {

/// Everything in assets/ is opened; whoever writes something wrongly hears of it here.
class AuthoredTest : public UiTest {
protected:
    AuthoredTest() {
        ThisPlatform.Http = std::make_unique<platform::ScriptedHttp>();  // nobody answers
        Services.emplace();
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind kind) {
            if (kind != LogKind::Log) Log.push_back(std::string(message) + " | " + std::string(trace));
        });
    }
    void Expect(const std::string& what) {
        EXPECT_TRUE(Log.empty()) << what << ": " << (Log.empty() ? "" : Log.front());
        Log.clear();
    }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Animation Figures;
    Physics World;
    Rendering Picture;
    std::optional<startup::GameServices> Services;
};

TEST_F(AuthoredTest, ScreensAndObjectsOpenOnEveryScreen) {
    Expect("templates");
    for (const glm::vec2 pixels : {glm::vec2(1280, 720), glm::vec2(2400, 1080), glm::vec2(1024, 768)}) {
        Screen.SetScreen(pixels);
        for (const std::string& folder : {"ui", "objects"})
            for (const std::string& name : All.NamesIn(folder)) {
                const Handle<SceneObject> copy = Template{name}.Create(Root);
                if (const Handle<ui::Popup> popup = copy ? copy->Get<ui::Popup>() : nullptr) popup->Show();
                Game.RunFrame(0.1);
                Expect(name);
                if (copy) copy->Destroy();
            }
    }
}

TEST_F(AuthoredTest, WordsFitInEveryLanguage) {
    for (const std::string language : ui::Loc::Languages) {
        ui::Loc::SetLanguage(language);
        const std::string longMessage = ui::Loc::GetTranslation("Social", "VKSocialAccountSwitchOrRelink");
        for (const glm::vec2 pixels : {glm::vec2(1280, 720), glm::vec2(2400, 1080), glm::vec2(1024, 768)}) {
            const bool hasNotch = pixels.x == 2400;
            Screen.SetScreen(pixels, hasNotch ? glm::vec4(90, 0, 0, 30) : glm::vec4(0));
            for (const std::string& name : All.NamesIn("ui")) {
                const Handle<SceneObject> copy = Template{name}.Create(Root);
                if (const Handle<ui::Popup> popup = copy->Get<ui::Popup>()) popup->Show();
                for (const Handle<Label>& label : copy->GetAllBelow<Label>())
                    if (label->Object().Name == "Message") label->Text = longMessage;
                Game.RunFrame(0.1);
                const LayoutFaults faults(*copy);
                for (const std::string& fault : faults.Lines)
                    ADD_FAILURE() << language << ", " << pixels.x << " x " << pixels.y << ": " << fault;
                copy->Destroy();
            }
        }
    }
    ui::Loc::SetLanguage("en");
}

TEST_F(AuthoredTest, ScenesOpen) {
    const std::vector<std::string> inTheirOrder{"Initialization", "Start", "Registration"};
    std::vector<std::string> names = All.NamesIn("scenes");
    std::erase_if(names, [&](const std::string& name) { return std::ranges::count(inTheirOrder, name) > 0; });
    names.insert(names.end(), inTheirOrder.begin(), inTheirOrder.end());
    for (const std::string& name : names) {
        Game.LoadScene(name);
        for (int i = 0; i < 3; ++i) Game.RunFrame(0.1);
        Expect(name);
    }
}

TEST_F(AuthoredTest, MaterialsPicturesAndModelsAreWhole) {
    const auto load = [&]<class T>(const std::string& folder, std::string_view ending, T) {
        for (const auto& file : Assets::FilesBelow(folder, ending)) {
            const std::string path = file.string(), mark = "/" + folder + "/";
            const std::size_t start = path.rfind(mark) + mark.size();
            const std::string name = path.substr(start, path.size() - start - ending.size());
            Assets::Load<typename T::element_type>(name);
            Expect(path);
        }
    };
    load("materials", ".json", std::shared_ptr<Material>());
    load("textures", ".png", std::shared_ptr<Texture>());
    load("models", ".model", std::shared_ptr<Mesh>());
}

}  // namespace
}  // namespace kestrova
