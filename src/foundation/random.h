#pragma once

#include <cstdint>
#include <random>
#include <string>

namespace kestrova {

/// Draws numbers; the same seed gives the same ones. Components have a public one, which tests seed; plain classes
/// take it as an argument.
class Random {
public:
    Random() : Random(NextSeed()) {}
    explicit Random(std::uint32_t seed) : seed_(seed), generator_(seed) {}

    std::uint32_t Seed() const { return seed_; }
    int Range(int min, int maxExclusive);  // equal bounds: that number
    double Range(double min, double max) { return min + (max - min) * Share(); }
    float Range(float min, float max) { return float(Range(double(min), double(max))); }
    bool CheckChance(double chance) { return Share() < chance; }  // 0.25: a quarter of the time
    bool CheckChanceInPercents(int chance) { return Range(0, 100) < chance; }

private:
    static std::uint32_t NextSeed();  // another one at each call, from any thread
    double Share() { return double(generator_()) / 4'294'967'296.0; }  // from 0 up to 1, without 1

    std::uint32_t seed_;
    std::mt19937 generator_;
};

/// An identity that nobody else has and nobody can guess: "7b1c…-4…".
std::string NewGuid();

}  // namespace kestrova
