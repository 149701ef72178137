#pragma once

#include <cstdint>
#include <vector>

namespace kestrova {

/// The base of meshes, textures and shaders. The graphics card keeps a copy for each Id. It frees the copy in the next
/// frame after the resource is destroyed.
class CardResource {
public:
    CardResource(const CardResource&) = delete;
    CardResource& operator=(const CardResource&) = delete;

    const std::uint64_t Id = ++lastId_;
    std::uint32_t Revision = 0;  // increase it after a change, so that the card's copy is updated

    /// Ids of destroyed resources; the graphics card frees their copies and clears the list.
    static std::vector<std::uint64_t> Released;

protected:
    CardResource() = default;
    ~CardResource();

private:
    static inline std::uint64_t lastId_ = 0;
};

}  // namespace kestrova
