#pragma once

#include "engine/render/gles.h"
#include "engine/render/material.h"

#include <map>

namespace kestrova::gles {

/// Options of a model's shader program, besides those of its material. Each becomes a #define, such as SKINNED.
struct Abilities {
    bool IsSkinned = false;
    bool IsShadow = false;  // the program only writes the model's depth into the shadow map
    bool HasShadows = false;
    bool HasFineShadows = false;
    bool HasLamps = false;
    bool IsSimple = false;  // whether lighting is simplified for slow graphics cards
    auto operator<=>(const Abilities&) const = default;
};

struct Program {
    struct Value {
        GLint Place;         // location of the property's uniform
        GLint TexturePlace;  // location of the uniform for the texture's scale and offset
        bool IsClear;        // whether a missing texture is transparent instead of white
    };
    GLuint Id = 0;
    GLint FirstRow = 0;
    std::vector<Value> Values;  // in the order of the shader's properties
};

/// The shader programs of all materials. Each is compiled when it is first needed.
class Programs {
public:
    Programs();
    const Program& Find(const Shader& shader, const Abilities& abilities);
    GLuint Sky = 0;
    GLuint Quads = 0;

    /// Where all programs find the uniform block Frame.
    static constexpr GLuint FrameBinding = 0;

private:
    Program Make(const Shader& shader, const Abilities& abilities) const;
    GLuint LinkFor(const Shader& shader, const std::string& head) const;

    std::string frame_, vertex_, pixel_;
    /// The compiled programs by their #defines and the shader's code.
    std::map<std::string, Program> programs_;
    std::map<std::pair<std::uint64_t, Abilities>, const Program*> known_;  // by shader id and options
};

}  // namespace kestrova::gles
