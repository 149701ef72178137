#include "engine/render/model_text.h"
#include "engine/render/occlusion.h"
#include "foundation/errors.h"

#include <glm/gtc/packing.hpp>

#include <cstring>

namespace kestrova {

namespace {

using glm::vec3;

constexpr float lowDetail = 0.6f;
constexpr std::size_t mostVertices = 65'536;

std::uint32_t PackShare(float share) { return std::uint32_t(std::lround(glm::clamp(share, 0.f, 1.f) * 255)); }

std::uint32_t PackNormal(vec3 normal, bool isGlowing) {
    const auto pack = [](float part) {
        return std::uint32_t(int(std::lround(glm::clamp(part, -1.f, 1.f) * 511))) & 0x3FF;
    };
    return pack(normal.x) | pack(normal.y) << 10 | pack(normal.z) << 20 | (isGlowing ? 1u : 0u) << 30;
}

/// The bytes of a value, as a key for maps.
std::string BytesOf(const void* value, std::size_t size) { return {static_cast<const char*>(value), size}; }

class Baker {
public:
    Baker(const std::string& name, std::vector<ModelTriangle> triangles, std::shared_ptr<Mesh> mesh)
        : name_(name), triangles_(std::move(triangles)), mesh_(std::move(mesh)), occlusion_(triangles_) {
        for (std::size_t i = 0; i < triangles_.size(); ++i)
            for (const auto& corner : triangles_[i].Corners) meeting_[CellOf(corner.Place)].push_back(i);
    }

    std::shared_ptr<Mesh> Bake() {
        int slots = 1;
        for (const ModelTriangle& triangle : triangles_) slots = std::max(slots, triangle.Slot + 1);
        for (int slot = 0; slot < slots; ++slot) {
            const auto first = std::uint32_t(mesh_->Indices.size());
            for (const ModelTriangle& triangle : triangles_)
                if (triangle.Slot == slot)
                    for (const auto& corner : triangle.Corners) Add(VertexOf(triangle, corner));
            mesh_->Slots.push_back({first, std::uint32_t(mesh_->Indices.size()) - first});
        }
        for (Mesh::Bone& bone : mesh_->Bones) bone.Position *= UnitsPerCentimetre;
        for (Mesh::Point& point : mesh_->Points) point.Position *= UnitsPerCentimetre;
        return mesh_;
    }

private:
    using Cell = std::array<int, 3>;

    static Cell CellOf(vec3 place) {  // cells of 1/50 centimetre; points in the same cell count as one
        const glm::ivec3 cell{glm::round(place * 50.f)};
        return {cell.x, cell.y, cell.z};
    }

    /// The mean normal of all faces that meet here without a sharp edge, weighted by their areas.
    vec3 NormalAt(const ModelTriangle& triangle, vec3 place) const {
        const float sharp = std::cos(glm::radians(triangle.Smooth)) - 1e-3f;
        vec3 sum{0};
        for (const std::size_t i : meeting_.at(CellOf(place)))
            if (const ModelTriangle& other = triangles_[i]; glm::dot(other.Normal, triangle.Normal) >= sharp)
                sum += other.Normal * other.Area;
        return glm::length(sum) > 0 ? glm::normalize(sum) : triangle.Normal;
    }

    float OpennessAt(const Mesh::Vertex& vertex, vec3 place, vec3 normal) {
        const bool isFigure = !mesh_->Bones.empty();  // a figure moves, so only its folds are shaded
        const auto [known, isNew] = openness_.try_emplace(BytesOf(&vertex, offsetof(Mesh::Vertex, Color)));
        if (isNew) known->second = occlusion_.OpennessAt(place, normal, isFigure ? 22 : 90, !isFigure);
        return known->second;
    }

    Mesh::Vertex VertexOf(const ModelTriangle& triangle, const ModelTriangle::Corner& corner) {
        const vec3 normal = NormalAt(triangle, corner.Place);
        Mesh::Vertex vertex{};
        vertex.Position = corner.Place * UnitsPerCentimetre;
        vertex.Normal = PackNormal(normal, triangle.IsGlowing);
        const bool isShaded = !triangle.IsGlowing && !triangle.IsFlat;
        const float openness = isShaded ? OpennessAt(vertex, corner.Place, normal) : 1;
        vertex.Color = PackShare(corner.Color.r) | PackShare(corner.Color.g) << 8 |
                       PackShare(corner.Color.b) << 16 | PackShare(openness) << 24;
        for (int i = 0; i < 2; ++i) vertex.Uv[i] = vertex.Uv2[i] = glm::packHalf1x16(corner.Uv[i]);
        vertex.Bones[0] = std::uint8_t(corner.Skin.First);
        vertex.Bones[1] = std::uint8_t(corner.Skin.Second);
        vertex.Weights[1] = std::uint8_t(PackShare(corner.Skin.Share));
        vertex.Weights[0] = std::uint8_t(255 - vertex.Weights[1]);
        return vertex;
    }

    void Add(const Mesh::Vertex& vertex) {
        const auto [known, isNew] =
            vertices_.try_emplace(BytesOf(&vertex, sizeof vertex), std::uint16_t(mesh_->Vertices.size()));
        if (isNew) {
            if (mesh_->Vertices.size() == mostVertices)
                throw ArgumentError(name_ + ".model: more than 65,536 vertices");
            mesh_->Vertices.push_back(vertex);
            mesh_->Box.Add(vertex.Position);
        }
        mesh_->Indices.push_back(known->second);
    }

    std::string name_;
    std::vector<ModelTriangle> triangles_;
    std::shared_ptr<Mesh> mesh_;
    Occlusion occlusion_;
    std::map<Cell, std::vector<std::size_t>> meeting_;  // the triangles around each point
    std::unordered_map<std::string, std::uint16_t> vertices_;
    std::unordered_map<std::string, float> openness_;
};

/// Bakes a model with full and with low detail. `read` returns its triangles in the given detail.
template <class Read>
std::shared_ptr<Mesh> BakeBoth(const std::string& name, Read read) {
    const auto bake = [&](float detail) {
        const auto mesh = std::make_shared<Mesh>();
        return Baker(name, read(*mesh, detail), mesh).Bake();
    };
    const std::shared_ptr<Mesh> mesh = bake(1);
    mesh->Low = bake(lowDetail);
    return mesh;
}

}  // namespace

std::shared_ptr<Mesh> BakeModel(const std::string& name) {
    return BakeBoth(name, [&](Mesh& mesh, float detail) { return ReadModel(name, mesh, detail); });
}

std::shared_ptr<Mesh> BakeModelText(const std::string& text) {
    return BakeBoth("a text", [&](Mesh& mesh, float detail) { return ReadModelText(text, mesh, detail); });
}

}  // namespace kestrova
