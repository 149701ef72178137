#pragma once

#include <glm/glm.hpp>

#include <array>
#include <optional>
#include <vector>

namespace kestrova {

/// The two bones that move a point. Share is the weight of the second one, from 0 to 1.
struct ModelSkin {
    int First = 0;
    int Second = 0;
    float Share = 0;
};

struct ModelPoint {
    glm::vec3 Place;
    ModelSkin Skin;
    std::optional<glm::vec3> Color = {};  // empty: the colour of the shape at this height
};

/// The triangles of a shape, in centimetres from the shape's own origin. Their corners are ordered so that the cross
/// product of two successive edges points outwards.
using ModelShape = std::vector<std::array<ModelPoint, 3>>;

/// A cross-section of a loft.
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
/// A tube through the points of `path`, which must have at least two.
ModelShape MakeTube(const std::vector<glm::vec3>& path, float radius, int sides, const ModelSkin& skin);
/// Gives an outline in the plane of x and y a thickness. Throws ArgumentError if the outline crosses itself.
ModelShape MakeExtrusion(std::vector<glm::vec2> outline, float depth, float bevel, const ModelSkin& skin);

// Profiles of round shapes: each point is a radius and a height.
std::vector<glm::vec2> CylinderProfile(float radius, float height, float top, float bevel);
std::vector<glm::vec2> BallProfile(float radius, int sides);
/// `steps`: number of segments in the curve of each round end.
std::vector<glm::vec2> CapsuleProfile(float radius, float height, int steps = 3);

}  // namespace kestrova
