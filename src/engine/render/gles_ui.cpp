#include "engine/render/gles_ui.h"

#include "foundation/assets.h"

#include <fstream>

namespace kestrova::gles {

enum UiTextureUnit : GLenum { SpritesUnit, LettersUnit, PictureUnit };

UiDrawing::UiDrawing() : program_(Link(Assets::Read("shaders/ui.vert"), Assets::Read("shaders/ui.frag"))) {
    const auto placeOf = [&](const char* name) { return glGetUniformLocation(program_, name); };
    clip_ = placeOf("clip");
    softness_ = placeOf("softness");
    screen_ = placeOf("screen");
    glUseProgram(program_);
    glUniform1i(placeOf("sprites"), SpritesUnit);
    glUniform1i(placeOf("letters"), LettersUnit);
    glUniform1i(placeOf("picture"), PictureUnit);

    glGenVertexArrays(1, &array_);
    glGenBuffers(1, &vertices_);
    glGenBuffers(1, &indices_);
    glBindVertexArray(array_);
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices_);
    constexpr std::size_t size = sizeof(UiVertex);
    SetVertexAttribute(0, 2, GL_FLOAT, false, size, offsetof(UiVertex, Position));
    SetVertexAttribute(1, 2, GL_FLOAT, false, size, offsetof(UiVertex, Uv));
    SetVertexAttribute(2, 4, GL_UNSIGNED_BYTE, true, size, offsetof(UiVertex, Color));
    SetVertexAttribute(3, 1, GL_FLOAT, false, size, offsetof(UiVertex, Source));

    glGenTextures(1, &letters_);
    glBindTexture(GL_TEXTURE_2D, letters_);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, FontAtlas::Side, FontAtlas::Side);
    SetFilter(GL_TEXTURE_2D, GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE);

    // Draws an invisible triangle: a faulty driver may fail only now, and the game can still start with another driver
    const UiVertex corners[3]{};
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glFinish();
}

void UiDrawing::Draw(Ui& ui, std::size_t firstCommand, std::size_t lastCommand, Copies& copies) {
    glActiveTexture(GL_TEXTURE0 + SpritesUnit);
    LoadSprites(ui);
    glBindTexture(GL_TEXTURE_2D_ARRAY, sprites_);
    glActiveTexture(GL_TEXTURE0 + LettersUnit);
    glBindTexture(GL_TEXTURE_2D, letters_);
    UploadLetters(ui.Fonts);
    glActiveTexture(GL_TEXTURE0 + PictureUnit);

    const glm::vec2 pixels = ui.ScreenPixels();
    glBindFramebuffer(GL_FRAMEBUFFER, copies.Framebuffer(nullptr));
    glViewport(0, 0, GLsizei(pixels.x), GLsizei(pixels.y));
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glUseProgram(program_);
    glUniform2f(screen_, pixels.x, pixels.y);
    glBindVertexArray(array_);
    const UiDrawList& list = ui.DrawList();
    UploadQuads(list);
    for (std::size_t i = firstCommand; i < lastCommand; ++i) {
        const UiCommand& command = list.Commands[i];
        copies.Bind(command.Picture);
        glUniform4fv(clip_, 1, &command.Clip.x);
        glUniform2fv(softness_, 1, &command.Softness.x);
        DrawQuads(command.FirstQuad, command.QuadCount);
    }
    glDisable(GL_BLEND);
}

/// Uploads the sprites, which have two pixels per unit. For a small screen, half the size is enough: only enlarged
/// sprites are less sharp.
void UiDrawing::LoadSprites(const Ui& ui) {
    const SpriteAtlas& atlas = ui.Sprites;
    const glm::vec2 pixelsPerUnit = ui.ScreenPixels() / Ui::DesignSize;
    const bool isSmall = std::min(pixelsPerUnit.x, pixelsPerUnit.y) <= 1;
    const int largest = isSmall ? atlas.Side / 2 : atlas.Side, smallest = atlas.Side / 4;
    if (std::exchange(spriteSide_, std::max(spriteSide_, largest)) >= largest) return;
    glDeleteTextures(1, &sprites_);
    glGenTextures(1, &sprites_);
    glBindTexture(GL_TEXTURE_2D_ARRAY, sprites_);
    const int levels = largest == atlas.Side ? 3 : 2;  // in smaller mipmaps, neighbouring sprites would mix
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, levels, GL_RGBA8, largest, largest, atlas.PageCount);
    int level = 0;
    for (int side = largest; side >= smallest; side /= 2) {
        std::ifstream file(Assets::File("sprites/atlas." + std::to_string(side)), std::ios::binary);
        for (int page = 0; page < atlas.PageCount; ++page)
            ReadRows(file, side, side, [&](int row, int count, const char* pixels) {
                glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, row, page, side, count, 1, GL_RGBA,
                                GL_UNSIGNED_BYTE, pixels);
            });
        ++level;
    }
    SetFilter(GL_TEXTURE_2D_ARRAY, GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE);
}

void UiDrawing::UploadLetters(FontAtlas& fonts) {
    if (fonts.DirtyTop >= fonts.DirtyBottom) return;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, fonts.DirtyTop, FontAtlas::Side, fonts.DirtyBottom - fonts.DirtyTop,
                    GL_RED, GL_UNSIGNED_BYTE, &fonts.Pixels[std::size_t(fonts.DirtyTop) * FontAtlas::Side]);
    fonts.DirtyTop = FontAtlas::Side;
    fonts.DirtyBottom = 0;
}

void UiDrawing::UploadQuads(const UiDrawList& list) {
    if (std::exchange(uploaded_, list.Revision) == list.Revision) return;
    glBindBuffer(GL_ARRAY_BUFFER, vertices_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(4 * std::size_t(list.QuadCount) * sizeof(UiVertex)),
                 list.Vertices.data(), GL_STREAM_DRAW);
    if (list.QuadCount > quadsWithIndices_)
        UploadQuadIndices(quadsWithIndices_ = 2 * std::size_t(list.QuadCount));
}

}  // namespace kestrova::gles
