#include "engine/render/gles.h"

#include "foundation/errors.h"

#include <cstdint>
#include <vector>

namespace kestrova::gles {

static GLuint Compile(GLenum kind, const std::string& code) {
    const std::string text = "#version 300 es\n" + code;
    const char* const start = text.c_str();
    const GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);
    GLint isGood = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
    if (isGood) return shader;
    std::string words(2000, '\0');
    GLsizei length = 0;
    glGetShaderInfoLog(shader, GLsizei(words.size()), &length, words.data());
    glDeleteShader(shader);
    throw InvalidOperationError(words.substr(0, std::size_t(length)));
}

GLuint Link(const std::string& vertexPart, const std::string& pixelPart) {
    const GLuint vertex = Compile(GL_VERTEX_SHADER, vertexPart),
                 pixel = Compile(GL_FRAGMENT_SHADER, pixelPart);
    const GLuint program = glCreateProgram();
    for (const GLuint part : {vertex, pixel}) {
        glAttachShader(program, part);
        glDeleteShader(part);  // OpenGL frees it together with the program
    }
    glLinkProgram(program);
    GLint isGood = GL_FALSE;
    glGetProgramiv(program, GL_LINK_STATUS, &isGood);
    if (!isGood) throw InvalidOperationError("The parts of a shader do not fit together.");
    return program;
}

void SetVertexAttribute(GLuint place, GLint count, GLenum type, bool isNormalized, std::size_t stride,
                        std::size_t offset) {
    glEnableVertexAttribArray(place);
    glVertexAttribPointer(place, count, type, isNormalized, GLsizei(stride),
                          reinterpret_cast<const void*>(offset));
}

void SetFilter(GLenum kind, GLenum smaller, GLenum larger, GLenum edge) {
    glTexParameteri(kind, GL_TEXTURE_MIN_FILTER, GLint(smaller));
    glTexParameteri(kind, GL_TEXTURE_MAG_FILTER, GLint(larger));
    glTexParameteri(kind, GL_TEXTURE_WRAP_S, GLint(edge));
    glTexParameteri(kind, GL_TEXTURE_WRAP_T, GLint(edge));
}

void ReadRows(std::istream& file, int width, int height,
              const std::function<void(int row, int count, const char* pixels)>& take) {
    file.exceptions(std::ios::failbit);
    constexpr int rowsAtOnce = 128;
    const std::size_t row = 4 * std::size_t(width);
    std::vector<char> pixels(row * std::size_t(std::min(height, rowsAtOnce)));
    for (int first = 0; first < height; first += rowsAtOnce) {
        const int count = std::min(height - first, rowsAtOnce);
        file.read(pixels.data(), std::streamsize(row * std::size_t(count)));
        take(first, count, pixels.data());
    }
}

void UploadQuadIndices(std::size_t quads) {
    std::vector<std::uint32_t> indices;
    indices.reserve(quads * IndicesPerQuad);
    for (std::uint32_t corner = 0; corner < 4 * quads; corner += 4)
        for (const std::uint32_t step : {0, 1, 2, 0, 2, 3}) indices.push_back(corner + step);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof indices[0]), indices.data(),
                 GL_STATIC_DRAW);
}

void DrawQuads(std::size_t first, std::size_t count) {
    const std::size_t offset = first * IndicesPerQuad * sizeof(std::uint32_t);
    glDrawElements(GL_TRIANGLES, GLsizei(count * IndicesPerQuad), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(offset));
}

}  // namespace kestrova::gles
