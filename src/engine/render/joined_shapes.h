#pragma once

#include "engine/render/draw_batches.h"

namespace kestrova {

/// Small solid things of one material that are seen together become one shape, which costs the card one call. Each of
/// them goes on moving by itself: its corners know its row among the pass's objects.
class JoinedShapes {
public:
    void Join(std::vector<DrawBatch>& batches);
    void ForgetUnused();  // once a frame

private:
    using Batches = std::span<const DrawBatch>;
    /// Some things that are alike.
    struct Part {
        std::uint64_t Shape;
        int Revision, Slot, Count;
        int FirstObject;  // counted from the first part's
        auto operator<=>(const Part&) const = default;
    };
    using Parts = std::vector<Part>;
    struct Joined {
        std::shared_ptr<const Mesh> Shape;  // none until the parts are seen together again
        std::vector<std::uint32_t> Ends{};  // of each part's triangles
        int UnusedFrames = 0;
    };
    /// Neighbours who stand in a joined shape in the same order.
    struct Piece {
        const Joined* Of = nullptr;
        std::size_t Count = 1;  // of parts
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
