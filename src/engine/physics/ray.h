#pragma once

#include <glm/vec3.hpp>

namespace kestrova {

struct Ray {
    glm::vec3 Origin{0};
    glm::vec3 Direction{0, 0, 1};  // of any length
};

}  // namespace kestrova
