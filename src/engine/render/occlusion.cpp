#include "engine/render/occlusion.h"

#include <glm/gtc/constants.hpp>

namespace kestrova {

using glm::vec3;

constexpr int rays = 48;
constexpr int trianglesInABox = 4;
constexpr float clearance = 0.15f;  // centimetres above the surface, so that it does not shade itself
constexpr float paint = 2;  // centimetres; flat triangles that lie so near on a surface do not shade it

Occlusion::Occlusion(const std::vector<ModelTriangle>& triangles)
    : triangles_(triangles), order_(triangles.size()) {
    for (std::size_t i = 0; i < order_.size(); ++i) order_[i] = int(i);
    boxes_.reserve(triangles.size());
    if (!triangles.empty()) Build(0, int(triangles.size()));
}

vec3 Occlusion::CentreOf(int triangle) const {
    const auto& [a, b, c] = triangles_[std::size_t(triangle)].Corners;
    return (a.Place + b.Place + c.Place) / 3.f;
}

int Occlusion::Build(int first, int last) {
    const auto self = boxes_.size();
    Box box{.First = first, .Count = last - first};
    Bounds centres;
    for (int i = first; i < last; ++i) {
        const int triangle = order_[std::size_t(i)];
        for (const auto& corner : triangles_[std::size_t(triangle)].Corners) box.Around.Add(corner.Place);
        centres.Add(CentreOf(triangle));
    }
    boxes_.push_back(box);
    if (box.Count <= trianglesInABox) return int(self);
    const vec3 extent = centres.Max - centres.Min;
    const int axis = extent.x > extent.y && extent.x > extent.z ? 0 : extent.y > extent.z ? 1 : 2;
    const int middle = (first + last) / 2;
    std::nth_element(order_.begin() + first, order_.begin() + middle, order_.begin() + last,
                     [&](int a, int b) { return CentreOf(a)[axis] < CentreOf(b)[axis]; });
    Build(first, middle);
    const int right = Build(middle, last);
    boxes_[self].Count = 0;
    boxes_[self].Right = right;
    return int(self);
}

float Occlusion::OpennessAt(vec3 place, vec3 normal, float reach, bool hasGround) const {
    const vec3 side =
        glm::normalize(glm::cross(normal, std::abs(normal.y) < 0.9f ? vec3(0, 1, 0) : vec3(1, 0, 0)));
    const vec3 other = glm::cross(normal, side);
    float open = 0;
    for (int i = 0; i < rays; ++i) {  // evenly spread by the golden angle
        const float radius = std::sqrt((float(i) + 0.5f) / rays), angle = float(i) * 2.399963f;
        const vec3 way = side * (radius * std::cos(angle)) + other * (radius * std::sin(angle)) +
                         normal * std::sqrt(1 - radius * radius);
        float distance = Cast(place + normal * clearance, way, reach);
        if (hasGround && way.y < 0 && place.y >= 0) distance = std::min(distance, -place.y / way.y);
        const float share = std::max(distance, 0.f) / reach;
        open += std::min(1.f, share * share);
    }
    return open / rays;
}

float Occlusion::Cast(vec3 from, vec3 way, float far) const {
    const vec3 inverse = 1.f / way;
    std::array<int, 64> waiting{0};
    for (std::size_t count = 1; count > 0;) {
        const int index = waiting[--count];
        const Box& box = boxes_[std::size_t(index)];
        const vec3 a = (box.Around.Min - from) * inverse, b = (box.Around.Max - from) * inverse;
        const vec3 enter = glm::min(a, b), leave = glm::max(a, b);
        if (!(std::max({enter.x, enter.y, enter.z, 0.f}) <= std::min({leave.x, leave.y, leave.z, far})))
            continue;
        for (int i = box.First; i < box.First + box.Count; ++i)
            far = IntersectTriangle(order_[std::size_t(i)], from, way, far);
        if (box.Count > 0) continue;
        waiting[count++] = index + 1;
        waiting[count++] = box.Right;
    }
    return far;
}

/// The distance at which the ray hits the triangle, or `far` if it doesn't hit it before.
float Occlusion::IntersectTriangle(int triangle, vec3 from, vec3 way, float far) const {
    const auto& [a, b, c] = triangles_[std::size_t(triangle)].Corners;
    const vec3 ab = b.Place - a.Place, ac = c.Place - a.Place, across = glm::cross(way, ac);
    const float volume = glm::dot(ab, across);
    if (std::abs(volume) < 1e-9f) return far;
    const vec3 toCorner = from - a.Place;
    const float u = glm::dot(toCorner, across) / volume;
    const vec3 other = glm::cross(toCorner, ab);
    const float v = glm::dot(way, other) / volume;
    if (u < 0 || v < 0 || u + v > 1) return far;
    const float distance = glm::dot(ac, other) / volume;
    if (distance < paint && triangles_[std::size_t(triangle)].IsFlat) return far;
    return distance > 1e-3f ? std::min(far, distance) : far;
}

}  // namespace kestrova
