#include "engine/render/joined_shapes.h"

namespace kestrova {

namespace {

constexpr std::size_t mostCornersEach = 8192;  // vertices; larger batches get a draw call of their own
constexpr std::size_t mostCorners = 65536;     // vertices that 16-bit indices can address
constexpr int mostObjects = 256;               // objects that a vertex can distinguish with 8 bits
// A new combination that can be drawn with at most this number of existing pieces is not joined in its first frame.
constexpr std::size_t mostPieces = 4;
// Frames without use before a joined shape is deleted. A swaying camera soon shows the same objects again.
constexpr int framesKept = 30;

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

JoinedShapes::Parts JoinedShapes::PartsOf(Batches batches) {
    Parts parts;
    for (const DrawBatch& each : batches)
        parts.push_back({.Shape = each.Shape->Id,
                         .Revision = int(each.Shape->Revision),
                         .Slot = each.Slot,
                         .Count = each.Count,
                         .FirstObject = ObjectsBetween(batches.front(), each)});
    return parts;
}

JoinedShapes::Joined JoinedShapes::Make(Batches batches, const Parts& parts) {
    const auto shape = std::make_shared<Mesh>();
    Joined joined{.Shape = shape};
    std::size_t corners = 0;
    for (const DrawBatch& each : batches) corners += CornersOf(each);
    shape->Vertices.reserve(corners);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Append(batches[i], parts[i].FirstObject, *shape);
        joined.Ends.push_back(std::uint32_t(shape->Indices.size()));
    }
    return joined;
}

void JoinedShapes::Join(std::vector<DrawBatch>& batches) {
    std::vector<DrawBatch> drawn;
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
        drawn.push_back(*first);
        if (next - first == 1) continue;
        const Batches together{first, next};
        const Parts parts = PartsOf(together);
        const auto [known, isNew] = joined_.try_emplace(parts);
        Joined& joined = known->second;
        joined.UnusedFrames = 0;
        // A new combination is drawn in pieces at first, and only joined if it is visible again in a later frame. While
        // the camera moves, joining would cost more than it saves. With many pieces it is joined at once.
        if (isNew) {
            drawn.pop_back();
            const std::size_t before = drawn.size();
            AddPieces(together, parts, drawn);
            if (drawn.size() - before <= mostPieces) continue;
            drawn.erase(drawn.begin() + std::ptrdiff_t(before), drawn.end());
            drawn.push_back(*first);
        }
        if (!joined.Shape) joined = Make(together, parts);
        drawn.back().Shape = joined.Shape.get();
        drawn.back().Slot = DrawBatch::AllSlots;
        drawn.back().Count = 1;
    }
    batches = std::move(drawn);
}

JoinedShapes::Piece JoinedShapes::FindIn(const Joined& joined, const Parts& itsParts,
                                         std::span<const Part> parts) {
    const auto isSame = [](const Part& a, const Part& b, int shift) {
        return a.Shape == b.Shape && a.Revision == b.Revision && a.Slot == b.Slot && a.Count == b.Count &&
               a.FirstObject + shift == b.FirstObject;
    };
    Piece longest;
    for (std::size_t first = 0; first < itsParts.size(); ++first) {
        const int shift = parts.front().FirstObject - itsParts[first].FirstObject;
        std::size_t count = 0;
        while (count < parts.size() && first + count < itsParts.size() &&
               isSame(itsParts[first + count], parts[count], shift))
            ++count;
        if (count <= longest.Count) continue;
        const std::uint32_t begin = first ? joined.Ends[first - 1] : 0;
        longest = {
            &joined, count, {begin, joined.Ends[first + count - 1] - begin}, itsParts[first].FirstObject};
    }
    return longest;
}

/// Draws a new combination of parts with pieces of existing joined shapes. Most parts were visible a moment ago, and
/// only a few objects have come into view or left it.
void JoinedShapes::AddPieces(Batches batches, const Parts& parts, std::vector<DrawBatch>& drawn) const {
    for (std::size_t next = 0; next < parts.size();) {
        Piece longest;
        for (const auto& [itsParts, joined] : joined_) {
            if (!joined.Shape) continue;
            const Piece found = FindIn(joined, itsParts, std::span(parts).subspan(next));
            if (found.Count > longest.Count) longest = found;
        }
        drawn.push_back(batches[next]);
        if (longest.Of) {
            DrawBatch& piece = drawn.back();
            piece.Shape = longest.Of->Shape.get();
            piece.Piece = longest.Triangles;
            piece.Count = 1;
            piece.FirstRow -= longest.FirstObject * DrawBatches::RowsPerObject;
        }
        next += longest.Count;
    }
}

void JoinedShapes::ForgetUnused() {
    for (auto& [parts, joined] : joined_) ++joined.UnusedFrames;
    std::erase_if(joined_, [](const auto& entry) { return entry.second.UnusedFrames > framesKept; });
}

}  // namespace kestrova
