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
    /// Which things the shape is made of, in five numbers each.
    using Parts = std::vector<std::uint64_t>;
    struct Joined {
        std::shared_ptr<const Mesh> Shape;  // none until the parts are seen together again
        int UnusedFrames = 0;
    };
    const Mesh* ShapeOf(std::span<const DrawBatch> batches);

    std::map<Parts, Joined> joined_;
};

}  // namespace kestrova
