#include "engine/render/material.h"

#include "engine/templates/register_component.h"
#include "foundation/assets.h"

namespace kestrova {

namespace {

constexpr const char* plainShader = "Mobile/DiffuseHalfLambert";

/// Reads a number, a list of four numbers or the name of a texture. For a colour, a name means one of the theme.
Property ReadProperty(JsonReader& reader, bool isColor) {
    switch (reader.PeekType()) {
        case JsonReader::ValueType::List: {
            glm::vec4 value{0};
            CodecFor<glm::vec4>::Read(reader, value);
            return value;
        }
        case JsonReader::ValueType::Text: {
            const std::string name(reader.Text());
            if (isColor) return glm::vec4(Color::Named(name));
            const bool isPlain = name == "White" || name == "Clear";
            return isPlain ? std::shared_ptr<Texture>() : Assets::Load<Texture>(name);
        }
        default: return float(reader.Double());
    }
}

BlendMode ReadBlend(JsonReader& reader) {
    const std::string_view name = reader.Text();
    if (name == "Alpha") return BlendMode::Alpha;
    if (name == "Add") return BlendMode::Add;
    if (name == "Multiply") return BlendMode::Multiply;
    reader.Fail("A shader blends by Alpha, Add or Multiply.");
}

void ReadFact(Shader& shader, std::string_view fact, JsonReader& reader) {
    if (fact == "Lit") shader.IsLit = reader.Bool();
    else if (fact == "PerPixel") shader.IsPerPixel = reader.Bool();
    else if (fact == "DepthWrite") shader.WritesDepth = reader.Bool();
    else if (fact == "Queue") shader.Queue = reader.Int32();
    else if (fact == "Blend") shader.Mode = ReadBlend(reader);
    else if (fact == "Properties")
        reader.Object([&](std::string_view property) {
            const std::string name(property);
            shader.Properties.emplace_back(name, ReadProperty(reader, false));
        });
    else reader.Fail("A shader has no such fact.");
}

}  // namespace

std::shared_ptr<Shader> Shader::Load(const std::string& name) {
    const std::string file = "shaders/" + name + ".shader", text = Assets::Read(file);
    const std::size_t end = text.find("*/");
    if (!text.starts_with("/*") || end == text.npos)
        throw SerializationError(file + ": a shader begins with its facts in a comment.");
    auto shader = std::make_shared<Shader>();
    shader->Name = name;
    // Empty lines replace the comment, so that the line numbers in the compiler's messages are those of the file.
    shader->Code =
        std::string(std::size_t(std::ranges::count(text.substr(0, end), '\n')), '\n') + text.substr(end + 2);
    ReadJson(std::string_view(text).substr(2, end - 2),
             [&](JsonReader& reader) {
                 reader.Object([&](std::string_view fact) { ReadFact(*shader, fact, reader); });
             },
             {.Source = file, .Whole = text});
    return shader;
}

Material::Material(const std::string& shader) : code_(Assets::Load<Shader>(shader)) {
    Queue = code_->Queue;
    for (const auto& [name, first] : code_->Properties) values_.push_back(first);
    places_.assign(values_.size(), {1, 1, 0, 0});
}

std::shared_ptr<Material> Material::Load(const std::string& name) {
    const std::string file = "materials/" + name + ".json", text = Assets::Read(file);
    std::shared_ptr<Material> material;
    const auto read = [&](JsonReader& reader) {
        reader.Object([&](std::string_view memberName) {
            const std::string member(memberName);
            if (member == "Shader") material = std::make_shared<Material>(std::string(reader.Text()));
            else if (material) material->Read(member, reader);
            else reader.Fail("A material begins with its Shader.");
        });
        if (!material) reader.Fail("A material names its Shader.");
    };
    if (!RunGuarded([&] { ReadJson(text, read, {.Source = file}); }, [&] { return "material " + name; }))
        material = std::make_shared<Material>(plainShader);
    material->Name = name;
    return material;
}

void Material::Read(std::string_view member, JsonReader& reader) {
    constexpr std::string_view place = "_ST";
    if (member == "Queue") {
        Queue = reader.Int32();
    } else if (member.ends_with(place) && Has(member.substr(0, member.size() - place.size()))) {
        CodecFor<glm::vec4>::Read(
            reader, places_[std::size_t(IndexOf(member.substr(0, member.size() - place.size())))]);
    } else if (const int index = IndexOf(member); index >= 0) {
        Property& value = values_[std::size_t(index)];
        value = ReadProperty(reader, std::holds_alternative<glm::vec4>(value));
    } else {
        reader.Fail("The shader has no property " + std::string(member) + ".");
    }
}

int Material::IndexOf(std::string_view property) const {
    const auto& properties = code_->Properties;
    const auto found = std::ranges::find(properties, property, &std::pair<std::string, Property>::first);
    return found == properties.end() ? -1 : int(found - properties.begin());
}

glm::vec4 Material::TextureTransform(std::string_view texture) const {
    const int index = IndexOf(texture);
    return index < 0 ? glm::vec4(1, 1, 0, 0) : places_[std::size_t(index)];
}

void Material::SetTextureTransform(std::string_view texture, glm::vec4 place) {
    if (const int index = IndexOf(texture); index >= 0) places_[std::size_t(index)] = place;
}

}  // namespace kestrova
