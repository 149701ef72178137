#pragma once

#include "engine/render/texture.h"
#include "engine/templates/fields.h"

#include <variant>

namespace kestrova {

class JsonReader;

enum class BlendMode { Off, Alpha, Add, Multiply };
using Property = std::variant<float, glm::vec4, std::shared_ptr<Texture>>;

/// A shader from assets/shaders/<name>.shader. The file contains its settings as JSON in a comment, then the function
/// Shade.
struct Shader : CardResource {
    std::string Name;
    std::string Code;
    bool IsLit = false;
    bool IsPerPixel = false;  // lighting per pixel instead of per vertex, for gloss and normal maps
    bool WritesDepth = true;
    int Queue = 2000;  // drawing order; materials below 2500 are solid, the others transparent
    BlendMode Mode = BlendMode::Off;
    std::vector<std::pair<std::string, Property>> Properties;  // with their default values

    static std::shared_ptr<Shader> Load(const std::string& name);  // call Assets::Load, which caches it
};

/// A shader and the values of its properties, from assets/materials/<name>.json. A change affects all renderers that
/// share the material.
class Material {
public:
    explicit Material(const std::string& shader);
    static std::shared_ptr<Material> Load(const std::string& name);  // call Assets::Load, which caches it

    std::string Name;
    int Queue;
    std::shared_ptr<const Shader> Code() const { return code_; }

    bool Has(std::string_view property) const { return IndexOf(property) >= 0; }
    /// T is float, Color, glm::vec4 or std::shared_ptr<Texture>. If the shader has no such property, Get returns T()
    /// and Set does nothing.
    template <class T>
    T Get(std::string_view property) const;
    template <class T>
    void Set(std::string_view property, const T& value);
    /// Scale x, scale y, offset x and offset y of a texture such as "_MainTex".
    glm::vec4 TextureTransform(std::string_view texture) const;
    void SetTextureTransform(std::string_view texture, glm::vec4 place);

    // In the order of the shader's properties.
    const std::vector<Property>& Values() const { return values_; }
    const std::vector<glm::vec4>& TextureTransforms() const { return places_; }

private:
    template <class T>
    using Stored = std::conditional_t<std::is_same_v<T, Color>, glm::vec4, T>;
    int IndexOf(std::string_view property) const;  // -1 if there is no such property
    void Read(std::string_view member, JsonReader& reader);

    std::shared_ptr<const Shader> code_;
    std::vector<Property> values_;
    std::vector<glm::vec4> places_;
};

template <class T>
T Material::Get(std::string_view property) const {
    const int index = IndexOf(property);
    const Stored<T>* const value = index < 0 ? nullptr : std::get_if<Stored<T>>(&values_[std::size_t(index)]);
    return value ? T(*value) : T();
}

template <class T>
void Material::Set(std::string_view property, const T& value) {
    const int index = IndexOf(property);
    if (index >= 0 && std::holds_alternative<Stored<T>>(values_[std::size_t(index)]))
        values_[std::size_t(index)] = Stored<T>(value);
}

}  // namespace kestrova
