#pragma once

#include <cstdint>
#include <random>
#include <string>

namespace kestrova {

/// Generates random numbers. The same seed gives the same numbers. Components have a public Random member that tests
/// can seed. Other classes take a Random as an argument.
class Random {
public:
    Random() : Random(NextSeed()) {}
    explicit Random(std::uint32_t seed) : seed_(seed), generator_(seed) {}

    std::uint32_t Seed() const { return seed_; }
    int Range(int min, int maxExclusive);  // returns `min` if both are equal
    double Range(double min, double max) { return min + (max - min) * NextFraction(); }
    float Range(float min, float max) { return float(Range(double(min), double(max))); }
    /// True with the probability `chance`, from 0 to 1
    bool CheckChance(double chance) { return NextFraction() < chance; }
    bool CheckChanceInPercents(int chance) { return Range(0, 100) < chance; }

private:
    static std::uint32_t NextSeed();  // different at each call; thread-safe
    double NextFraction() { return double(generator_()) / 4'294'967'296.0; }  // in [0, 1)

    std::uint32_t seed_;
    std::mt19937 generator_;
};

/// A new random UUID that can't be guessed: "7b1c…-4…".
std::string NewGuid();

}  // namespace kestrova
