#pragma once

#include "engine/render/gles.h"
#include "engine/render/mesh.h"
#include "engine/render/texture.h"

#include <unordered_map>

namespace kestrova::gles {

/// The graphics card's copies of meshes and textures. They are updated when their Revision changes, and freed when
/// their originals are destroyed.
class Copies {
public:
    Copies();
    /// Frees the copies of destroyed meshes and textures.
    void FreeReleased();

    GLuint VertexArray(const Mesh& mesh);  // the vertex array to bind
    /// Binds the texture's copy to the active texture unit. For null, binds a white texture, or a transparent one if
    /// `isClear`.
    void Bind(const Texture* texture, bool isClear = false);
    GLuint Framebuffer(const Texture* target);  // the framebuffer to draw into; null: the screen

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

    GLint screen_ = 0;  // the screen's framebuffer, which is not 0 on some phones
    GLuint white_, clear_;
    std::unordered_map<std::uint64_t, MeshCopy> meshes_;
    std::unordered_map<std::uint64_t, TextureCopy> textures_;
    std::unordered_map<std::uint64_t, TargetCopy> targets_;
};

}  // namespace kestrova::gles
