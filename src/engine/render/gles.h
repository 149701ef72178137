#pragma once

// OpenGL ES 3, for the gles_*.cpp files alone.

#include <GLES3/gl3.h>

#include <cstddef>
#include <functional>
#include <istream>
#include <string>

namespace kestrova::gles {

/// The units in which shaders find their textures. Those of materials follow the last one.
enum TextureUnit : GLenum { ObjectsUnit, ShadowUnit, FirstFreeUnit };

/// Both parts begin after "#version". InvalidOperationError with the compiler's words.
GLuint Link(const std::string& vertexPart, const std::string& pixelPart);

/// Describes a value of the bound vertex buffer.
void Attribute(GLuint place, GLint count, GLenum type, bool isNormalized, std::size_t stride,
               std::size_t offset);
/// Sets the bound texture.
void Filter(GLenum kind, GLenum smaller, GLenum larger, GLenum edge);

/// Hands on what a file holds of a picture, in strips that stay in the processor's cache: the first row, how many, and
/// their pixels. Half a file would be drawn as if it were whole, so it is an error.
void ReadRows(std::istream& file, int width, int height,
              const std::function<void(int row, int count, const char* pixels)>& take);

/// Two triangles for each quad: 0 1 2 0 2 3, 4 5 6 4 6 7 … into the bound index buffer.
void UploadQuadIndices(std::size_t quads);
constexpr std::size_t IndicesPerQuad = 6;
void DrawQuads(std::size_t first, std::size_t count);

}  // namespace kestrova::gles
