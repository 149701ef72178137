#pragma once

#include "engine/animation/clip_player.h"
#include "engine/core.h"
#include "engine/render/surroundings.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// A landscape that goes on: each wave is fought a bit further to the right, and the camera follows the soldiers there.
/// The server says what each part of it looks like.
class MultiwaveEnvironment : public Component {
    COMPONENT(MultiwaveEnvironment, Component)
    FIELD(Template, Segment)  // at both ends of the battle; the others are called like it, but for the number
    FIELD(float, SegmentWidth, 9)
    FIELD(int, FirstSegment, -1)              // one stands behind the soldiers; with 0 their own is the first
    FIELD(float, MoveCameraTimeFactor, 0.8f)  // of the time that the soldiers run
    /// Once in a battle something special stands there.
    FIELD(float, InteractiveEnvironmentAppearanceChance, 0.25f)
    FIELD(Handle<SceneObject>, Eye)
    FIELD(Handle<Surroundings>, Light)  // its shadows move along
    kestrova::Random Random;

    void Created() override;
    void FirstFrame() override;

private:
    void AddSegment();
    Template NextSegment() const;
    Handle<SceneObject> TakeOldest();
    Routine Collapse(Handle<ClipPlayer> deck, float runSeconds);
    void GoOn();
    void MoveCamera(float runSeconds);

    std::vector<Handle<SceneObject>> segments_;  // the oldest first
    std::vector<int> numbers_;                   // of the waves that are still to come
    int next_ = 0;                               // that of the first wave is 0
    bool hasShownSpecial_ = false;
    glm::vec3 eye_{0}, shadow_{0};  // where they belong at the first wave
    float way_ = 0;
};

}  // namespace kestrova::battle
