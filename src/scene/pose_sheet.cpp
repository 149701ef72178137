#include "scene/pose_sheet.h"

#include "engine/animation/animation_file.h"
#include "engine/animation/animator.h"
#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "engine/ui/widgets.h"
#include "engine/ui/world_mark.h"

namespace kestrova::scene {

REGISTER_COMPONENT(PoseSheet)

void PoseSheet::FirstFrame() {
    constexpr int columns = 14;
    constexpr float width = 0.92f, height = 1.5f;
    const LoadedFigure loaded = LoadFigure(Assets::File("animation/" + File + ".json"));
    const Rig rig = loaded.Figure.MakeRig();
    int number = 0;
    for (const auto& [name, pose] : loaded.Poses) {
        const int row = number / columns, column = number % columns;
        const glm::vec3 place{(static_cast<float>(column) - 0.5f * (columns - 1)) * width,
                              -height * static_cast<float>(row), 0};
        const auto figure = Figure.CreateAt({place, FromEuler({0, 140, 0})});
        if (const auto animator = figure->GetBelow<Animator>()) animator->SetEnabled(false);
        BoundRig bones;
        bones.Bind(rig, *figure);
        bones.Apply(rig, pose.data());
        const auto caption = Caption.Create<Label>(Marks);
        caption->Text = name;
        caption->Object().Add<WorldMark>().Place = place - glm::vec3(0, 0.12f, 0);
        ++number;
    }
    const float rows = std::ceil(static_cast<float>(number) / columns);
    Eye->Height = std::max(rows * height, columns * width * 9 / 16) + 0.2f;
    Eye->Object().SetPosition({0, 1.1f - rows * height / 2, -20});
}

}  // namespace kestrova::scene
