#include "engine/utilities.h"

#include <fmt/format.h>

#include <cmath>
#include <map>

namespace kestrova {

void SetLayerRecursively(SceneObject& object, int layer) {
    object.Layer = layer;
    for (int i = 0; i < object.ChildCount(); ++i) SetLayerRecursively(object.Child(i), layer);
}

Handle<SceneObject> GetMostRootParent(const SceneObject& object) {
    Handle<SceneObject> top = object.Parent();
    while (top && top->Parent()) top = top->Parent();
    return top;
}

using PoseMap = std::map<std::string, Transform>;

static void RecordPoses(const SceneObject& object, const std::string& above, PoseMap& poses) {
    const std::string path = above + "/" + object.Name;
    if (!poses.emplace(path, object.World()).second) {
        EngineLog::Write(
            LogKind::Warning,
            fmt::format("There is already transform in the dictionary with the key {}. Can't copy.", path));
        return;
    }
    for (int i = 0; i < object.ChildCount(); ++i) RecordPoses(object.Child(i), path, poses);
}

static void TakePoses(SceneObject& object, const std::string& above, const PoseMap& poses) {
    const std::string path = above + "/" + object.Name;
    if (const auto pose = poses.find(path); pose != poses.end())
        object.SetWorld({pose->second.Position, pose->second.Rotation, object.World().Scale});
    for (int i = 0; i < object.ChildCount(); ++i) TakePoses(object.Child(i), path, poses);
}

void CopyByNames(const SceneObject& source, SceneObject& destination) {
    PoseMap poses;
    RecordPoses(source, "", poses);
    TakePoses(destination, "", poses);
}

Routine Interpolate(float time, std::function<void(float)> step, bool includeZero) {
    if (time <= 0) {
        step(1);
        co_return;
    }
    if (includeZero) {
        step(0);
        co_await NextFrame();
    }
    for (float elapsed = 0; elapsed < time; co_await NextFrame()) {
        elapsed += GameClock().Delta;
        step(std::min(elapsed / time, 1.f));
    }
}

bool CheckIntersection(glm::vec2 a1, glm::vec2 a2, glm::vec2 b1, glm::vec2 b2) {
    const auto cross = [](glm::vec2 u, glm::vec2 v) { return u.x * v.y - u.y * v.x; };
    return cross(b2 - b1, a1 - b1) * cross(b2 - b1, a2 - b1) < 0 &&
           cross(a2 - a1, b1 - a1) * cross(a2 - a1, b2 - a1) < 0;
}

bool IsValid(glm::vec3 vector) {
    return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}

}  // namespace kestrova
