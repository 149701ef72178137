#pragma once

#include "engine/render/gles.h"
#include "engine/render/mesh.h"
#include "engine/render/texture.h"

#include <unordered_map>

namespace kestrova::gles {

/// What the card holds of meshes and textures. The copies follow changes and go with their originals.
class Copies {
public:
    Copies();
    /// Lets go of all whose originals are gone.
    void FreeReleased();

    GLuint Vertices(const Mesh& mesh);  // an array to bind
    void Bind(const Texture* texture,
              bool isClear = false);      // to the active unit; none: white, or nothing at all
    GLuint Frame(const Texture* target);  // to draw into; none: the screen

private:
    struct MeshCopy {
        GLuint Array = 0, Vertices = 0, Indices = 0;
        std::uint32_t Revision = 0;
    };
    struct TextureCopy {
        GLuint Id = 0;
        std::uint32_t Revision = 0;
    };
    struct TargetCopy {
        GLuint Frame = 0, Color = 0, Depth = 0;
    };
    const TargetCopy& Target(const Texture& texture);
    void Free(std::uint64_t id);

    GLuint white_, clear_;
    std::unordered_map<std::uint64_t, MeshCopy> meshes_;
    std::unordered_map<std::uint64_t, TextureCopy> textures_;
    std::unordered_map<std::uint64_t, TargetCopy> targets_;
};

}  // namespace kestrova::gles
