#pragma once

#include "engine/animation/clip_player.h"
#include "engine/core.h"
#include "engine/render/surroundings.h"
#include "engine/templates/templates.h"
#include "foundation/random.h"

namespace kestrova::battle {

/// The landscape of a battle with several waves. Each wave takes place one segment further to the right, and the camera
/// follows the soldiers there. The server chooses the landscape and the light of each segment by a number, see
/// landscapes.h. The first wave's light stays for the whole battle.
class MultiwaveEnvironment : public Component {
    COMPONENT(MultiwaveEnvironment, Component)
    /// The segment before the first and after the last wave. The names of the other templates differ only in the
    /// number.
    FIELD(Template, Segment)
    FIELD(float, SegmentWidth, 9)
    /// Index of the first segment; -1: one more segment behind the soldiers.
    FIELD(int, FirstSegment, -1)
    FIELD(float, MoveCameraTimeFactor, 0.8f)  // share of the time that the soldiers run
    /// Chance that a new segment shows one of its special objects; at most one in a battle.
    FIELD(float, InteractiveEnvironmentAppearanceChance, 0.25f)
    FIELD(Handle<SceneObject>, Eye)
    FIELD(Handle<Surroundings>, Light)    // daylight; its shadow centre moves with the camera
    FIELD(std::vector<Template>, Lights)  // replace the daylight; rain, sand and stars move with the camera
    kestrova::Random Random;

    void Created() override;
    void FirstFrame() override;

private:
    void CreateSegment();
    void ChooseLight();
    Template NextSegment() const;
    Handle<SceneObject> TakeOldest();
    Routine Collapse(Handle<ClipPlayer> deck, float runSeconds);
    void AddNextWave();
    void MoveCameraToNextWave(float runSeconds);

    std::vector<Handle<SceneObject>> segments_;  // ordered from the oldest
    /// Numbers in the segments' template names, from the wave at which the scene was loaded
    std::vector<int> numbers_;
    int next_ = 0;  // index of the next segment; 0 is the segment of the wave at which the scene was loaded
    bool hasShownSpecial_ = false;
    glm::vec3 eye_{0}, shadow_{0};  // positions of the camera and the shadow centre when the scene was loaded
    float way_ = 0;
};

}  // namespace kestrova::battle
