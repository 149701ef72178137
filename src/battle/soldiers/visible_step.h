#pragma once

#include "engine/engine.h"

namespace kestrova::battle {

class AnimatedSoldier;

/// Lets a soldier move one foot after the other when he turns on the spot or runs a very short way. After such a run,
/// he is at his new place after a tenth of a second, because the fight goes on. His body follows at a walking pace.
class VisibleStep {
public:
    static constexpr float Longest = 0.5f;  // longer runs look like runs

    explicit VisibleStep(const AnimatedSoldier& soldier) : soldier_(soldier) {}

    /// `to`: where the soldier will stand. The step lasts at least so many seconds.
    void Begin(const Transform& to, float seconds = 0);
    void Interrupt();  // the body and the feet catch up with the soldier
    void End();
    bool IsShown() const { return seconds_ > 0; }
    /// Places the body and the feet. Call it in each frame after the animation.
    void Show();

private:
    struct Foot {
        std::string Side;
        /// Where the foot is at the beginning and the end of its pace, and now: the pose of the body with which the
        /// animation would put it there. After an interruption, From is relative to the body.
        Transform From, To, Now;
        Handle<SceneObject> Thigh, Calf, Ankle;
    };
    void FindBones();
    void PlanPaces();
    void CatchUp(float share);
    void MoveBody(float share);
    void MoveFeet(float share);
    void Place(const Foot& foot, glm::vec3 down) const;
    Transform BodyAt(float share) const;

    const AnimatedSoldier& soldier_;
    std::array<Foot, 2> feet_{Foot{"L"}, Foot{"R"}};  // in the order in which they move
    Handle<SceneObject> hips_;
    int paces_ = 0, pace_ = 0;      // the number of paces, and the index of the present one
    Transform from_;                // the body's first pose; after an interruption, relative to the soldier
    Transform to_;                  // the soldier's last pose
    glm::quat facing_{1, 0, 0, 0};  // follows the soldier's rotation gradually
    float seconds_ = 0, passed_ = 0;
    float height_ = 0;  // how high the foot is lifted in the present pace
    bool isInterrupted_ = false;
};

}  // namespace kestrova::battle
