#pragma once

#include <cstdint>
#include <vector>

namespace kestrova {

/// 16-bit samples. Those of several channels are interleaved.
struct Sound {
    static constexpr int Rate = 44100;

    int Channels = 1;
    std::vector<std::int16_t> Samples;

    float Length() const { return static_cast<float>(Samples.size()) / static_cast<float>(Channels * Rate); }
};

}  // namespace kestrova
