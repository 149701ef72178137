#pragma once

#include "engine/core.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"

namespace kestrova {

glm::mat4 Matrix(const Transform& pose);

/// Something that cameras draw while it runs.
class Renderer : public Component {
    COMPONENT(Renderer, Component)
    /// One for each slot of the shape; missing ones are like the first. They are shared: a change shows everywhere.
    FIELD(std::vector<std::shared_ptr<Material>>, Materials)
    FIELD(bool, CastsShadow, true)
    FIELD(Color, Tint, 1.f, 1.f, 1.f, 1.f)  // of this renderer alone, free of cost
    FIELD(glm::vec2, TextureShift, 0, 0)    // likewise: which face of a sheet

    void Enabled() override { all_.push_back(this); }
    void Disabled() override { std::erase(all_, this); }

    virtual Bounds WorldBounds() const = 0;
    bool IsVisible() const { return isVisible_; }  // to any camera, in the last frame
    /// A material for this renderer alone: copied at the first call, then the same.
    Material& OwnMaterial(int slot = 0);

protected:
    void FillMaterials(std::size_t slots);

private:
    friend class Rendering;
    static std::vector<Renderer*> all_;
    std::vector<std::shared_ptr<Material>> own_;
    bool isVisible_ = false;
};

/// A model that stands where its object stands. "use": "Props/Crate.model" in a template makes one.
class MeshRenderer : public Renderer {
    COMPONENT(MeshRenderer, Renderer)
    FIELD(std::shared_ptr<Mesh>, Shape)

    void Created() override;
    Bounds WorldBounds() const override;
};

/// A model that follows the objects of its bones, which lie below.
class SkinnedMeshRenderer : public MeshRenderer {
    COMPONENT(SkinnedMeshRenderer, MeshRenderer)
    std::vector<Handle<SceneObject>> Bones;  // in the mesh's order

    void Created() override;
    Bounds WorldBounds() const override;
};

/// Quads that are made anew whenever they change, in LateFrame: flashes, tracers, marks on the ground. World places.
class QuadRenderer : public Renderer {
    COMPONENT(QuadRenderer, Renderer)
    struct Vertex {
        glm::vec3 Position;
        std::uint32_t Color;
        glm::vec2 Uv;
    };
    std::vector<Vertex> Vertices;  // four a quad

    void Created() override { FillMaterials(1); }
    void Clear() { Vertices.clear(); }
    /// `right` and `up` reach from the centre to the edges. `part` of the texture: left, top, right, bottom.
    void Add(glm::vec3 centre, glm::vec3 right, glm::vec3 up, const Color& color,
             glm::vec4 part = {0, 0, 1, 1});
    Bounds WorldBounds() const override;
};

}  // namespace kestrova
