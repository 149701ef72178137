#pragma once

#include "engine/core.h"
#include "engine/render/renderers.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"

namespace kestrova::scene {

/// A storm far away: now and then its bolt stands in the sky for a moment, and thunder follows.
class LightningController : public Component {
    COMPONENT(LightningController, Component)
    FIELD(Handle<SceneObject>, Bolt)
    FIELD(float, MinTimeDelta, 10)
    FIELD(float, MaxTimeDelta, 20)
    kestrova::Random Random;

    void FirstFrame() override;

private:
    Routine Thunder();
};

/// Garlands at Christmas: one colour after the other lights up while the one before it fades.
class ChristmasLightsController : public Component {
    COMPONENT(ChristmasLightsController, Component)
    FIELD(std::vector<std::shared_ptr<Material>>, Lights)
    FIELD(float, MinValue, 0)
    FIELD(float, MaxValue, 1)
    FIELD(float, Time, 1)  // of one fade

    void Created() override;
    void Enabled() override;

private:
    Routine Chase();
    void Fade(std::size_t light, float from, float to);
};

/// Lets the waves of its water run, and of all that shares its material.
class WaveScroller : public Component {
    COMPONENT(WaveScroller, Component)
    FIELD(glm::vec4, WaveScale, 1, 1, 1, 1)
    FIELD(glm::vec4, WaveSpeed, 1, 0, 1, 0)

    void Frame() override;
};

/// What a place is known by. Whoever looks down on a fight would see no more than its foot behind the houses, so for him it
/// stands nearer and smaller.
class Landmark : public Component {
    COMPONENT(Landmark, Component)
    FIELD(Handle<SceneObject>, FromAbove)
    FIELD(Handle<SceneObject>, FromGround)

    void Frame() override;
};

}  // namespace kestrova::scene
