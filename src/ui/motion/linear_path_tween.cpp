#include "ui/motion/linear_path_tween.h"

namespace kestrova::ui {

void LinearPathTween::Move(SceneObject& target, float speed, std::vector<glm::vec3> path,
                           std::function<void()> finished) {
    constexpr std::string_view name = "LinearPathTween";
    if (Tweens::IsRunning(target, name)) return;
    Tweens::MoveAlong(
        target, Path(std::move(path)),
        {.Name = std::string(name), .Time = 1 / speed, .Ease = Ease::Linear, .Done = std::move(finished)});
}

}  // namespace kestrova::ui
