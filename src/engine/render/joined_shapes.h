#pragma once

#include "engine/render/draw_batches.h"

namespace kestrova {

/// Joins small solid objects of the same material into one shape, which needs only one draw call. The objects can still
/// move separately, because each vertex contains the number of its object.
class JoinedShapes {
public:
    void Join(std::vector<DrawBatch>& batches);
    void ForgetUnused();  // call it once a frame

private:
    using Batches = std::span<const DrawBatch>;
    /// One batch in a joined shape: `Count` objects with the same mesh.
    struct Part {
        std::uint64_t Shape;
        int Revision, Slot, Count;
        /// Index of this part's first object, counted from the first object of the first part.
        int FirstObject;
        auto operator<=>(const Part&) const = default;
    };
    using Parts = std::vector<Part>;
    struct Joined {
        std::shared_ptr<const Mesh> Shape;  // null until the parts are visible together in a second frame
        std::vector<std::uint32_t> Ends{};  // for each part, the end of its triangles in the shape's indices
        int UnusedFrames = 0;
    };
    /// Successive parts that an existing joined shape contains in the same order.
    struct Piece {
        const Joined* Of = nullptr;
        std::size_t Count = 1;  // number of parts
        Mesh::Slot Triangles{};
        int FirstObject = 0;
    };

    static Parts PartsOf(Batches batches);
    static Joined Make(Batches batches, const Parts& parts);
    static Piece FindIn(const Joined& joined, const Parts& itsParts, std::span<const Part> parts);
    void AddPieces(Batches batches, const Parts& parts, std::vector<DrawBatch>& drawn) const;

    std::map<Parts, Joined> joined_;
};

}  // namespace kestrova
