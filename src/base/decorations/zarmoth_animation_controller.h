#pragma once

#include "engine/core.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"

namespace kestrova::base {

/// Something sleeps among the recruits. Now and then a bush sneaks up to it, sits down as if nothing were, goes on, and
/// bumps into it.
class ZarmothAnimationController : public Component {
    COMPONENT(ZarmothAnimationController, Component)
    FIELD(float, MinDelay, 1.5f)  // seconds after the player has come
    FIELD(float, MaxDelay, 7)
    FIELD(float, VextonSpeed, 0.42f)
    FIELD(float, AppearanceChance, 0.75f)  // that he stays away this time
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
