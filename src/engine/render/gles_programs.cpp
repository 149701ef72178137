#include "engine/render/gles_programs.h"

#include "foundation/assets.h"
#include "foundation/engine_log.h"

#include <fmt/format.h>

namespace kestrova::gles {

constexpr std::string_view plainCode = "void Shade(inout Surface s) {}\n";
constexpr std::string_view shadowCode = "void main() {}\n";

static std::string Defines(const Shader& shader, const Abilities& abilities) {
    std::string text;
    const auto define = [&](bool isOn, std::string_view name) {
        if (isOn) text += fmt::format("#define {}\n", name);
    };
    define(abilities.IsSkinned, "SKINNED");
    define(abilities.IsShadow, "SHADOW");
    define(abilities.HasShadows, "SHADOWED");
    define(abilities.HasFineShadows, "FINE_SHADOWS");
    define(abilities.HasLamps, "LAMPS");
    define(abilities.IsSimple, "SIMPLE");
    define(shader.IsLit, "LIT");
    define(shader.IsPerPixel, "PER_PIXEL");
    return text;
}

static std::string Uniforms(const Shader& shader) {
    constexpr const char* types[] = {"float", "vec4", "sampler2D"};
    std::string text;
    for (const auto& [name, first] : shader.Properties) {
        text += fmt::format("uniform {} {};\n", types[first.index()], name);
        if (std::holds_alternative<std::shared_ptr<Texture>>(first))
            text += fmt::format("uniform vec4 {}_ST;\n", name);
    }
    return text;
}

/// Puts the shader's file name into a message of the compiler, such as "1:12(5): error …". Source 1 is the shader's own
/// code, 12 its line. Some compilers name source 0 for errors in any source.
static std::string DescribeError(const std::string& shader, std::string complaint) {
    const std::string file = "shaders/" + shader + ".shader:";
    const std::size_t place = complaint.find("1:");
    complaint = file + (place != complaint.npos ? complaint.substr(place + 2) : " " + complaint);
    return complaint.substr(0, complaint.find('\n'));
}

static void BindFrameBlock(GLuint program) {
    glUniformBlockBinding(program, glGetUniformBlockIndex(program, "Frame"), Programs::FrameBinding);
}

Programs::Programs() {
    frame_ = Assets::Read("shaders/frame.glsl");
    const std::string lighting = Assets::Read("shaders/lighting.glsl");
    vertex_ = lighting + Assets::Read("shaders/model.vert");
    pixel_ = lighting + Assets::Read("shaders/model.frag");
    Sky = Link(frame_ + Assets::Read("shaders/sky.vert"), frame_ + Assets::Read("shaders/sky.frag"));
    Quads = Link(frame_ + Assets::Read("shaders/quads.vert"), frame_ + Assets::Read("shaders/quads.frag"));
    BindFrameBlock(Sky);
    BindFrameBlock(Quads);
    glUseProgram(Quads);
    glUniform1i(glGetUniformLocation(Quads, "picture"), FirstFreeUnit);
}

const Program& Programs::Find(const Shader& shader, const Abilities& abilities) {
    // Shadows don't depend on the material, so all shaders share the program for them.
    const std::pair key(abilities.IsShadow ? 0 : shader.Id, abilities);
    if (const auto known = known_.find(key); known != known_.end()) return *known->second;
    // Each scene loads its shaders again. If the text is the same, the existing program is reused.
    std::string own = Defines(shader, abilities);
    if (!abilities.IsShadow) own += Uniforms(shader) + shader.Code;
    auto made = programs_.find(own);
    if (made == programs_.end()) made = programs_.emplace(std::move(own), Make(shader, abilities)).first;
    return *(known_[key] = &made->second);
}

Program Programs::Make(const Shader& shader, const Abilities& abilities) const {
    const std::string head = Defines(shader, abilities) + frame_;
    Program program;
    program.Id =
        abilities.IsShadow ? Link(head + vertex_, head + std::string(shadowCode)) : LinkFor(shader, head);
    BindFrameBlock(program.Id);
    const auto placeOf = [&](const std::string& name) {
        return glGetUniformLocation(program.Id, name.c_str());
    };
    program.FirstRow = placeOf("firstRow");
    glUseProgram(program.Id);
    glUniform1i(placeOf("objects"), ObjectsUnit);
    glUniform1i(placeOf("shadowMap"), ShadowUnit);
    for (const auto& [name, first] : shader.Properties)
        program.Values.push_back({placeOf(name), placeOf(name + "_ST"), name == "_DecalTex"});
    return program;
}

/// Links a material's program. If the shader's own code does not compile, it is left out.
GLuint Programs::LinkFor(const Shader& shader, const std::string& head) const {
    const std::string vertex = head + vertex_, pixel = head + pixel_ + Uniforms(shader);
    try {
        return Link(vertex, pixel + "#line 1 1\n" + shader.Code);
    } catch (const InvalidOperationError& error) {
        EngineLog::Write(LogKind::Error, DescribeError(shader.Name, error.what()));
        return Link(vertex, pixel + std::string(plainCode));
    }
}

}  // namespace kestrova::gles
