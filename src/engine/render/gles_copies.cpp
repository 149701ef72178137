#include "engine/render/gles_copies.h"

#include "foundation/assets.h"

#include <bit>
#include <fstream>
#include <utility>

namespace kestrova::gles {

static GLuint Upload(const Image& image, bool repeats) {
    GLuint id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    const Image flipped = image.Flipped();  // OpenGL expects the lowest row first
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.Width, image.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 flipped.Rgba.data());
    glGenerateMipmap(GL_TEXTURE_2D);
    SetFilter(GL_TEXTURE_2D, GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR, repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    return id;
}

/// Uploads a texture that the build has rendered, with its mipmaps, directly from its file.
static GLuint UploadDrawn(const Texture& texture) {
    GLuint id = 0;
    glGenTextures(1, &id);
    glBindTexture(GL_TEXTURE_2D, id);
    glm::ivec2 size(texture.Picture.Width, texture.Picture.Height);
    const int copies = int(std::bit_width(unsigned(std::max(size.x, size.y))));
    glTexStorage2D(GL_TEXTURE_2D, copies, GL_RGBA8, size.x, size.y);
    std::ifstream file(Assets::File("textures/" + texture.Name + ".texture"), std::ios::binary);
    file.seekg(sizeof size);
    for (int copy = 0; copy < copies; ++copy, size = glm::max(size / 2, 1))
        ReadRows(file, size.x, size.y, [&](int row, int count, const char* pixels) {
            glTexSubImage2D(GL_TEXTURE_2D, copy, 0, row, size.x, count, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        });
    SetFilter(GL_TEXTURE_2D, GL_LINEAR_MIPMAP_LINEAR, GL_LINEAR,
              texture.Repeats ? GL_REPEAT : GL_CLAMP_TO_EDGE);
    return id;
}

static void DescribeVertices() {
    using Vertex = Mesh::Vertex;
    constexpr std::size_t size = sizeof(Vertex);
    SetVertexAttribute(0, 3, GL_FLOAT, false, size, offsetof(Vertex, Position));
    SetVertexAttribute(1, 4, GL_INT_2_10_10_10_REV, true, size, offsetof(Vertex, Normal));
    SetVertexAttribute(2, 4, GL_UNSIGNED_BYTE, true, size, offsetof(Vertex, Color));
    SetVertexAttribute(3, 4, GL_HALF_FLOAT, false, size, offsetof(Vertex, Uv));  // Uv and Uv2
    SetVertexAttribute(4, 4, GL_UNSIGNED_BYTE, false, size, offsetof(Vertex, Bones));
    SetVertexAttribute(5, 4, GL_UNSIGNED_BYTE, true, size, offsetof(Vertex, Weights));
}

Copies::Copies()
    : white_(Upload({1, 1, {255, 255, 255, 255}}, true)), clear_(Upload({1, 1, {0, 0, 0, 0}}, true)) {
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &screen_);  // nothing else has been bound yet
}

void Copies::FreeReleased() {
    for (const std::uint64_t id : std::exchange(CardResource::Released, {})) Free(id);
}

GLuint Copies::VertexArray(const Mesh& mesh) {
    const auto known = meshes_.find(mesh.Id);
    if (known != meshes_.end() && known->second.Revision == mesh.Revision) return known->second.Array;
    Free(mesh.Id);
    MeshCopy& copy = meshes_[mesh.Id];
    copy.Revision = mesh.Revision;
    glGenVertexArrays(1, &copy.Array);
    glGenBuffers(1, &copy.Vertices);
    glGenBuffers(1, &copy.Indices);
    glBindVertexArray(copy.Array);
    glBindBuffer(GL_ARRAY_BUFFER, copy.Vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(mesh.Vertices.size() * sizeof(Mesh::Vertex)),
                 mesh.Vertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.Indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(mesh.Indices.size() * sizeof(mesh.Indices[0])),
                 mesh.Indices.data(), GL_STATIC_DRAW);
    DescribeVertices();
    return copy.Array;
}

void Copies::Bind(const Texture* texture, bool isClear) {
    if (!texture) return glBindTexture(GL_TEXTURE_2D, isClear ? clear_ : white_);
    if (texture->IsTarget) return glBindTexture(GL_TEXTURE_2D, Target(*texture).Color);
    TextureCopy& copy = textures_[texture->Id];
    if (copy.Id && copy.Revision == texture->Revision) return glBindTexture(GL_TEXTURE_2D, copy.Id);
    glDeleteTextures(1, &copy.Id);
    copy = {
        texture->Picture.Rgba.empty() ? UploadDrawn(*texture) : Upload(texture->Picture, texture->Repeats),
        texture->Revision};
}

GLuint Copies::Framebuffer(const Texture* target) { return target ? Target(*target).Frame : GLuint(screen_); }

const Copies::TargetCopy& Copies::Target(const Texture& texture) {
    TargetCopy& copy = targets_[texture.Id];
    if (copy.Frame) return copy;
    const GLsizei width = texture.Picture.Width, height = texture.Picture.Height;
    // This may happen while something is drawn, so its texture and framebuffer are bound again at the end.
    GLint currentTexture = 0, current = 0;
    glGetIntegerv(GL_TEXTURE_BINDING_2D, &currentTexture);
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &current);
    glGenTextures(1, &copy.Color);
    glBindTexture(GL_TEXTURE_2D, copy.Color);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    SetFilter(GL_TEXTURE_2D, GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE);
    glGenRenderbuffers(1, &copy.Depth);
    glBindRenderbuffer(GL_RENDERBUFFER, copy.Depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width, height);
    glGenFramebuffers(1, &copy.Frame);
    glBindFramebuffer(GL_FRAMEBUFFER, copy.Frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy.Color, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, copy.Depth);
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(current));
    glBindTexture(GL_TEXTURE_2D, GLuint(currentTexture));
    return copy;
}

void Copies::Free(std::uint64_t id) {
    if (const auto mesh = meshes_.extract(id)) {
        glDeleteBuffers(1, &mesh.mapped().Vertices);
        glDeleteBuffers(1, &mesh.mapped().Indices);
        glDeleteVertexArrays(1, &mesh.mapped().Array);
    }
    if (const auto texture = textures_.extract(id)) glDeleteTextures(1, &texture.mapped().Id);
    if (const auto target = targets_.extract(id)) {
        glDeleteFramebuffers(1, &target.mapped().Frame);
        glDeleteTextures(1, &target.mapped().Color);
        glDeleteRenderbuffers(1, &target.mapped().Depth);
    }
}

}  // namespace kestrova::gles
