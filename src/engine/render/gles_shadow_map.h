#pragma once

#include "engine/render/gles.h"

namespace kestrova::gles {

/// The shadow map: the scene's depth, seen from the sun.
class ShadowMap {
public:
    /// Clears the map and draws into it from now on. Its edge stays empty, so that everything outside the map is lit.
    void Begin(int side);
    static void End();
    void Bind() const;  // binds the map as a texture for shaders; without a map everything is lit

private:
    void Make(int side);

    GLuint texture_ = 0, frame_ = 0;
    int side_ = 0;
};

}  // namespace kestrova::gles
