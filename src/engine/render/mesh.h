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
        std::uint32_t Normal;  // 10, 10, 10 and 2 bits, signed; the top two say 1 for what glows by itself
        std::uint32_t Color;   // red, green, blue and how open the place lies: 255 without any shade
        std::uint16_t Uv[2], Uv2[2];        // half floats
        std::uint8_t Bones[4], Weights[4];  // two are in use, and PartOfJoined
    };
    static_assert(sizeof(Vertex) == 36, "The card reads it in this form.");
    static constexpr int PartOfJoined = 3;  // of Bones: to which of several joined objects it belongs
    struct Slot {                           // the triangles of one material
        std::uint32_t First = 0;
        std::uint32_t Count = 0;
    };
    struct Bone {
        std::string Name;
        int Parent;          // -1: none
        glm::vec3 Position;  // of the whole model, at rest; bones are unturned there
    };
    struct Point {  // a grip, a muzzle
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
    std::shared_ptr<const Mesh> Low;  // with fewer triangles, for shadows and far away

    /// For Assets. A text with a mistake is logged with file, line and word, and gives a plain box.
    static std::shared_ptr<Mesh> Load(const std::string& name);
    int FindBone(std::string_view name) const;  // -1: none

    // As the build bakes them. Read gives none for a file that is damaged or of another form.
    void Save(const std::filesystem::path& file) const;
    static std::shared_ptr<Mesh> Read(const std::filesystem::path& file);
};

}  // namespace kestrova
