#include "engine/ui/world_mark.h"

#include "engine/render/camera.h"
#include "engine/templates/register_component.h"
#include "engine/ui/ui.h"

namespace kestrova {

REGISTER_COMPONENT(WorldMark)

void WorldMark::LateFrame() {
    const Handle<Camera> camera = Camera::Main();
    const Handle<Rect> rect = RectOf(Object());
    if (!camera || !rect) return;
    const glm::vec3 onScreen = camera->WorldToScreen(Place);
    rect->Alpha = onScreen.z > 0 ? 1.f : 0.f;
    const glm::vec2 place = Ui::Get().ToUnits(onScreen);
    Object().SetPosition({place.x, std::min(place.y, Ceiling), Object().World().Position.z});
}

}  // namespace kestrova
