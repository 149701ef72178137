#include "engine/render/gles_copies.h"
#include "engine/render/gles_programs.h"
#include "engine/render/gles_shadow_map.h"
#include "engine/render/gles_ui.h"
#include "engine/render/graphics_card.h"

namespace kestrova {

namespace {

using namespace gles;

/// The values of the uniform block Frame in frame.glsl.
struct FrameValues {
    glm::mat4 ViewProjection, Shadow, SkyRays;
    glm::vec4 Eye, Sun, SunColor, SkyLight, GroundLight, Fog, FogColor, SkyTop, SkyHorizon;
    struct Lamp {
        glm::vec4 Place;  // position and 1 / Reach
        glm::vec4 Color;
    } Lamps[4];
};

FrameValues ValuesFor(const RenderPass& pass) {
    const Surroundings& around = pass.Around;
    const float fogLength = std::max(0.01f, around.FogEnd - around.FogStart);
    FrameValues values{
        .ViewProjection = pass.ViewProjection,
        .Shadow = pass.Shadow,
        .SkyRays = pass.SkyRays,
        .Eye = {pass.Eye, 0},
        .Sun = {glm::normalize(around.SunDirection), 0},
        .SunColor = {around.SunColor, around.ShadowStrength},
        .SkyLight = {around.SkyLight, around.RimStrength},
        .GroundLight = {around.GroundLight, 0},
        .Fog = {around.FogStart, 1 / fogLength, pass.View.HasFog ? around.FogStrength : 0, around.Exposure},
        .FogColor = {around.FogColor, 0},
        .SkyTop = {around.SkyTop, 0},
        .SkyHorizon = {around.SkyHorizon, 0}};
    for (std::size_t i = 0; i < pass.Lights.size(); ++i) {
        const Light& light = *pass.Lights[i];
        values.Lamps[i] = {.Place = {light.Object().World().Position, 1 / light.Reach},
                           .Color = {glm::vec3(light.Color) * light.Intensity, 0}};
    }
    return values;
}

void Blend(BlendMode mode) {
    if (mode == BlendMode::Off) return glDisable(GL_BLEND);
    glEnable(GL_BLEND);
    if (mode == BlendMode::Alpha)  // separate factors give a camera's target texture the right alpha
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    if (mode == BlendMode::Add) glBlendFunc(GL_SRC_ALPHA, GL_ONE);
    if (mode == BlendMode::Multiply) glBlendFunc(GL_DST_COLOR, GL_ZERO);
}

class GlesCard : public GraphicsCard {
public:
    GlesCard() {
        glGenTextures(1, &rows_);
        glBindTexture(GL_TEXTURE_2D, rows_);
        SetFilter(GL_TEXTURE_2D, GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE);
        glGenBuffers(1, &frame_);
        glBindBufferBase(GL_UNIFORM_BUFFER, Programs::FrameBinding, frame_);
        glGenVertexArrays(1, &noVertices_);
        glGenVertexArrays(1, &quadArray_);
        glGenBuffers(1, &quadVertices_);
        glGenBuffers(1, &quadIndices_);
        glBindVertexArray(quadArray_);
        glBindBuffer(GL_ARRAY_BUFFER, quadVertices_);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, quadIndices_);
        using Vertex = QuadRenderer::Vertex;
        SetVertexAttribute(0, 3, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, Position));
        SetVertexAttribute(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), offsetof(Vertex, Color));
        SetVertexAttribute(2, 2, GL_FLOAT, false, sizeof(Vertex), offsetof(Vertex, Uv));
    }

    void Draw(const RenderPass& pass) override {
        if (!programs_) programs_.emplace();
        copies_.FreeReleased();
        UploadRows(pass.Data.Rows);
        UploadQuads(pass.Data.Quads);
        const FrameValues values = ValuesFor(pass);
        glBindBuffer(GL_UNIFORM_BUFFER, frame_);
        glBufferData(GL_UNIFORM_BUFFER, sizeof values, &values, GL_STREAM_DRAW);

        glEnable(GL_DEPTH_TEST);
        glEnable(GL_CULL_FACE);
        glDepthMask(GL_TRUE);
        const bool hasShadows = !pass.Casters.empty();
        const bool isFine = pass.Level == Quality::High;
        if (hasShadows) {
            shadows_.Begin(isFine ? 2048 : 1024);
            for (const DrawBatch& batch : pass.Casters)
                DrawModels(batch, {.IsSkinned = batch.IsSkinned, .IsShadow = true});
            ShadowMap::End();
        }
        DrawPicture(pass, {.HasShadows = hasShadows,
                           .HasFineShadows = hasShadows && isFine,
                           .HasLamps = !pass.Lights.empty(),
                           .IsSimple = pass.Level == Quality::Low});
    }

    void Draw(Ui& ui, std::size_t firstCommand, std::size_t lastCommand) override {
        ui_.Draw(ui, firstCommand, lastCommand, copies_);
    }

    Image Read(const Texture* target, glm::ivec2 size) override {
        Image image{size.x, size.y, std::vector<std::uint8_t>(4 * std::size_t(size.x) * std::size_t(size.y))};
        glBindFramebuffer(GL_FRAMEBUFFER, copies_.Framebuffer(target));
        glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, image.Rgba.data());
        if (!target)  // the screen's alpha has no meaning: makes the picture opaque
            for (std::size_t alpha = 3; alpha < image.Rgba.size(); alpha += 4) image.Rgba[alpha] = 255;
        return image.Flipped();
    }

private:
    static constexpr std::size_t RowsPerLine = 1024;  // width of the texture; model.vert has the same number

    void UploadRows(std::span<const glm::vec4> rows) {
        glActiveTexture(GL_TEXTURE0 + ObjectsUnit);
        glBindTexture(GL_TEXTURE_2D, rows_);
        const std::size_t full = rows.size() / RowsPerLine, rest = rows.size() % RowsPerLine;
        if (full + 1 > lines_) {
            lines_ = full + 4;
            glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA32F, RowsPerLine, GLsizei(lines_), 0, GL_RGBA, GL_FLOAT,
                         nullptr);
        }
        const auto upload = [&](std::size_t line, std::size_t width, std::size_t height) {
            if (width && height)
                glTexSubImage2D(GL_TEXTURE_2D, 0, 0, GLint(line), GLsizei(width), GLsizei(height), GL_RGBA,
                                GL_FLOAT, &rows[line * RowsPerLine]);
        };
        upload(0, RowsPerLine, full);
        upload(full, rest, 1);
    }

    void UploadQuads(const std::vector<QuadRenderer::Vertex>& vertices) {
        if (vertices.empty()) return;
        glBindVertexArray(quadArray_);
        glBindBuffer(GL_ARRAY_BUFFER, quadVertices_);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof vertices[0]), vertices.data(),
                     GL_STREAM_DRAW);
        if (vertices.size() / 4 > quadsWithIndices_)
            UploadQuadIndices(quadsWithIndices_ = vertices.size() / 2);
    }

    void DrawPicture(const RenderPass& pass, Abilities abilities) {
        const Camera& view = pass.View;
        glBindFramebuffer(GL_FRAMEBUFFER, copies_.Framebuffer(view.Target.get()));
        glViewport(pass.Corner.x, pass.Corner.y, pass.Size.x, pass.Size.y);
        glEnable(GL_SCISSOR_TEST);
        glScissor(pass.Window.x, pass.Window.y, pass.Window.z, pass.Window.w);
        // The game looks along +z, not -z like OpenGL, so the corners' order is reversed.
        glFrontFace(view.IsMirrored ? GL_CCW : GL_CW);
        shadows_.Bind();
        const Color& behind = view.BackgroundColor;
        glClearColor(behind.r, behind.g, behind.b, behind.a);
        // Clears even if the sky will cover everything. Otherwise a phone's graphics card would load the old picture
        // first.
        if (view.Behind != Backdrop::Picture) glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        else if (view.AbovePanel) glClear(GL_DEPTH_BUFFER_BIT);

        bool isSkyMissing = view.Behind == Backdrop::Sky;
        for (const DrawBatch& batch : pass.Seen) {
            if (isSkyMissing && !batch.IsSolid) {  // after the solid objects, which hide most of the sky
                DrawSky();
                isSkyMissing = false;
            }
            const Shader& shader = *batch.Look->Code();
            Blend(shader.Mode);
            glDepthMask(shader.WritesDepth);
            abilities.IsSkinned = batch.IsSkinned;
            if (batch.Shape) DrawModels(batch, abilities);
            else DrawEffects(batch);
        }
        glDepthMask(GL_TRUE);
        glDisable(GL_BLEND);
        if (isSkyMissing) DrawSky();
        glDisable(GL_SCISSOR_TEST);
    }

    void DrawModels(const DrawBatch& batch, const Abilities& abilities) {
        const Program& program = programs_->Find(*batch.Look->Code(), abilities);
        glUseProgram(program.Id);
        if (!abilities.IsShadow) Apply(*batch.Look, program);
        glUniform1i(program.FirstRow, batch.FirstRow);
        glBindVertexArray(copies_.VertexArray(*batch.Shape));
        const Mesh::Slot slot = batch.Triangles();
        glDrawElementsInstanced(
            GL_TRIANGLES, GLsizei(slot.Count), GL_UNSIGNED_SHORT,
            reinterpret_cast<const void*>(std::uintptr_t(slot.First) * sizeof(std::uint16_t)), batch.Count);
    }

    void Apply(const Material& look, const Program& program) {
        GLenum unit = FirstFreeUnit;
        for (std::size_t i = 0; i < program.Values.size(); ++i) {
            const Program::Value& place = program.Values[i];
            const Property& value = look.Values()[i];
            if (const auto* const number = std::get_if<float>(&value)) {
                glUniform1f(place.Place, *number);
            } else if (const auto* const four = std::get_if<glm::vec4>(&value)) {
                glUniform4fv(place.Place, 1, &four->x);
            } else {
                glActiveTexture(GL_TEXTURE0 + unit);
                copies_.Bind(std::get<std::shared_ptr<Texture>>(value).get(), place.IsClear);
                glUniform1i(place.Place, GLint(unit++));
                glUniform4fv(place.TexturePlace, 1, &look.TextureTransforms()[i].x);
            }
        }
    }

    void DrawEffects(const DrawBatch& batch) {
        glUseProgram(programs_->Quads);
        glDisable(GL_CULL_FACE);
        glActiveTexture(GL_TEXTURE0 + FirstFreeUnit);
        copies_.Bind(batch.Look->Get<std::shared_ptr<Texture>>("_MainTex").get());
        glBindVertexArray(quadArray_);
        gles::DrawQuads(std::size_t(batch.FirstQuad), std::size_t(batch.Count));
        glEnable(GL_CULL_FACE);
    }

    void DrawSky() {
        glUseProgram(programs_->Sky);
        glBindVertexArray(noVertices_);
        Blend(BlendMode::Off);
        glDisable(GL_CULL_FACE);
        glDepthMask(GL_FALSE);
        glDepthFunc(GL_LEQUAL);  // the sky has exactly the largest depth
        glDrawArrays(GL_TRIANGLES, 0, 3);
        glDepthFunc(GL_LESS);
        glEnable(GL_CULL_FACE);
    }

    std::optional<Programs> programs_;  // created when a camera first draws; the splash screen needs none
    Copies copies_;
    ShadowMap shadows_;
    UiDrawing ui_;
    GLuint frame_ = 0, rows_ = 0, noVertices_ = 0, quadArray_ = 0, quadVertices_ = 0, quadIndices_ = 0;
    std::size_t lines_ = 0, quadsWithIndices_ = 0;
};

}  // namespace

std::unique_ptr<GraphicsCard> OpenGraphicsCard() { return std::make_unique<GlesCard>(); }

}  // namespace kestrova
