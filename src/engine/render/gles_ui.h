#pragma once

#include "engine/render/gles_copies.h"
#include "engine/ui/ui.h"

namespace kestrova::gles {

/// Draws the interface: one program, one buffer of vertices, one draw call for each command.
class UiDrawing {
public:
    UiDrawing();
    void Draw(Ui& ui, std::size_t firstCommand, std::size_t lastCommand, Copies& copies);

private:
    void LoadSprites(const Ui& ui);
    void UploadLetters(FontAtlas& fonts);
    void UploadQuads(const UiDrawList& list);

    GLuint program_, array_ = 0, vertices_ = 0, indices_ = 0, sprites_ = 0, letters_ = 0;
    GLint clip_, softness_, screen_;
    std::uint64_t uploaded_ = 0;
    std::size_t quadsWithIndices_ = 0;
    int spriteSide_ = 0;  // width and height of the uploaded pages, in pixels
};

}  // namespace kestrova::gles
