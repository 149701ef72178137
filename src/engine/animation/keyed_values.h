#pragma once

#include <vector>

namespace kestrova {

/// Values that move together from key to key. Motion flows through the keys, never beyond them, and eases at turning
/// points and ends by itself: authors only say when and where.
class KeyedValues {
public:
    /// What follows the last key. Turned: a rotation that comes home after a full turn, with all signs changed.
    enum class Seam { Ends, Loops, LoopsTurned };
    enum class Pace { Eased, Straight };

    /// `values` holds the same number of values for each time; the times rise.
    KeyedValues(std::vector<float> times, std::vector<float> values, Seam seam, Pace pace = Pace::Eased);

    void Sample(float time, float* out) const;  // beyond the keys: the first or the last
    int Width() const { return width_; }
    float Length() const { return times_.back(); }

private:
    void FindSlopes(Seam seam);

    int width_;
    std::vector<float> times_;
    std::vector<float> values_;
    std::vector<float> slopes_;  // none: straight from key to key
};

}  // namespace kestrova
