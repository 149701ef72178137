#pragma once

#include "engine/render/renderers.h"

namespace kestrova {

/// A renderer, or one of its material slots, that a camera draws.
struct DrawItem {
    std::uint64_t Order;  // sort key for the drawing order
    const Renderer* What;
    const Material* Look;
    const Mesh* Shape;          // null for quads
    const QuadRenderer* Quads;  // null for meshes
    int Slot;
    int FirstBone;  // index in DrawBatches::Rows; -1: no bones
};

/// Successive items that need only one draw call.
struct DrawBatch {
    static constexpr int AllSlots = -1;

    const Material* Look;
    const Mesh* Shape;
    int Slot;
    bool IsSkinned;
    bool IsSolid;
    int FirstRow = 0;  // index of the first object's rows in DrawBatches::Rows
    int Count = 0;     // number of objects or quads
    int FirstQuad = 0;
    std::optional<Mesh::Slot> Piece{};  // the part of a joined shape to draw; empty: the whole Slot

    Mesh::Slot Triangles() const {
        if (Piece) return *Piece;
        return Slot == AllSlots ? Mesh::Slot{0, std::uint32_t(Shape->Indices.size())}
                                : Shape->Slots[std::size_t(Slot)];
    }
};

/// The data of a drawing pass, in the form that the shaders read.
class DrawBatches {
public:
    // Each object has three rows with its matrix, one with its tint, and one with its texture shift and first bone.
    static constexpr int RowsPerObject = 5;

    /// Starts a new pass. `bones` contains the rows of all bones' matrices, with which Rows then begins.
    void StartPass(std::span<const glm::vec4> bones);
    /// The items must be in drawing order.
    std::vector<DrawBatch> Add(std::span<const DrawItem> items);

    std::vector<glm::vec4> Rows;
    std::vector<QuadRenderer::Vertex> Quads;

private:
    void AddObject(const DrawItem& item);
};

}  // namespace kestrova
