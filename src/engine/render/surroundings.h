#pragma once

#include "engine/core.h"

namespace kestrova {

/// A lamp. Only the four lamps nearest to the point that a camera looks at give light.
class Light : public Component {
    COMPONENT(Light, Component)
    FIELD(Color, Color, 1.f, 1.f, 1.f, 1.f)
    FIELD(float, Reach, 3)
    FIELD(float, Intensity, 1)

    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }
    /// The lamps nearest to `focus`, at most `count`.
    static std::vector<const Light*> Nearest(glm::vec3 focus, std::size_t count);

private:
    static std::vector<Light*> all_;
};

/// Sun, sky, fog and exposure of a scene. The default values are a clear morning. Colours are brightnesses of light and
/// may exceed 1.
class Surroundings : public Component {
    COMPONENT(Surroundings, Component)
    FIELD(glm::vec3, SunDirection, 0.8f, 0.72f, -0.42f)  // towards the sun
    FIELD(glm::vec3, SunColor, 2.75f, 2.25f, 1.65f)
    FIELD(glm::vec3, SkyLight, 0.5f, 0.64f, 0.88f)      // ambient light from above
    FIELD(glm::vec3, GroundLight, 0.44f, 0.36f, 0.28f)  // ambient light from below
    FIELD(float, RimStrength, 1)                        // of the bright edges that SkyLight gives to figures
    FIELD(glm::vec3, SkyTop, 0.06f, 0.42f, 1.15f)
    FIELD(glm::vec3, SkyHorizon, 0.98f, 1.06f, 1.02f)
    FIELD(glm::vec3, FogColor, 0.7f, 0.86f, 0.98f)
    FIELD(float, FogStart, 5)
    FIELD(float, FogEnd, 62)
    FIELD(float, FogStrength, 0.92f)
    FIELD(float, Exposure, 0.56f)
    FIELD(glm::vec3, ShadowCentre, 0, 0, 0)
    /// Shadows are only drawn up to this distance from ShadowCentre, in units. With a smaller distance they are
    /// sharper.
    FIELD(float, ShadowReach, 4)
    FIELD(float, ShadowStrength, 1)

    /// The scene's surroundings, or the default values if it has none.
    static const Surroundings& Current();
    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }

private:
    static std::vector<Surroundings*> all_;  // the running ones; Current returns the last
};

}  // namespace kestrova
