#pragma once

#include "engine/core.h"
#include "engine/render/renderers.h"
#include "engine/templates/fields.h"
#include "foundation/random.h"

namespace kestrova::scene {

/// A distant thunderstorm: shows lightning with thunder at random intervals.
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

/// Christmas lights: one colour after the other lights up while the previous one fades.
class ChristmasLightsController : public Component {
    COMPONENT(ChristmasLightsController, Component)
    FIELD(std::vector<std::shared_ptr<Material>>, Lights)
    FIELD(float, MinValue, 0)
    FIELD(float, MaxValue, 1)
    FIELD(float, Time, 1)  // seconds of one fade

    void Created() override;
    void Enabled() override;

private:
    Routine CycleLights();
    void Fade(std::size_t light, float from, float to);
};

/// Moves the waves of the water on this object, and of all other objects with the same material.
class WaveScroller : public Component {
    COMPONENT(WaveScroller, Component)
    FIELD(glm::vec4, WaveScale, 1, 1, 1, 1)
    FIELD(glm::vec4, WaveSpeed, 1, 0, 1, 0)

    void Frame() override;
};

/// A famous building in the background of a battle. A camera that looks down would see only its lowest part behind the
/// houses, so it gets a smaller copy that stands nearer (`FromAbove`).
class Landmark : public Component {
    COMPONENT(Landmark, Component)
    FIELD(Handle<SceneObject>, FromAbove)
    FIELD(Handle<SceneObject>, FromGround)

    void Frame() override;
};

}  // namespace kestrova::scene
