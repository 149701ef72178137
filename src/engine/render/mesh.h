#pragma once

#include "engine/bounds.h"
#include "engine/render/card_resource.h"

#include <glm/gtc/quaternion.hpp>

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

constexpr float UnitsPerCentimetre = 1 / 190.f;

/// Geometry, from assets/models/<name>.model. Animation, rays and tests use its bones, points and bounds as well.
struct Mesh : CardResource {
    struct Vertex {
        glm::vec3 Position;
        /// Signed, 10 bits each for x, y and z; the top two bits are 1 if the surface glows.
        std::uint32_t Normal;
        std::uint32_t Color;                // red, green, blue and ambient occlusion, where 255 is unshaded
        std::uint16_t Uv[2], Uv2[2];        // half floats
        std::uint8_t Bones[4], Weights[4];  // for two bones, in [0] and [1]; for Bones[3], see PartOfJoined
    };
    static_assert(sizeof(Vertex) == 36, "The card reads it in this form.");
    /// In a joined shape, Bones[PartOfJoined] is the number of the object to which the vertex belongs.
    static constexpr int PartOfJoined = 3;
    struct Slot {  // the triangles of one material
        std::uint32_t First = 0;
        std::uint32_t Count = 0;
    };
    struct Bone {
        std::string Name;
        int Parent;          // index in Bones; -1: none
        glm::vec3 Position;  // relative to the model, in the rest pose, in which no bone is rotated
    };
    struct Point {  // a named place on the model, e.g. a grip or a muzzle
        std::string Name;
        int Bone;
        glm::vec3 Position;
        glm::quat Rotation;
    };

    std::string Name;
    std::vector<Vertex> Vertices;
    std::vector<std::uint16_t> Indices;
    std::vector<Slot> Slots;
    std::vector<Bone> Bones;
    std::vector<Point> Points;
    Bounds Box;
    std::shared_ptr<const Mesh> Low;  // the model with fewer triangles, for shadows and large distances

    /// Call Assets::Load instead, which caches meshes. A mistake in the model's text is logged with file, line and
    /// word, and gives a red box.
    static std::shared_ptr<Mesh> Load(const std::string& name);
    int FindBone(std::string_view name) const;  // index in Bones; -1: none

    // Files of baked meshes. Read returns null if the file is damaged or has another format.
    void Save(const std::filesystem::path& file) const;
    static std::shared_ptr<Mesh> Read(const std::filesystem::path& file);
};

}  // namespace kestrova
