#pragma once

#include <glm/glm.hpp>

#include <array>
#include <optional>
#include <vector>

namespace kestrova {

/// The bones that move a point, and the share of the second one.
struct ModelSkin {
    int First = 0;
    int Second = 0;
    float Share = 0;
};

struct ModelPoint {
    glm::vec3 Place;
    ModelSkin Skin;
    std::optional<glm::vec3> Color = {};  // none: the shape's, by height
};

/// The triangles of one shape in its own space, in centimetres. Seen from outside their corners run so that the cross
/// product of their edges points outwards. Every shape stands on its origin and grows up.
using ModelShape = std::vector<std::array<ModelPoint, 3>>;

/// A cross-section of a body.
struct ModelRing {
    glm::vec3 Centre{0};
    glm::vec2 Radius{0};
    float Square = 0;  // 0 is an ellipse, 1 nearly a box
    ModelSkin Skin;
    std::optional<glm::vec3> Color = {};
    glm::mat3 Tilt{1};
};

ModelShape MakeBox(glm::vec3 size, float bevel, glm::vec2 taper, const ModelSkin& skin);
ModelShape MakeLoft(const std::vector<ModelRing>& rings, int sides, bool isOpen);
/// A tube through the points. At least two.
ModelShape MakeTube(const std::vector<glm::vec3>& path, float radius, int sides, const ModelSkin& skin);
/// An outline with a thickness, in the plane of x and y. One that crosses itself is an ArgumentError.
ModelShape MakeExtrusion(std::vector<glm::vec2> outline, float depth, float bevel, const ModelSkin& skin);

// Profiles of radius and height for lofts.
std::vector<glm::vec2> CylinderProfile(float radius, float height, float top, float bevel);
std::vector<glm::vec2> BallProfile(float radius, int sides);
std::vector<glm::vec2> CapsuleProfile(float radius, float height, int steps = 3);  // of each end

}  // namespace kestrova
