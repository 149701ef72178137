#pragma once

#include "engine/render/mesh.h"
#include "engine/render/model_shapes.h"

namespace kestrova {

/// A triangle of a model that is not baked yet. Lengths are in centimetres.
struct ModelTriangle {
    struct Corner {
        glm::vec3 Place;
        glm::vec3 Color;
        glm::vec2 Uv{0};
        ModelSkin Skin;
    };
    std::array<Corner, 3> Corners;
    int Slot = 0;
    float Smooth = 50;       // degrees; edges with a larger angle stay sharp
    bool IsGlowing = false;  // e.g. a lamp or a screen
    bool IsFlat = false;     // has no ambient occlusion
    glm::vec3 Normal{0};
    float Area = 0;
};

/// Reads a model's text and the models that it uses. Adds their bones and points to `mesh`. With a detail below 1,
/// round shapes get fewer sides and small bevels are left out. Throws ArgumentError for a mistake:
/// "Props/Crate.model:12: unknown word 'trun'".
std::vector<ModelTriangle> ReadModel(const std::string& name, Mesh& mesh, float detail);
std::vector<ModelTriangle> ReadModelText(const std::string& text, Mesh& mesh, float detail);
/// When the model's text, or that of a model that it uses, was last changed. Each file is read once until
/// ForgetChangesOfModels, because that is slow on some disks.
std::filesystem::file_time_type LastChangeOfModel(const std::string& name);
void ForgetChangesOfModels();

/// Makes a mesh from a model's text and calculates its normals and ambient occlusion. This can take seconds, so the
/// build does it.
std::shared_ptr<Mesh> BakeModel(const std::string& name);
std::shared_ptr<Mesh> BakeModelText(const std::string& text);

}  // namespace kestrova
