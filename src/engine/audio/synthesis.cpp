#include "engine/audio/synthesis.h"

#include <numbers>

namespace kestrova {

namespace {

constexpr float Rate = Sound::Rate;

std::size_t SampleCount(float seconds) { return static_cast<std::size_t>(std::max(0.f, seconds) * Rate); }

/// The sine of a phase from 0 to 1, read from a table.
float SineOf(float phase) {
    constexpr int steps = 2048;
    static const std::vector<float> table = [] {
        std::vector<float> made(steps + 2);
        for (std::size_t i = 0; i < made.size(); ++i)
            made[i] = static_cast<float>(std::sin(2 * std::numbers::pi * static_cast<double>(i) / steps));
        return made;
    }();
    const float place = phase * steps;
    const int index = static_cast<int>(place);
    return table[index] + (table[index + 1] - table[index]) * (place - static_cast<float>(index));
}

/// Smooths the jump of a saw or square wave over two samples (PolyBLEP). A sharp jump causes audible aliasing.
float RoundedJump(float phase, float step) {
    if (phase < step) {
        const float after = phase / step - 1;
        return -after * after;
    }
    if (phase > 1 - step) {
        const float before = (phase - 1) / step + 1;
        return before * before;
    }
    return 0;
}

/// White noise from an Xorshift generator, which is fast and has no audible patterns.
class WhiteNoise {
public:
    explicit WhiteNoise(std::uint32_t seed) : state_(seed * 2654435761u | 1) {}
    float Next() {
        state_ ^= state_ << 13;
        state_ ^= state_ >> 17;
        state_ ^= state_ << 5;
        return static_cast<float>(static_cast<std::int32_t>(state_)) / 2147483648.f;
    }

private:
    std::uint32_t state_;
};

/// A low-pass, high-pass and band-pass filter with 12 dB per octave. It stays stable while the frequency changes.
class Filter {
public:
    void Set(float hertz, float damping = std::numbers::sqrt2_v<float>) {
        const float g = std::tan(std::numbers::pi_v<float> * std::clamp(hertz, 5.f, Rate * 0.45f) / Rate);
        damping_ = damping;
        a_ = 1 / (1 + g * (g + damping));
        b_ = g * a_;
        c_ = g * b_;
    }
    float Low(float in) {
        Run(in);
        return low_;
    }
    float High(float in) {
        Run(in);
        return in - damping_ * band_ - low_;
    }
    /// The frequency itself passes unchanged.
    float Band(float in) {
        Run(in);
        return damping_ * band_;
    }

private:
    void Run(float in) {
        const float rest = in - second_;
        band_ = a_ * first_ + b_ * rest;
        low_ = second_ + b_ * first_ + c_ * rest;
        first_ = 2 * band_ - first_;
        second_ = 2 * low_ - second_;
    }
    float damping_ = 0, a_ = 0, b_ = 0, c_ = 0, first_ = 0, second_ = 0, band_ = 0, low_ = 0;
};

/// A plucked string (Karplus-Strong): a loop of noise that gets smoother in each round.
class StringLoop {
public:
    StringLoop(float hertz, WhiteNoise& hiss) {
        const float period = Rate / std::clamp(hertz, 20.f, 8000.f);
        held_.resize(static_cast<std::size_t>(period));
        // The loop has a whole number of samples, so reading it at this speed gives the exact pitch.
        speed_ = (static_cast<float>(held_.size()) + 0.5f) / period;
        float smooth = 0;
        for (float& each : held_) each = smooth = smooth * 0.4f + hiss.Next() * 0.6f;
        // The loop keeps its mean for ever: each note would push the whole sound away from zero.
        const float mean =
            std::accumulate(held_.begin(), held_.end(), 0.f) / static_cast<float>(held_.size());
        for (float& each : held_) each -= mean;
    }
    float Next() {
        for (share_ += speed_; share_ >= 1; share_ -= 1) {
            before_ = now_;
            now_ = Turn();
        }
        return before_ + (now_ - before_) * share_;
    }

private:
    float Turn() {
        const std::size_t next = place_ + 1 == held_.size() ? 0 : place_ + 1;
        const float out = held_[place_];
        held_[place_] = 0.498f * (out + held_[next]);
        place_ = next;
        return out;
    }
    Samples held_;
    std::size_t place_ = 0;
    float speed_, share_ = 0, before_ = 0, now_ = 0;
};

/// Synthesises one layer of a sound.
class LayerVoice {
public:
    LayerVoice(const SoundLayer& layer, float pitch, std::uint32_t seed)
        : layer_(layer),
          pitch_(pitch),
          whole_(layer.Attack + layer.Hold + layer.Decay),
          hiss_(seed),
          resonances_(layer.Resonances.size()) {
        if (layer.Wave == Wave::Pluck) string_.emplace(pitch * layer.Tone.From, hiss_);
        high_.Set(layer.High);
    }

    void AddTo(Samples& out, std::size_t at, float gain) {
        const std::size_t count = SampleCount(whole_);
        if (out.size() < at + count) out.resize(at + count);
        for (std::size_t start = 0; start < count; start += Block) {
            UpdatePitchAndFilter(static_cast<float>(start) / Rate);
            const std::size_t end = std::min(start + Block, count);
            for (std::size_t i = start; i < end; ++i) {
                // A short fade at the end avoids a click.
                const float fade = std::min(1.f, static_cast<float>(count - i) / 200);
                out[at + i] += Next() * StrengthAt(static_cast<float>(i) / Rate) * fade * gain;
            }
        }
    }

private:
    static constexpr std::size_t Block = 16;  // number of samples between two updates of pitch and filters

    void UpdatePitchAndFilter(float time) {
        const float glide = layer_.Glide > 0 ? layer_.Glide : whole_;
        float tone = pitch_ * layer_.Tone.At(std::min(1.f, time / glide));
        if (layer_.Wobble.From != 0) {
            const float swing = layer_.Wobble.To * time;
            tone *= std::exp2(layer_.Wobble.From / 12 * SineOf(swing - std::floor(swing)));
        }
        step_ = std::min(tone * unrest_ / Rate, 0.45f);
        isMuffled_ = layer_.Low.From < 20000 || layer_.Low.To < 20000;
        if (isMuffled_) low_.Set(layer_.Low.At(time / whole_));
        for (std::size_t i = 0; i < resonances_.size(); ++i) {
            const float hertz = layer_.Resonances[i].Tone.At(time / whole_);
            resonances_[i].Set(hertz, layer_.Resonances[i].Width / hertz);
        }
    }

    float Next() {
        float value = Shape() * (4 * unrest_ - 3);  // an uneven voice is also uneven in strength
        phase_ += step_;
        if (phase_ >= 1) {
            phase_ -= 1;
            if (layer_.Rough > 0) unrest_ = 1 + layer_.Rough * hiss_.Next();
        }
        if (layer_.Breath > 0) value += layer_.Breath * hiss_.Next();
        if (!resonances_.empty()) value = Resound(value);
        if (isMuffled_) value = low_.Low(value);
        return layer_.High > 0 ? high_.High(value) : value;
    }

    float Resound(float in) {
        // Between two resonances their waves are opposite: without turning every other one, they would cancel out.
        float out = in, turn = 1;
        for (std::size_t i = 0; i < resonances_.size(); ++i, turn = -turn)
            out += turn * layer_.Resonances[i].Gain * resonances_[i].Band(in);
        return out;
    }

    float Shape() {
        switch (layer_.Wave) {
            case Wave::Sine: return SineOf(phase_);
            case Wave::Triangle: return 1 - 4 * std::abs(phase_ - 0.5f);
            case Wave::Saw: return 2 * phase_ - 1 - RoundedJump(phase_, step_);
            case Wave::Square: {
                const float half = phase_ < 0.5f ? phase_ + 0.5f : phase_ - 0.5f;
                return (phase_ < 0.5f ? 1.f : -1.f) + RoundedJump(phase_, step_) - RoundedJump(half, step_);
            }
            case Wave::Noise: return hiss_.Next();
            case Wave::Pluck: return string_->Next();
        }
        return 0;
    }

    float StrengthAt(float time) const {
        if (time < layer_.Attack) return time / layer_.Attack;
        const float dying = time - layer_.Attack - layer_.Hold;
        // Falls to a thousandth in Decay seconds.
        return dying < 0 ? 1 : std::exp(-6.9f * dying / layer_.Decay);
    }

    const SoundLayer& layer_;
    float pitch_, whole_;
    WhiteNoise hiss_;
    std::optional<StringLoop> string_;
    Filter low_, high_;
    std::vector<Filter> resonances_;
    float phase_ = 0, step_ = 0, unrest_ = 1;
    bool isMuffled_ = false;
};

/// Reverb of a hall: eight delay lines that feed each other. Their lengths have no common divisor, which would cause an
/// audible flutter.
class Reverb {
public:
    explicit Reverb(float seconds) {
        constexpr std::size_t lengths[] = {1103, 1279, 1481, 1693, 1907, 2111, 2399, 2687};
        for (std::size_t i = 0; i < lines_.size(); ++i) {
            lines_[i].Held.resize(lengths[i]);
            lines_[i].Back = std::pow(0.001f, static_cast<float>(lengths[i]) / (seconds * Rate));
        }
    }
    /// Returns the next sample of the reverb, left and right.
    std::pair<float, float> Next(float left, float right) {
        std::array<float, 8> out;
        for (std::size_t i = 0; i < out.size(); ++i) out[i] = lines_[i].Take();
        const std::pair heard{out[0] - out[2] + out[4] - out[6], out[1] - out[3] + out[5] - out[7]};
        for (std::size_t width = 1; width < out.size(); width *= 2)  // mixes each line into all others
            for (std::size_t i = 0; i < out.size(); ++i)
                if ((i & width) == 0) {
                    const float a = out[i], b = out[i | width];
                    out[i] = (a + b) * std::numbers::sqrt2_v<float> / 2;
                    out[i | width] = (a - b) * std::numbers::sqrt2_v<float> / 2;
                }
        for (std::size_t i = 0; i < out.size(); ++i) lines_[i].Give(out[i] + (i % 2 == 0 ? left : right));
        return heard;
    }

private:
    struct Line {
        Samples Held;
        std::size_t Place = 0;
        float Back = 0, Dull = 0;

        float Take() {
            Dull += (Held[Place] - Dull) * 0.55f;  // low-pass filter: walls absorb high frequencies
            return Dull * Back;
        }
        void Give(float value) {
            Held[Place] = value;
            if (++Place == Held.size()) Place = 0;
        }
    };
    std::array<Line, 8> lines_;
};

}  // namespace

Samples Play(const SoundRecipe& recipe, float pitch, std::uint32_t seed) {
    Samples sound;
    for (const SoundLayer& layer : recipe.Layers)
        for (int i = 0; i < layer.Repeats; ++i) {
            seed += 31;
            WhiteNoise chance(seed + 7);
            const float later = layer.Uneven * chance.Next() * 3,
                        higher = layer.Uneven * chance.Next() * 0.5f,
                        softer = layer.Uneven * std::abs(chance.Next()) * 0.8f;
            // An early repeat may not begin before the sound: it begins as much later.
            const float start = std::abs(layer.Delay + (static_cast<float>(i) + later) * layer.Every);
            LayerVoice(layer, pitch * std::exp2(higher), seed)
                .AddTo(sound, SampleCount(start), layer.Gain * (1 - softer));
        }
    return sound;
}

void Distort(Samples& sound, float amount) {
    if (amount <= 0) return;
    const float full = std::tanh(amount);
    for (float& each : sound) each = std::tanh(each * amount) / full;
}

void AddReverb(std::vector<Samples>& channels, float room, const std::stop_token& stop) {
    if (room <= 0) return;
    const float seconds = 0.3f + 1.7f * room;
    Reverb hall(seconds);
    const std::size_t length = channels[0].size() + SampleCount(seconds);
    for (Samples& each : channels) each.resize(length);
    Samples &left = channels.front(), &right = channels.back();
    for (std::size_t i = 0; i < length; ++i) {
        if (i % Sound::Rate == 0 && stop.stop_requested()) return;
        const auto [toLeft, toRight] = hall.Next(left[i], right[i]);
        left[i] += toLeft * room * 0.5f;
        if (&left != &right) right[i] += toRight * room * 0.5f;
    }
}

void CloseLoop(Samples& sound, float length) {
    const std::size_t count = SampleCount(length);
    sound.resize(std::max(sound.size(), count));
    for (std::size_t i = count; i < sound.size(); ++i) sound[i % count] += sound[i];
    sound.resize(count);
}

Sound ToSound(const std::vector<Samples>& channels) {
    constexpr float loudest = 29200;  // 1 dB below the limit
    float peak = 1e-6f;
    for (const Samples& channel : channels)
        for (const float each : channel) peak = std::max(peak, std::abs(each));
    Sound sound{static_cast<int>(channels.size()), {}};
    sound.Samples.reserve(channels[0].size() * channels.size());
    for (std::size_t i = 0; i < channels[0].size(); ++i)
        for (const Samples& channel : channels)
            sound.Samples.push_back(static_cast<std::int16_t>(std::lround(channel[i] / peak * loudest)));
    return sound;
}

}  // namespace kestrova
