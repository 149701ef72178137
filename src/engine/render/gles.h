#pragma once

// Helpers for OpenGL ES 3. Only the gles_*.cpp files may include this.

#include <GLES3/gl3.h>

#include <cstddef>
#include <functional>
#include <istream>
#include <string>

namespace kestrova::gles {

/// The texture units that shaders use. The textures of materials begin at FirstFreeUnit.
enum TextureUnit : GLenum { ObjectsUnit, ShadowUnit, FirstFreeUnit };

/// Compiles and links a shader program. The texts have no "#version" line. Throws InvalidOperationError with the
/// compiler's message.
GLuint Link(const std::string& vertexPart, const std::string& pixelPart);

/// Describes an attribute of the vertices in the bound buffer.
void SetVertexAttribute(GLuint place, GLint count, GLenum type, bool isNormalized, std::size_t stride,
                        std::size_t offset);
/// Sets the filters and the edge mode of the bound texture.
void SetFilter(GLenum kind, GLenum smaller, GLenum larger, GLenum edge);

/// Reads a picture's pixels in strips that fit into the processor's cache. Calls `take` for each strip with its first
/// row, the number of rows and the pixels. Throws if the file is too short.
void ReadRows(std::istream& file, int width, int height,
              const std::function<void(int row, int count, const char* pixels)>& take);

/// Fills the bound index buffer with two triangles for each quad: 0 1 2 0 2 3, 4 5 6 4 6 7 …
void UploadQuadIndices(std::size_t quads);
constexpr std::size_t IndicesPerQuad = 6;
void DrawQuads(std::size_t first, std::size_t count);

}  // namespace kestrova::gles
