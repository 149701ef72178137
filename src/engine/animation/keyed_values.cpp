#include "engine/animation/keyed_values.h"

namespace kestrova {

namespace {

/// The slope at a key between two spans. A weighted harmonic mean (Fritsch and Butland) avoids overshoot between keys.
/// At a turning point the slope is 0.
float SlopeBetween(float rateBefore, float spanBefore, float rateAfter, float spanAfter) {
    if (rateBefore * rateAfter <= 0) return 0;
    const float weightBefore = 2 * spanAfter + spanBefore, weightAfter = spanAfter + 2 * spanBefore;
    return (weightBefore + weightAfter) / (weightBefore / rateBefore + weightAfter / rateAfter);
}

}  // namespace

KeyedValues::KeyedValues(std::vector<float> times, std::vector<float> values, Seam seam, Pace pace)
    : width_(static_cast<int>(values.size() / times.size())),
      times_(std::move(times)),
      values_(std::move(values)) {
    if (pace == Pace::Eased && times_.size() > 1) FindSlopes(seam);
}

void KeyedValues::FindSlopes(Seam seam) {
    const std::size_t last = times_.size() - 1, width = static_cast<std::size_t>(width_);
    const auto rate = [&](std::size_t from, std::size_t value) {  // the slope from key `from` to the next one
        return (values_[(from + 1) * width + value] - values_[from * width + value]) /
               (times_[from + 1] - times_[from]);
    };
    slopes_.resize(values_.size());
    for (std::size_t key = 1; key < last; ++key)
        for (std::size_t i = 0; i < width; ++i)
            slopes_[key * width + i] = SlopeBetween(rate(key - 1, i), times_[key] - times_[key - 1],
                                                    rate(key, i), times_[key + 1] - times_[key]);
    if (seam == Seam::Ends) return;
    const float sign = seam == Seam::LoopsTurned ? -1.f : 1.f;
    for (std::size_t i = 0; i < width; ++i) {
        const float slope = SlopeBetween(sign * rate(last - 1, i), times_[last] - times_[last - 1],
                                         rate(0, i), times_[1] - times_[0]);
        slopes_[i] = slope;
        slopes_[last * width + i] = sign * slope;
    }
}

void KeyedValues::Sample(float time, float* out) const {
    const std::size_t width = static_cast<std::size_t>(width_);
    const auto next = std::ranges::upper_bound(times_, time);
    if (next == times_.begin() || next == times_.end()) {
        std::copy_n(next == times_.begin() ? values_.begin() : values_.end() - width_, width, out);
        return;
    }
    const std::size_t key = static_cast<std::size_t>(next - times_.begin()) - 1;
    const float span = times_[key + 1] - times_[key], t = (time - times_[key]) / span;
    const float* from = &values_[key * width];
    const float* to = from + width;
    if (slopes_.empty()) {
        for (std::size_t i = 0; i < width; ++i) out[i] = from[i] + (to[i] - from[i]) * t;
        return;
    }
    // Cubic Hermite interpolation.
    const float arrived = t * t * (3 - 2 * t);
    const float leave = t * (1 - t) * (1 - t) * span, arrive = t * t * (t - 1) * span;
    const float* slopeFrom = &slopes_[key * width];
    const float* slopeTo = slopeFrom + width;
    for (std::size_t i = 0; i < width; ++i)
        out[i] = from[i] + (to[i] - from[i]) * arrived + slopeFrom[i] * leave + slopeTo[i] * arrive;
}

}  // namespace kestrova
