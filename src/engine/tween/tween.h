#pragma once

#include "engine/engine.h"
#include "engine/tween/ease.h"
#include "engine/tween/path.h"

namespace kestrova {

/// The settings of a tween. Set Time in seconds, or Speed in units a second (degrees for Turn).
struct Tween {
    std::string Name{};
    float Time = 0;
    float Speed = 0;
    float Delay = 0;
    Ease Ease = Ease::InOutSine;
    bool IsLocal = false;             // whether positions and rotations are relative to the parent
    bool FacesPath = false;           // whether the object looks along the path
    bool IsRealTime = false;          // whether the tween uses real time instead of game time
    std::function<void()> Started{};  // called after the delay
    std::function<void()> Step{};     // called after each step, including the last
    std::function<void()> Done{};     // called at the end, but not if the tween was stopped
};

class RunningTween;

/// Moves, rotates or scales an object over time. A tween never ends inside the call that starts it. A new tween
/// replaces a running tween of the same kind and name on the object, whose Done is not called. Only unnamed Vary tweens
/// don't replace each other. When the object is deactivated or destroyed, its tweens end without Done.
class Tweens : public Component {
public:
    static void Move(SceneObject& object, glm::vec3 to, Tween how);
    static void MoveAlong(SceneObject& object, const Path& path, Tween how);
    static void Turn(SceneObject& object, glm::quat to, Tween how);  // takes the shorter way
    static void Resize(SceneObject& object, glm::vec3 to, Tween how);
    /// Shakes the object by up to `amount`, less and less. Its other tweens continue.
    static void Shake(SceneObject& object, glm::vec3 amount, Tween how);
    static void Vary(SceneObject& object, float from, float to, std::function<void(float)> set, Tween how);

    /// Stops the tweens with that name, or all if it is empty. The object stays where it is, but loses the offset of
    /// Shake.
    static void Stop(SceneObject& object, std::string_view name = {});
    static bool IsRunning(const SceneObject& object, std::string_view name);

    void Disabled() override;

private:
    friend class TweenStep;

    static void Start(SceneObject& object, std::shared_ptr<RunningTween> tween);
    static void StepAll();
    void Advance();

    std::vector<std::shared_ptr<RunningTween>> running_;
    static std::vector<Tweens*> moving_;  // components with running tweens; null where one was disabled
};

/// Runs the tweens in each frame. Create it after the engine, but before animation and physics.
class TweenStep {
public:
    TweenStep() : motion_(Engine::Get().Motion.Connect(&Tweens::StepAll)) {}

private:
    Connection motion_;
};

}  // namespace kestrova
