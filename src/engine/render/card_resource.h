#pragma once

#include <cstdint>
#include <vector>

namespace kestrova {

/// Something of which the graphics card keeps a copy under this number. The copy goes with the next frame.
class CardResource {
public:
    CardResource(const CardResource&) = delete;
    CardResource& operator=(const CardResource&) = delete;

    const std::uint64_t Id = ++lastId_;
    std::uint32_t Revision = 0;  // raise it after a change, and the card's copy follows

    static std::vector<std::uint64_t> Released;  // the card empties it

protected:
    CardResource() = default;
    ~CardResource();

private:
    static inline std::uint64_t lastId_ = 0;
};

}  // namespace kestrova
