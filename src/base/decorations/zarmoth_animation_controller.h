#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"

namespace kestrova::base {

/// A small scene between the recruits: Vexton, disguised as a bush, sneaks up to the sleeping beast Zarmoth, hides for
/// a moment, goes on and startles it.
class ZarmothAnimationController : public Component {
    COMPONENT(ZarmothAnimationController, Component)
    FIELD(float, MinDelay, 1.5f)  // seconds after the camera's arrival at the recruits
    FIELD(float, MaxDelay, 7)
    FIELD(float, VextonSpeed, 0.42f)
    FIELD(float, AppearanceChance, 0.75f)  // the chance that the scene is not played, despite the name
    FIELD(Handle<SceneObject>, Zarmoth)
    FIELD(Handle<SceneObject>, Vexton)
    FIELD(std::vector<Handle<SceneObject>>, FirstPath)
    FIELD(std::vector<Handle<SceneObject>>, SecondPath)
    kestrova::Random Random;

    void FirstFrame() override;

private:
    Routine Appear();
    Routine Walk(const std::vector<Handle<SceneObject>>& places);
    Routine Duck();

    RoutineHandle show_;
};

}  // namespace kestrova::base
