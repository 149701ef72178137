#include "engine/render/joined_shapes.h"

namespace kestrova {

namespace {

constexpr std::size_t mostCornersEach = 8192;  // larger ones are worth a call of their own
constexpr std::size_t mostCorners = 65536;     // what the numbers of a shape's triangles can name
constexpr int mostObjects = 256;               // likewise those of its corners
constexpr int framesKept = 30;                 // a camera that sways brings the same things back

std::size_t CornersOf(const DrawBatch& batch) {
    return std::size_t(batch.Count) * batch.Shape->Vertices.size();
}

bool CanJoin(const DrawBatch& batch) {
    return batch.Shape && batch.IsSolid && !batch.IsSkinned && CornersOf(batch) <= mostCornersEach;
}

int ObjectsBetween(const DrawBatch& first, const DrawBatch& last) {
    return (last.FirstRow - first.FirstRow) / DrawBatches::RowsPerObject;
}

void Append(const DrawBatch& batch, int firstObject, Mesh& joined) {
    const auto [first, count] = batch.Triangles();
    for (int i = 0; i < batch.Count; ++i) {
        const std::size_t corner = joined.Vertices.size();
        for (Mesh::Vertex vertex : batch.Shape->Vertices) {
            vertex.Bones[Mesh::PartOfJoined] = std::uint8_t(firstObject + i);
            joined.Vertices.push_back(vertex);
        }
        for (std::size_t j = first; j < first + count; ++j)
            joined.Indices.push_back(std::uint16_t(corner + batch.Shape->Indices[j]));
    }
}

}  // namespace

void JoinedShapes::Join(std::vector<DrawBatch>& batches) {
    std::vector<DrawBatch> left;
    for (auto next = batches.begin(); next != batches.end();) {
        const auto first = next++;
        std::size_t corners = 0;
        const auto fits = [&](const DrawBatch& batch) {
            return CanJoin(batch) && batch.Look == first->Look && corners + CornersOf(batch) <= mostCorners &&
                   ObjectsBetween(*first, batch) + batch.Count <= mostObjects;
        };
        if (fits(*first)) {
            corners = CornersOf(*first);
            for (; next != batches.end() && fits(*next); ++next) corners += CornersOf(*next);
        }
        const Mesh* const shape = next - first > 1 ? ShapeOf({first, next}) : nullptr;
        if (!shape) {
            left.insert(left.end(), first, next);
            continue;
        }
        left.push_back(*first);
        left.back().Shape = shape;
        left.back().Slot = DrawBatch::AllSlots;
        left.back().Count = 1;
    }
    batches = std::move(left);
}

/// None for parts that nobody has seen together yet: while a camera flies past, making shapes would cost more than it
/// saves.
const Mesh* JoinedShapes::ShapeOf(std::span<const DrawBatch> batches) {
    Parts parts;
    for (const DrawBatch& each : batches)
        for (const std::uint64_t number :
             {each.Shape->Id, std::uint64_t(each.Shape->Revision), std::uint64_t(each.Slot),
              std::uint64_t(ObjectsBetween(batches.front(), each)), std::uint64_t(each.Count)})
            parts.push_back(number);
    const auto [known, isNew] = joined_.try_emplace(std::move(parts));
    Joined& joined = known->second;
    joined.UnusedFrames = 0;
    if (!isNew && !joined.Shape) {
        const auto shape = std::make_shared<Mesh>();
        for (const DrawBatch& each : batches) Append(each, ObjectsBetween(batches.front(), each), *shape);
        joined.Shape = shape;
    }
    return joined.Shape.get();
}

void JoinedShapes::ForgetUnused() {
    for (auto& [parts, joined] : joined_) ++joined.UnusedFrames;
    std::erase_if(joined_, [](const auto& entry) { return entry.second.UnusedFrames > framesKept; });
}

}  // namespace kestrova
