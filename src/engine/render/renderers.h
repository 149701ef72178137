#pragma once

#include "engine/core.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"

namespace kestrova {

glm::mat4 ToMatrix(const Transform& pose);

/// The base class of components that cameras draw.
class Renderer : public Component {
    COMPONENT(Renderer, Component)
    /// One material for each slot of the shape; slots without one use the first material. Materials are shared, so a
    /// change affects all renderers that use them.
    FIELD(std::vector<std::shared_ptr<Material>>, Materials)
    FIELD(bool, CastsShadow, true)
    FIELD(Color, Tint, 1.f, 1.f, 1.f, 1.f)  // colours only this renderer; doesn't need OwnMaterial
    FIELD(glm::vec2, TextureShift, 0, 0)    // only for this renderer, e.g. to select a face from a texture

    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }

    virtual Bounds WorldBounds() const = 0;
    bool IsVisible() const { return isVisible_; }  // whether a camera saw it in the last frame
    /// A copy of the material for this renderer alone. The first call creates it, later calls return it.
    Material& OwnMaterial(int slot = 0);

protected:
    void FillMaterials(std::size_t slots);

private:
    friend class Rendering;
    static std::vector<Renderer*> all_;
    std::vector<std::shared_ptr<Material>> own_;
    bool isVisible_ = false;
};

/// Draws a model at its object's pose. "use": "Props/Crate.model" in a template creates one.
class MeshRenderer : public Renderer {
    COMPONENT(MeshRenderer, Renderer)
    FIELD(std::shared_ptr<Mesh>, Shape)

    void Created() override;
    Bounds WorldBounds() const override;
};

/// Draws a model that moves with its bones. Each bone is a child object, at any depth.
class SkinnedMeshRenderer : public MeshRenderer {
    COMPONENT(SkinnedMeshRenderer, MeshRenderer)
    std::vector<Handle<SceneObject>> Bones;  // in the mesh's order

    void Created() override;
    Bounds WorldBounds() const override;
};

/// Draws quads at world positions: flashes, tracers, marks on the ground. To change them, call Clear and Add in
/// LateFrame.
class QuadRenderer : public Renderer {
    COMPONENT(QuadRenderer, Renderer)
    struct Vertex {
        glm::vec3 Position;
        std::uint32_t Color;
        glm::vec2 Uv;
    };
    std::vector<Vertex> Vertices;  // four for each quad

    void Created() override { FillMaterials(1); }
    void Clear() { Vertices.clear(); }
    /// `right` and `up` are the vectors from the centre to the edges. `part` is the part of the texture to show: left,
    /// top, right, bottom.
    void Add(glm::vec3 centre, glm::vec3 right, glm::vec3 up, const Color& color,
             glm::vec4 part = {0, 0, 1, 1});
    Bounds WorldBounds() const override;
};

}  // namespace kestrova
