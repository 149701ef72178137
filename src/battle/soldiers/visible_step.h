#pragma once

#include "engine/engine.h"

namespace kestrova::battle {

class AnimatedSoldier;

/// Shows a very short run as a step. The soldier is at his new place after a tenth of a second, because the fight goes
/// on. His body follows at a walking pace, one foot after the other.
class VisibleStep {
public:
    static constexpr float Longest = 0.5f;  // longer runs look like runs

    explicit VisibleStep(const AnimatedSoldier& soldier) : soldier_(soldier) {}

    void Begin(glm::vec3 to);
    void Interrupt();  // the body and the feet catch up with the soldier
    void End();
    bool IsShown() const { return seconds_ > 0; }
    /// Places the body and the feet. Call it in each frame after the animation.
    void Show();

private:
    /// Places of the body for which the foot stands right, relative to the body's last place; after an interruption
    /// relative to its present place.
    struct Foot {
        std::string Side;
        glm::vec3 From{0}, To{0}, Now{0};
    };
    void PlanPaces();
    void MovePaces(float share);
    void Move(const Foot& foot, glm::vec3 by) const;
    glm::vec3 BodyAt(float share) const;  // relative to its last place

    const AnimatedSoldier& soldier_;
    std::array<Foot, 2> feet_{Foot{"L"}, Foot{"R"}};  // in the order in which they move
    int paces_ = 0, pace_ = 0;
    std::optional<glm::vec3> to_;  // none after an interruption
    glm::vec3 from_{0};            // the body's first place, relative to its last
    glm::quat facing_{1, 0, 0, 0};
    float seconds_ = 0, passed_ = 0;
};

}  // namespace kestrova::battle
