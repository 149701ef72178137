#pragma once

#include "engine/render/model_text.h"

namespace kestrova {

/// Calculates ambient occlusion: how much of a model surrounds a point of it. Casts short rays against the model.
class Occlusion {
public:
    explicit Occlusion(const std::vector<ModelTriangle>& triangles);

    /// From 0, completely enclosed, to 1, open. Only triangles within `reach` centimetres count, and the ground at
    /// height 0 if `hasGround`.
    float OpennessAt(glm::vec3 place, glm::vec3 normal, float reach, bool hasGround) const;

private:
    struct Box {  // a node of a tree: contains triangles or two smaller boxes
        Bounds Around;
        int First = 0;
        int Count = 0;  // number of triangles; 0: contains the next one in boxes_ and boxes_[Right]
        int Right = 0;
    };
    int Build(int first, int last);
    glm::vec3 CentreOf(int triangle) const;
    float Cast(glm::vec3 from, glm::vec3 way, float far) const;
    float IntersectTriangle(int triangle, glm::vec3 from, glm::vec3 way, float far) const;

    const std::vector<ModelTriangle>& triangles_;
    std::vector<int> order_;
    std::vector<Box> boxes_;
};

}  // namespace kestrova
