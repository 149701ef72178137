#include "battle/soldiers/laser_scope.h"

#include "engine/render/lines.h"
#include "engine/templates/register_component.h"

namespace kestrova::battle {

REGISTER_COMPONENT(LaserScope)

void LaserScope::Frame() {
    constexpr float repeatsPerUnit = 0.1f;
    LineRenderer& beam = *Object().Get<LineRenderer>();
    if (beam.Points.size() < 2) return;  // the beam has no points before its first frame
    const double now = GameClock().Now;
    const float repeats = repeatsPerUnit * glm::distance(beam.Points.front(), beam.Points.back());
    Material& light = beam.OwnMaterial();
    const float shift = light.TextureTransform("_MainTex").z + GameClock().Delta * pace_ * ScrollSpeed;
    light.SetTextureTransform("_MainTex", {repeats, 1, shift, 0});
    light.SetTextureTransform(
        "_NoiseTex", {repeats * NoiseSize, NoiseSize, -float(std::fmod(now * pace_ * ScrollSpeed, 1)), 0});
    const float pulse = 1 - std::abs(float(std::fmod(now * PulseSpeed, 2)) - 1);
    beam.Width = glm::vec2(std::max(MinWidth, pulse) * MaxWidth);
}

/// Changes speed and width at random as long as the beam exists.
Routine LaserScope::Wobble() {
    while (true) {
        pace_ = 0.9f * pace_ + 0.1f * Random.Range(0.5f, 1.5f);
        co_await NextFrame();
        MinWidth = 0.8f * MinWidth + 0.2f * Random.Range(0.1f, 1.f);
        co_await Seconds(2 * Random.Range(0.0, 1.0));
    }
}

}  // namespace kestrova::battle
