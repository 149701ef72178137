#pragma once

#include "engine/render/mesh.h"
#include "engine/render/model_shapes.h"

namespace kestrova {

/// A triangle of a model while it is made. Centimetres.
struct ModelTriangle {
    struct Corner {
        glm::vec3 Place;
        glm::vec3 Color;
        glm::vec2 Uv{0};
        ModelSkin Skin;
    };
    std::array<Corner, 3> Corners;
    int Slot = 0;
    float Smooth = 50;       // degrees: sharper edges stay sharp
    bool IsGlowing = false;  // a lamp, a screen
    bool IsFlat = false;     // not shaded by what stands near
    glm::vec3 Normal{0};
    float Area = 0;
};

/// Reads a model's text with all that it uses. Bones and points go into `mesh`. With a detail below 1 round things get
/// fewer sides and small edges are not cut. Mistakes are ArgumentErrors: "Props/Crate.model:12: unknown word 'trun'".
std::vector<ModelTriangle> ReadModel(const std::string& name, Mesh& mesh, float detail);
std::vector<ModelTriangle> ReadModelText(const std::string& text, Mesh& mesh, float detail);
/// When the text, or one that it uses, was last written.
std::filesystem::file_time_type LastChangeOfModel(const std::string& name);

/// The model with normals and with soft shade in its corners. Takes up to seconds, so the build does it.
std::shared_ptr<Mesh> BakeModel(const std::string& name);
std::shared_ptr<Mesh> BakeModelText(const std::string& text);

}  // namespace kestrova
