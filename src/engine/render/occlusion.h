#pragma once

#include "engine/render/model_text.h"

namespace kestrova {

/// How much of the sky a place of a model sees, tried with short rays against the model itself.
class Occlusion {
public:
    explicit Occlusion(const std::vector<ModelTriangle>& triangles);

    /// From 0, shut in, to 1, open. Only what lies within `reach` counts, and the ground if the model stands on it.
    float OpennessAt(glm::vec3 place, glm::vec3 normal, float reach, bool hasGround) const;

private:
    struct Box {  // of a tree: with triangles of its own or with two smaller boxes
        Bounds Around;
        int First = 0;
        int Count = 0;  // 0: the first half follows at once, the second at Right
        int Right = 0;
    };
    int Build(int first, int last);
    glm::vec3 CentreOf(int triangle) const;
    float Cast(glm::vec3 from, glm::vec3 way, float far) const;
    float MeetTriangle(int triangle, glm::vec3 from, glm::vec3 way, float far) const;

    const std::vector<ModelTriangle>& triangles_;
    std::vector<int> order_;
    std::vector<Box> boxes_;
};

}  // namespace kestrova
