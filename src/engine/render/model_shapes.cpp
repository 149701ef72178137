#include "engine/render/model_shapes.h"

#include "foundation/errors.h"

#include <glm/gtc/constants.hpp>

namespace kestrova {

namespace {

using glm::vec2, glm::vec3;

constexpr float almost = 0.99f;  // the largest bevel leaves a small part of each face

void AddQuad(ModelShape& shape, const ModelPoint& a, const ModelPoint& b, const ModelPoint& c,
             const ModelPoint& d) {
    shape.push_back({a, b, c});
    shape.push_back({a, c, d});
}

float AngleOfStep(int step, int steps) {
    return (float(step % steps) + 0.5f) * glm::two_pi<float>() / float(steps);
}

/// The signed area: positive if the outline runs counter-clockwise.
float AreaOf(const std::vector<vec2>& outline) {
    float area = 0;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
        area += (a.x * b.y - b.x * a.y) / 2;
    }
    return area;
}

/// Divides a polygon into triangles by ear clipping.
std::vector<std::array<std::size_t, 3>> Triangulate(const std::vector<vec2>& outline) {
    const auto cross = [&](std::size_t a, std::size_t b, std::size_t c) {
        const vec2 ab = outline[b] - outline[a], ac = outline[c] - outline[a];
        return ab.x * ac.y - ab.y * ac.x;
    };
    std::vector<std::size_t> rest(outline.size());
    for (std::size_t i = 0; i < rest.size(); ++i) rest[i] = i;
    std::vector<std::array<std::size_t, 3>> triangles;
    const auto isEar = [&](std::size_t i) {
        const std::size_t a = rest[(i + rest.size() - 1) % rest.size()], b = rest[i],
                          c = rest[(i + 1) % rest.size()];
        if (cross(a, b, c) <= 1e-9f) return false;
        return std::ranges::none_of(rest, [&](std::size_t p) {
            return p != a && p != b && p != c && cross(a, b, p) >= 0 && cross(b, c, p) >= 0 &&
                   cross(c, a, p) >= 0;
        });
    };
    while (rest.size() > 3) {
        std::size_t ear = 0;
        while (ear < rest.size() && !isEar(ear)) ++ear;
        if (ear == rest.size()) throw ArgumentError("the outline crosses itself");
        triangles.push_back(
            {rest[(ear + rest.size() - 1) % rest.size()], rest[ear], rest[(ear + 1) % rest.size()]});
        rest.erase(rest.begin() + std::ptrdiff_t(ear));
    }
    triangles.push_back({rest[0], rest[1], rest[2]});
    float area = 0;
    for (const auto& [a, b, c] : triangles) area += std::abs(cross(a, b, c)) / 2;
    if (area > AreaOf(outline) * 1.001f) throw ArgumentError("the outline crosses itself");
    return triangles;
}

/// Moves a counter-clockwise outline inwards by `width`.
std::vector<vec2> Inset(const std::vector<vec2>& outline, float width) {
    std::vector<vec2> inner;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const vec2 before = outline[(i + outline.size() - 1) % outline.size()];
        const vec2 in = glm::normalize(outline[i] - before);
        const vec2 out = glm::normalize(outline[(i + 1) % outline.size()] - outline[i]);
        const vec2 leftOfIn{-in.y, in.x}, both = leftOfIn + vec2(-out.y, out.x);
        inner.push_back(outline[i] + both * (width / std::max(0.3f, glm::dot(both, leftOfIn))));
    }
    return inner;
}

/// Whether the first and the last ring are the same, as in a tyre. Such a shape has no ends to close.
bool IsTyre(const std::vector<ModelRing>& rings) {
    return rings.front().Centre == rings.back().Centre && rings.front().Radius == rings.back().Radius;
}

/// Whether the rings are listed from bottom to top along their axis. For a tyre the order on its outside counts. The
/// orientation of the triangles depends on it.
bool GrowsUp(const std::vector<ModelRing>& rings) {
    if (!IsTyre(rings))
        return glm::dot(rings.back().Centre - rings.front().Centre, rings.front().Tilt[1]) > 0;
    std::vector<vec2> outline;
    for (const ModelRing& ring : rings) outline.emplace_back(ring.Radius.x, ring.Centre.y);
    return AreaOf(outline) > 0;
}

}  // namespace

ModelShape MakeBox(vec3 size, float bevel, vec2 taper, const ModelSkin& skin) {
    const vec3 half = size * 0.5f;
    bevel = std::min({bevel, half.x * almost, half.y * almost, half.z * almost});
    // The bevel divides each corner of the box into three points, one in each of its faces. `axis` selects the face.
    const auto point = [&](int axis, vec3 sign) {
        vec3 place = sign * (half - bevel);
        place[axis] = sign[axis] * half[axis];
        if (sign.y > 0) place *= vec3(taper.x, 1, taper.y);
        return ModelPoint{place + vec3(0, half.y, 0), skin};
    };
    ModelShape shape;
    const auto signs = [](int axis, float along, float u, float v) {
        vec3 sign;
        sign[axis] = along;
        sign[(axis + 1) % 3] = u;
        sign[(axis + 2) % 3] = v;
        return sign;
    };
    for (int axis = 0; axis < 3; ++axis)
        for (const float side : {-1.f, 1.f}) {
            AddQuad(shape, point(axis, signs(axis, side, -1, -1)),
                    point(axis, signs(axis, side, side, -side)), point(axis, signs(axis, side, 1, 1)),
                    point(axis, signs(axis, side, -side, side)));
        }
    if (bevel <= 0) return shape;
    for (int axis = 0; axis < 3; ++axis)  // the bevels of the edges parallel to `axis`
        for (const float u : {-1.f, 1.f})
            for (const float v : {-1.f, 1.f}) {
                const int first = (axis + 1) % 3, second = (axis + 2) % 3;
                const float way = u * v;
                const vec3 start = signs(axis, -way, u, v), end = signs(axis, way, u, v);
                AddQuad(shape, point(first, start), point(second, start), point(second, end),
                        point(first, end));
            }
    for (const float x : {-1.f, 1.f})
        for (const float y : {-1.f, 1.f})
            for (const float z : {-1.f, 1.f}) {
                const vec3 corner{x, y, z};
                const bool isEven = x * y * z > 0;
                shape.push_back(
                    {point(0, corner), point(isEven ? 1 : 2, corner), point(isEven ? 2 : 1, corner)});
            }
    return shape;
}

ModelShape MakeLoft(const std::vector<ModelRing>& rings, int sides, bool isOpen) {
    const auto point = [&](const ModelRing& ring, int step) {
        const float angle = AngleOfStep(step, sides), power = 2 / (2 + 4 * ring.Square);
        const vec2 way{std::cos(angle), std::sin(angle)};
        const vec2 place = glm::sign(way) * glm::pow(glm::abs(way), vec2(power)) * ring.Radius;
        return ModelPoint{ring.Centre + ring.Tilt * vec3(place.x, 0, place.y), ring.Skin, ring.Color};
    };
    const auto middle = [](const ModelRing& ring) { return ModelPoint{ring.Centre, ring.Skin, ring.Color}; };
    const bool growsUp = GrowsUp(rings), hasEnds = !isOpen && !IsTyre(rings);
    const ModelRing &low = growsUp ? rings.front() : rings.back(),
                    &high = growsUp ? rings.back() : rings.front();
    ModelShape shape;
    for (std::size_t i = 0; i + 1 < rings.size(); ++i) {
        const ModelRing &below = rings[growsUp ? i : i + 1], &above = rings[growsUp ? i + 1 : i];
        for (int step = 0; step < sides; ++step)
            AddQuad(shape, point(above, step), point(above, step + 1), point(below, step + 1),
                    point(below, step));
    }
    for (int step = 0; hasEnds && step < sides; ++step) {
        shape.push_back({middle(low), point(low, step), point(low, step + 1)});
        shape.push_back({middle(high), point(high, step + 1), point(high, step)});
    }
    return shape;
}

ModelShape MakeTube(const std::vector<vec3>& path, float radius, int sides, const ModelSkin& skin) {
    std::vector<std::vector<ModelPoint>> rings;
    vec3 side{0};  // calculated from its value at the previous point, so that the tube does not twist
    for (std::size_t i = 0; i < path.size(); ++i) {
        const vec3 in = glm::normalize(i > 0 ? path[i] - path[i - 1] : path[1] - path[0]);
        const vec3 out = i + 1 < path.size() ? glm::normalize(path[i + 1] - path[i]) : in;
        const vec3 ahead = glm::normalize(in + out);
        if (i == 0) side = glm::cross(ahead, std::abs(ahead.y) < 0.9f ? vec3(0, 1, 0) : vec3(1, 0, 0));
        side = glm::normalize(side - ahead * glm::dot(side, ahead));
        const vec3 other = glm::cross(ahead, side);
        // In a bend the cross-section is an ellipse, which is longer towards the outside. So the tube keeps its
        // thickness.
        const vec3 bend = out - in, outside = glm::length(bend) > 1e-4f ? glm::normalize(bend) : vec3(0);
        const float longer = 1 / std::max(0.5f, glm::dot(ahead, in)) - 1;
        std::vector<ModelPoint>& ring = rings.emplace_back();
        for (int step = 0; step < sides; ++step) {
            const float angle = AngleOfStep(step, sides);
            const vec3 spoke = (side * std::cos(angle) + other * std::sin(angle)) * radius;
            ring.push_back({path[i] + spoke + outside * glm::dot(spoke, outside) * longer, skin});
        }
    }
    ModelShape shape;
    for (std::size_t step = 0; step < std::size_t(sides); ++step) {
        const std::size_t next = (step + 1) % std::size_t(sides);
        for (std::size_t i = 0; i + 1 < rings.size(); ++i)
            AddQuad(shape, rings[i][step], rings[i][next], rings[i + 1][next], rings[i + 1][step]);
        shape.push_back({ModelPoint{path.front(), skin}, rings.front()[next], rings.front()[step]});
        shape.push_back({ModelPoint{path.back(), skin}, rings.back()[step], rings.back()[next]});
    }
    return shape;
}

ModelShape MakeExtrusion(std::vector<vec2> outline, float depth, float bevel, const ModelSkin& skin) {
    if (AreaOf(outline) < 0) std::ranges::reverse(outline);
    const float half = depth / 2, edge = half - std::min(bevel, half * almost);
    const std::vector<vec2> face = bevel > 0 ? Inset(outline, half - edge) : outline;
    const auto at = [&](vec2 place, float z) { return ModelPoint{vec3(place, z), skin}; };
    ModelShape shape;
    for (const auto& [a, b, c] : Triangulate(outline)) {
        shape.push_back({at(face[a], half), at(face[b], half), at(face[c], half)});
        shape.push_back({at(face[a], -half), at(face[c], -half), at(face[b], -half)});
    }
    for (std::size_t i = 0; i < outline.size(); ++i) {
        const std::size_t next = (i + 1) % outline.size();
        AddQuad(shape, at(outline[i], -edge), at(outline[next], -edge), at(outline[next], edge),
                at(outline[i], edge));
        if (bevel <= 0) continue;
        AddQuad(shape, at(outline[i], edge), at(outline[next], edge), at(face[next], half),
                at(face[i], half));
        AddQuad(shape, at(face[i], -half), at(face[next], -half), at(outline[next], -edge),
                at(outline[i], -edge));
    }
    return shape;
}

std::vector<vec2> CylinderProfile(float radius, float height, float top, float bevel) {
    bevel = std::min({bevel, height * 0.49f, radius * almost});
    if (bevel <= 0) return {{radius, 0}, {top, height}};
    return {
        {radius - bevel, 0}, {radius, bevel}, {top, height - bevel}, {std::max(top - bevel, 0.f), height}};
}

/// Points on a quarter circle that bulges outwards, from the pole to the equator.
static std::vector<vec2> Quarter(float radius, int steps) {
    std::vector<vec2> points;
    for (int i = 0; i <= steps; ++i) {
        const float angle = glm::half_pi<float>() * float(i) / float(steps);
        points.emplace_back(i == 0 ? 0 : std::sin(angle) * radius, radius - std::cos(angle) * radius);
    }
    return points;
}

std::vector<vec2> BallProfile(float radius, int sides) {
    return CapsuleProfile(radius, 2 * radius, std::max(1, sides / 4));
}

std::vector<vec2> CapsuleProfile(float radius, float height, int steps) {
    std::vector<vec2> profile = Quarter(radius, steps);
    const bool isBall = height <= 2 * radius;  // both halves share the points of the equator
    for (std::size_t i = profile.size() - (isBall ? 1 : 0); i-- > 0;)
        profile.emplace_back(profile[i].x, height - profile[i].y);
    return profile;
}

}  // namespace kestrova
