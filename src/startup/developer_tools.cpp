#include "startup/developer_tools.h"

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/render/renderers.h"
#include "engine/render/rendering.h"
#include "engine/templates/register_component.h"
#include "engine/ui/text_input.h"
#include "foundation/date_time.h"
#include "foundation/engine_log.h"
#include "platform/platform.h"
#include "startup/options.h"
#include "ui/controls/caption.h"

#include <fmt/format.h>

#include <thread>

namespace kestrova::startup {

REGISTER_COMPONENT(LowFPS)
REGISTER_COMPONENT(HiResScreenShots)
REGISTER_COMPONENT(BonesLogger)
REGISTER_COMPONENT(ObjectSwitcher)

void LowFPS::Created() {
    Listen(LimitFrames->Click, [this] { isOn_ = !isOn_; });
}

void LowFPS::Frame() {
    if (!isOn_) return;
    using namespace std::chrono;
    constexpr float least = 5;
    const duration<double> length(1 / std::max(TargetFPS, least));
    std::this_thread::sleep_until(begun_ + duration_cast<steady_clock::duration>(length));
    begun_ = steady_clock::now();
}

static std::string GetScreenShotName(glm::ivec2 size) {
    const DateTime::Parts now = UtcNow().ToLocal().Split();
    return fmt::format("screen_{}x{}_{:04}-{:02}-{:02}_{:02}-{:02}-{:02}.png", size.x, size.y, now.Year,
                       now.Month, now.Day, now.Hour, now.Minute, now.Second);
}

static void TakeShot(glm::ivec2 size) {
    auto cameras = Engine::Get().FindAll<Camera>();
    std::erase_if(
        cameras, [](const auto& each) { return each->Target || each->AbovePanel || each->View == Lens::Ui; });
    std::ranges::stable_sort(cameras, {}, [](const auto& each) { return each->DrawOrder; });
    const std::shared_ptr<Texture> target = Texture::MakeTarget(size.x, size.y);
    for (const auto& each : cameras) {
        each->Target = target;
        each->Render();
        each->Target = nullptr;
    }
    Image picture = Rendering::Get().Read(*target);
    for (std::size_t alpha = 3; alpha < picture.Rgba.size(); alpha += 4) picture.Rgba[alpha] = 255;
    const platform::Files folder(Platform::Get().Files->Folder() / "ScreenShots");
    const std::filesystem::path file = folder.Folder() / GetScreenShotName(size);
    picture.Save(file);
    EngineLog::Write(LogKind::Log, "Took screenshot to: " + file.string());
}

void HiResScreenShots::Created() {
    static constexpr std::array sizes = {glm::ivec2(1920, 1080), glm::ivec2(2048, 1536)};
    Listen(Input::Typed, [](const std::string& letter) {
        if (!IsDevelopmentBuild || letter != "k" || Input::Modifiers().IsRepeat) return;
        const auto isWritingSomething = [](const auto& each) { return each->IsSelected(); };
        if (std::ranges::none_of(Engine::Get().FindAll<TextInput>(), isWritingSomething))
            std::ranges::for_each(sizes, TakeShot);
    });
}

void BonesLogger::Created() {
    Listen(LogBones->Click, [] {
        const auto figures = Engine::Get().FindAll<SkinnedMeshRenderer>();
        if (figures.empty()) return;
        for (const Handle<SceneObject>& bone : figures.front()->Bones)
            EngineLog::Write(LogKind::Log, bone->Name);
    });
}

void ObjectSwitcher::Frame() {
    objects_ = Engine::Get().RootObjects();
    const auto holdsThis = [](const Handle<SceneObject>& each) {
        return bool(each->GetBelow<ObjectSwitcher>());
    };
    std::erase_if(objects_, holdsThis);
    const auto show = [](Button& button, const Handle<SceneObject>& object) {
        ui::CaptionOf(button).Text =
            fmt::format("{}:{}", object->IsActiveSelf() ? "Disable" : "Enable", object->Name);
    };
    FillRows<Button>(*Rows, Row, objects_, show, [this](Button& button) {
        Listen(button.Click, [this, i = std::size_t(Rows->ChildCount() - 1)] {
            if (const Handle<SceneObject> object = objects_.at(i)) object->SetActive(!object->IsActiveSelf());
        });
    });
}

}  // namespace kestrova::startup
