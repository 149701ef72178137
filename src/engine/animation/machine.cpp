#include "engine/animation/machine.h"

namespace kestrova {

bool Machine::Condition::IsMet(const std::vector<float>& values) const {
    const float value = values[Parameter];
    switch (Is) {
        case Test::Equal: return value == Value;
        case Test::Unequal: return value != Value;
        case Test::Above: return value > Value;
        case Test::Below: return value < Value;
    }
    return false;
}

Machine::State::Mix Machine::State::MixFor(const std::vector<float>& values) const {
    if (BlendBy < 0 || Clips.size() < 2) return {Clips[0].Shown, Clips[0].Shown, 0};
    const float value = values[BlendBy];
    std::size_t next = 1;
    while (next + 1 < Clips.size() && value > Clips[next].Value) ++next;
    const ClipAt &low = Clips[next - 1], &high = Clips[next];
    return {low.Shown, high.Shown, std::clamp((value - low.Value) / (high.Value - low.Value), 0.f, 1.f)};
}

int Machine::Find(NameHash parameter) const {
    const auto found = std::ranges::find(Parameters, parameter, &Parameter::Hash);
    return found == Parameters.end() ? -1 : static_cast<int>(found - Parameters.begin());
}

}  // namespace kestrova
