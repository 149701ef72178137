#pragma once

#include <vector>

namespace kestrova {

/// Interpolates values, e.g. x, y and z, between keys. The curve is smooth, never overshoots the keys, and slows down
/// at turning points and ends.
class KeyedValues {
public:
    /// What follows the last key. LoopsTurned is for a quaternion whose signs are all inverted after a full turn.
    enum class Seam { Ends, Loops, LoopsTurned };
    enum class Pace { Eased, Straight };

    /// `values` contains the same number of values for each time. The times must increase.
    KeyedValues(std::vector<float> times, std::vector<float> values, Seam seam, Pace pace = Pace::Eased);

    /// Writes the values at `time`. Before the first key they are the first key's values, after the last key the last
    /// key's values.
    void Sample(float time, float* out) const;
    int Width() const { return width_; }
    float Length() const { return times_.back(); }

private:
    void FindSlopes(Seam seam);

    int width_;
    std::vector<float> times_;
    std::vector<float> values_;
    std::vector<float> slopes_;  // empty: linear interpolation
};

}  // namespace kestrova
