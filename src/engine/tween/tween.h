#pragma once

#include "engine/engine.h"
#include "engine/tween/ease.h"
#include "engine/tween/path.h"

namespace kestrova {

/// How a tween runs. Give Time, or Speed in units (degrees for turns) a second.
struct Tween {
    std::string Name{};
    float Time = 0;
    float Speed = 0;
    float Delay = 0;
    Ease Ease = Ease::InOutSine;
    bool IsLocal = false;             // places and turns are relative to the parent
    bool FacesPath = false;           // looks where it goes
    bool IsRealTime = false;          // whatever the game's pace
    std::function<void()> Started{};  // after the delay
    std::function<void()> Step{};     // after each step, the last one included
    std::function<void()> Done{};     // at the exact end; not when it was stopped
};

class RunningTween;

/// Motion over time. No tween ends inside the call that starts it. A new one takes the place of a running one of the same
/// name and kind on the object, without its Done; only unnamed Vary tweens live side by side. Like routines, tweens end
/// silently when their object is deactivated or destroyed.
class Tweens : public Component {
public:
    static void Move(SceneObject& object, glm::vec3 to, Tween how);
    static void MoveAlong(SceneObject& object, const Path& path, Tween how);
    static void Turn(SceneObject& object, glm::quat to, Tween how);  // the short way
    static void Resize(SceneObject& object, glm::vec3 to, Tween how);
    /// Trembles by up to `amount`, ever less. Other motion of the object goes on.
    static void Shake(SceneObject& object, glm::vec3 amount, Tween how);
    static void Vary(SceneObject& object, float from, float to, std::function<void(float)> set, Tween how);

    /// Ends those of that name, or all of them. Things stay where they are; only a shaken one goes back.
    static void Stop(SceneObject& object, std::string_view name = {});
    static bool IsRunning(const SceneObject& object, std::string_view name);

    void Disabled() override;

private:
    friend class TweenStep;

    static void Start(SceneObject& object, std::shared_ptr<RunningTween> tween);
    static void StepAll();
    void Advance();

    std::vector<std::shared_ptr<RunningTween>> running_;
    static std::vector<Tweens*> moving_;  // those with running tweens; none where one has left
};

/// Connects tweens to the frame: make one after the engine, before animation and physics.
class TweenStep {
public:
    TweenStep() : motion_(Engine::Get().Motion.Connect(&Tweens::StepAll)) {}

private:
    Connection motion_;
};

}  // namespace kestrova
