#include "engine/render/surroundings.h"

#include "engine/templates/register_component.h"

namespace kestrova {

REGISTER_COMPONENT(Light)
REGISTER_COMPONENT(Surroundings)

std::vector<Light*> Light::all_;
std::vector<Surroundings*> Surroundings::all_;

/// A reach counts as nearness, so that a campfire doesn't go out for a moment when several soldiers shoot.
std::vector<const Light*> Light::Nearest(glm::vec3 focus, std::size_t count) {
    std::vector<const Light*> lights;
    // A flash stays enabled, with Intensity 0, until its smoke has gone.
    std::ranges::copy_if(all_, std::back_inserter(lights),
                         [](const Light* light) { return light->Intensity > 0; });
    std::ranges::stable_sort(lights, {}, [focus](const Light* light) {
        return glm::distance(light->Object().World().Position, focus) - light->Reach;
    });
    lights.resize(std::min(lights.size(), count));
    return lights;
}

const Surroundings& Surroundings::Current() {
    static const auto& standard = *new Surroundings;
    return all_.empty() ? standard : *all_.back();
}

}  // namespace kestrova
