#pragma once

#include "engine/render/renderers.h"

namespace kestrova {

/// One thing that a camera sees.
struct DrawItem {
    std::uint64_t Order;  // items are drawn by it
    const Renderer* What;
    const Material* Look;
    const Mesh* Shape;          // none for quads
    const QuadRenderer* Quads;  // none for meshes
    int Slot;
    int FirstBone;  // among the rows of the frame; -1: none
};

/// Neighbours that one call to the card draws.
struct DrawBatch {
    static constexpr int AllSlots = -1;

    const Material* Look;
    const Mesh* Shape;
    int Slot;
    bool IsSkinned;
    bool IsSolid;
    int FirstRow = 0;  // of the objects, in DrawBatches::Rows
    int Count = 0;     // objects or quads
    int FirstQuad = 0;
    std::optional<Mesh::Slot> Piece{};  // of the shape, when not all of it is seen

    Mesh::Slot Triangles() const {
        if (Piece) return *Piece;
        return Slot == AllSlots ? Mesh::Slot{0, std::uint32_t(Shape->Indices.size())}
                                : Shape->Slots[std::size_t(Slot)];
    }
};

/// What a pass draws, in the form in which the card reads it.
class DrawBatches {
public:
    // Three of its matrix, its tint, its texture shift and first bone.
    static constexpr int RowsPerObject = 5;

    /// Begins with the rows of all bones.
    void Clear(std::span<const glm::vec4> bones);
    /// The items must be in drawing order.
    std::vector<DrawBatch> Add(std::span<const DrawItem> items);

    std::vector<glm::vec4> Rows;
    std::vector<QuadRenderer::Vertex> Quads;

private:
    void AddObject(const DrawItem& item);
};

}  // namespace kestrova
