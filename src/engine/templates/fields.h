#pragma once

// For the headers of components: everything that they need to declare authored fields.

#include "engine/component.h"
#include "foundation/json/record.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string>
#include <string_view>
#include <vector>

namespace kestrova {

/// Red, green, blue and alpha from 0 to 1, not premultiplied. Authored as "amber", "ink/60" (60 % opaque) or "#FFC800".
struct Color : glm::vec4 {
    using glm::vec4::vec4;
    Color(glm::vec4 value = glm::vec4(1)) : glm::vec4(value) {}
    static Color Named(std::string_view name);
};

/// Values over time with linear interpolation. Before the first key and after the last one the value is constant.
struct Curve {
    std::vector<glm::vec2> Keys;  // time and value
    float At(float time) const;
};

/// The first line of every component with authored fields: COMPONENT(RadarDish, Component).
#define COMPONENT(Type, Base) \
public:                       \
    RECORD(Type, Base)

}  // namespace kestrova
