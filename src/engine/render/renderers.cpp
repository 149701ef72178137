#include "engine/render/renderers.h"

#include "engine/templates/register_component.h"
#include "foundation/assets.h"

namespace kestrova {

REGISTER_COMPONENT(Renderer)
REGISTER_COMPONENT(MeshRenderer)
REGISTER_COMPONENT(SkinnedMeshRenderer)
REGISTER_COMPONENT(QuadRenderer)

std::vector<Renderer*> Renderer::all_;

constexpr float flesh = 0.25f;  // units by which a figure extends beyond its bones

glm::mat4 ToMatrix(const Transform& pose) {
    const glm::mat3 axes = glm::mat3_cast(pose.Rotation);
    return {glm::vec4(axes[0] * pose.Scale.x, 0), glm::vec4(axes[1] * pose.Scale.y, 0),
            glm::vec4(axes[2] * pose.Scale.z, 0), glm::vec4(pose.Position, 1)};
}

Material& Renderer::OwnMaterial(int slot) {
    const auto index = std::size_t(slot);
    std::shared_ptr<Material>& current = Materials.at(index);
    if (own_.size() <= index) own_.resize(index + 1);
    if (!own_[index] || current != own_[index]) current = own_[index] = std::make_shared<Material>(*current);
    return *current;
}

void Renderer::FillMaterials(std::size_t slots) {
    if (Materials.empty()) Materials.push_back(Assets::Load<Material>("Plain"));
    while (Materials.size() < slots) Materials.push_back(Materials.front());
}

void MeshRenderer::Created() {
    if (!Shape) throw InvalidOperationError("A renderer needs a shape.");
    FillMaterials(Shape->Slots.size());
}

Bounds MeshRenderer::WorldBounds() const {
    const glm::mat4 place = ToMatrix(Object().World());
    const glm::vec3 centre{place * glm::vec4(Shape->Box.Centre(), 1)}, half = Shape->Box.Half();
    glm::vec3 reach{0};
    for (int axis = 0; axis < 3; ++axis) reach += glm::abs(glm::vec3(place[axis])) * half[axis];
    return {centre - reach, centre + reach};
}

void SkinnedMeshRenderer::Created() {
    MeshRenderer::Created();
    for (const Mesh::Bone& bone : Shape->Bones) {
        const SceneObject& above = bone.Parent < 0 ? Object() : *Bones[std::size_t(bone.Parent)];
        const Handle<SceneObject> found = above.FindChild(bone.Name);
        if (!found) throw InvalidOperationError("There is no object for the bone " + bone.Name + ".");
        Bones.push_back(found);
    }
}

Bounds SkinnedMeshRenderer::WorldBounds() const {
    Bounds box;
    for (const Handle<SceneObject>& bone : Bones) box.Add(bone->World().Position);
    return {box.Min - flesh, box.Max + flesh};
}

void QuadRenderer::Add(glm::vec3 centre, glm::vec3 right, glm::vec3 up, const Color& color, glm::vec4 part) {
    const glm::uvec4 level{glm::clamp(glm::vec4(color * Tint), 0.f, 1.f) * 255.f + 0.5f};
    const std::uint32_t packed = level.r | level.g << 8 | level.b << 16 | level.a << 24;
    const float top = 1 - part.y, bottom = 1 - part.w;  // OpenGL counts texture rows from below
    Vertices.push_back({centre - right + up, packed, {part.x, top}});
    Vertices.push_back({centre + right + up, packed, {part.z, top}});
    Vertices.push_back({centre + right - up, packed, {part.z, bottom}});
    Vertices.push_back({centre - right - up, packed, {part.x, bottom}});
}

Bounds QuadRenderer::WorldBounds() const {
    Bounds box;
    for (const Vertex& vertex : Vertices) box.Add(vertex.Position);
    return box;
}

}  // namespace kestrova
