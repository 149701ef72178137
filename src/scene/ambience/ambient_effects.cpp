#include "scene/ambience/ambient_effects.h"

#include "configuration/feature_configuration.h"
#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::scene {

REGISTER_COMPONENT(LightningController)
REGISTER_COMPONENT(ChristmasLightsController)
REGISTER_COMPONENT(WaveScroller)
REGISTER_COMPONENT(Landmark)

void LightningController::FirstFrame() {
    Bolt->SetActive(false);
    StartRoutine(Thunder());
}

Routine LightningController::Thunder() {
    // The flashes last real seconds, so that they are visible in a fast battle, too. The second one lasts 2 * flash.
    constexpr double flash = 0.09, dark = 0.06;
    while (true) {
        co_await Seconds(Random.Range(MinTimeDelta, MaxTimeDelta));
        Bolt->SetActive(true);
        co_await RealSeconds(flash);
        Bolt->SetActive(false);
        co_await RealSeconds(dark);
        Bolt->SetActive(true);
        AudioController::PlayEnvironmentSfx(AudioKeys::EnvironmentSfx::LadderLightning, Object());
        co_await RealSeconds(2 * flash);
        Bolt->SetActive(false);
    }
}

static void SetAlpha(Material& light, float alpha) {
    auto color = light.Get<glm::vec4>("_TintColor");
    color.a = alpha;
    light.Set("_TintColor", color);
}

void ChristmasLightsController::Created() {
    if (!FeatureConfiguration::Instance().IsChristmasAssetsEnabled) Object().SetActive(false);
}

void ChristmasLightsController::Enabled() {
    for (const auto& each : Lights) SetAlpha(*each, MinValue);
    StartRoutine(CycleLights());
}

void ChristmasLightsController::Fade(std::size_t light, float from, float to) {
    Tweens::Vary(Object(), from, to, [material = Lights[light]](float alpha) { SetAlpha(*material, alpha); },
                 {.Time = Time, .Ease = Ease::Linear});
}

Routine ChristmasLightsController::CycleLights() {
    for (std::size_t light = 0; !Lights.empty(); light = (light + 1) % Lights.size()) {
        Fade(light, MinValue, MaxValue);
        co_await Seconds(Time);
        Fade(light, MaxValue, MinValue);
    }
}

void WaveScroller::Frame() {
    const Handle<MeshRenderer> water = Object().Get<MeshRenderer>();
    // The shader's short waves have 2.3 and 2.1 periods per period of the long ones. So the offset can restart after
    // ten long periods without a visible jump.
    const glm::dvec4 way = GameClock().Now / 200 * glm::dvec4(WaveScale * WaveSpeed);
    for (const auto& each : water->Materials) {
        each->Set("_WaveOffset", 62.831853f * glm::vec4(way - glm::round(way)));
        each->Set("_WaveScale4", WaveScale);
    }
}

void Landmark::Frame() {
    constexpr float steep = -0.2f;  // y of the camera's direction, about 12 degrees down
    const Handle<Camera> camera = Camera::Main();
    if (!camera) return;
    const bool isFromAbove = (camera->Object().World().Rotation * glm::vec3(0, 0, 1)).y < steep;
    FromAbove->SetActive(isFromAbove);
    FromGround->SetActive(!isFromAbove);
}

}  // namespace kestrova::scene
