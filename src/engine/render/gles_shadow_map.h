#pragma once

#include "engine/render/gles.h"

namespace kestrova::gles {

/// The scene's depth as the sun sees it.
class ShadowMap {
public:
    /// Empties the map and draws into it from now on. Its edge stays empty: what lies outside is lit.
    void Begin(int side);
    static void End();
    void Bind() const;  // for reading; without a map everything is lit

private:
    void Make(int side);

    GLuint texture_ = 0, frame_ = 0;
    int side_ = 0;
};

}  // namespace kestrova::gles
