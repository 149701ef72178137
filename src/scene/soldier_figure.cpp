#include "scene/soldier_figure.h"

#include "engine/templates/register_component.h"

namespace kestrova::scene {

REGISTER_COMPONENT(SoldierFigure)

constexpr float stanceSeconds = 0.5f;  // seconds to skip, so that the figure is in its stance at once
constexpr int facesPerRow = 4;
constexpr glm::vec2 faceStep{0.25f, -0.5f};

void SoldierFigure::Created() {
    if (Cloth)
        for (const Handle<MeshRenderer>& each : Object().GetAllBelow<MeshRenderer>())
            if (each->Object().Name != "Weapon") each->Materials.at(0) = Cloth;
    Object().Get<SkinnedMeshRenderer>()->TextureShift =
        faceStep * glm::vec2(Face % facesPerRow, Face / facesPerRow);
}

void SoldierFigure::FirstFrame() {
    const Handle<Animator> body = Object().Get<Animator>();
    body->SetTrigger(std::string_view(Stance));
    body->Advance(stanceSeconds);
    body->Advance(Moment);
}

}  // namespace kestrova::scene
