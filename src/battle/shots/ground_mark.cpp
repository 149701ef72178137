#include "battle/shots/ground_mark.h"

#include "battle/shots/battle_pools.h"
#include "engine/render/particles.h"
#include "engine/render/surroundings.h"
#include "engine/templates/register_component.h"
#include "foundation/random.h"
#include "scene/flashes.h"

namespace kestrova::battle {

REGISTER_COMPONENT(GroundMark)
REGISTER_COMPONENT(LightBlink)
REGISTER_COMPONENT(Glare)

/// Waits for one frame, because effects from a pool may be placed after they are enabled.
void GroundMark::Enabled() {
    CallAfter(0, [this] { Leave(); });
}

void GroundMark::Leave() const {
    constexpr float height = 0.004f;
    const Handle<BattlePools> pools = BattlePools::Instance();
    if (!pools) return;
    const glm::vec3 place = Object().World().Position;
    const float turn = Random().Range(0.f, 360.f);
    pools->AddMark(Mark, {{place.x, height, place.z}, FromEuler({0, turn, 0}), {Size, 1, Size}});
}

void LightBlink::Enabled() {
    time_ = scene::Flashes::Instance()->MayBegin() ? 0 : Duration;
    Frame();
}

void LightBlink::Frame() {
    // In a fast battle, too, the light lasts `Duration` real seconds: the short lights of shots that follow each other
    // would flicker.
    time_ += std::min(GameClock().Delta, GameClock().RealDelta);
    const float share = std::min(time_ / Duration, 1.f);
    Object().Get<Light>()->Intensity = Intensity * (1 - share * share);
}

void Glare::Enabled() { Object().Get<ParticleSystem>()->SetEnabled(scene::Flashes::Instance()->MayBegin()); }

}  // namespace kestrova::battle
