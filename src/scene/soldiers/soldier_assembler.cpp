#include "scene/soldiers/soldier_assembler.h"

#include "engine/animation/animator.h"
#include "engine/render/renderers.h"
#include "engine/templates/templates.h"
#include "engine/utilities.h"
#include "foundation/assets.h"

namespace kestrova::scene::SoldierAssembler {

namespace {

constexpr int facesPerRow = 4, faceCount = 8;
constexpr glm::vec2 faceStep{0.25f, -0.5f};
constexpr std::array hats{"Helmet",       "Hats/Cap",     "Hats/Beret",   "Hats/Boonie",
                          "Hats/Bandana", "Hats/Headset", "Hats/Ushanka", "Hats/Goggles"};
constexpr float easeSeconds = 1;  // until a new soldier stands as he shall

std::string FacesOf(const model::AbstractSoldierData& soldier) {
    const char* const sex = IsPlayerSoldierGirl(soldier.Class) ? "Girl" : "";
    return "Soldiers/Faces" + EnumName(soldier.Genome.FaceIdentity.Race) + sex;
}

}  // namespace

void BuildAvatar(SceneObject& body, const model::AbstractSoldierData& soldier) {
    const auto cloth = Assets::Load<Material>("Soldiers/Cloth" + EnumName(soldier.Grade));
    const Handle<SkinnedMeshRenderer> skin = body.Get<SkinnedMeshRenderer>();
    skin->Materials = {cloth, Assets::Load<Material>(FacesOf(soldier))};
    const int face = std::abs(soldier.Genome.FaceIdentity.FaceId) % faceCount;
    skin->TextureShift = faceStep * glm::vec2(face % facesPerRow, face / facesPerRow);
    for (const Handle<MeshRenderer>& each : body.GetAllBelow<MeshRenderer>(Inactive::Included)) {
        if (each->Object().Name != "Helmet") continue;
        each->Shape = Assets::Load<Mesh>(std::string("Soldiers/") +
                                         hats[std::size_t(std::abs(soldier.Genome.HatId)) % hats.size()]);
        each->Materials = {cloth};
    }
}

Handle<SceneObject> CreateAnimatedSoldier(const model::AbstractSoldierData& soldier, SceneObject& pivot,
                                          const Appearance& appearance) {
    const Handle<SceneObject> body = appearance.Figure.Create(pivot);
    body->Name = ToText(soldier.FullName) + " #" + std::to_string(soldier.Id);
    BuildAvatar(*body, soldier);
    SetLayerRecursively(*body, int(appearance.Layer));
    const Handle<Animator> animator = body->Get<Animator>();
    animator->SetTrigger("ready");
    animator->Advance(easeSeconds);
    return body;
}

}  // namespace kestrova::scene::SoldierAssembler
