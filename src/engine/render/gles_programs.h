#pragma once

#include "engine/render/gles.h"
#include "engine/render/material.h"

#include <map>

namespace kestrova::gles {

/// What a model's program can do, besides what its material wants. Each is a #define of the same name.
struct Abilities {
    bool IsSkinned = false;
    bool IsShadow = false;  // it only leaves its depth in the shadow map
    bool HasShadows = false;
    bool HasFineShadows = false;
    bool HasLamps = false;
    bool IsSimple = false;  // light for slow cards
    auto operator<=>(const Abilities&) const = default;
};

struct Program {
    struct Value {
        GLint Place;         // of the property itself
        GLint TexturePlace;  // of its factors and shifts
        bool IsClear;        // without a texture it shows nothing instead of white
    };
    GLuint Id = 0;
    GLint FirstRow = 0;
    std::vector<Value> Values;  // in the order of the shader's properties
};

/// The programs of all materials, made when they are first needed.
class Programs {
public:
    Programs();
    const Program& Find(const Shader& shader, const Abilities& abilities);
    GLuint Sky = 0;
    GLuint Quads = 0;

    /// Every program reads the frame's values from here.
    static constexpr GLuint FrameBinding = 0;

private:
    Program Make(const Shader& shader, const Abilities& abilities) const;
    GLuint LinkFor(const Shader& shader, const std::string& head) const;

    std::string frame_, vertex_, pixel_;
    std::map<std::string, Program> programs_;                              // by the text that is their own
    std::map<std::pair<std::uint64_t, Abilities>, const Program*> known_;  // by their shaders
};

}  // namespace kestrova::gles
