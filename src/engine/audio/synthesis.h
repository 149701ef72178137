#pragma once

#include "engine/audio/recipe.h"

namespace kestrova {

/// The samples of one channel.
using Samples = std::vector<float>;

/// Plays all layers of a recipe. `pitch` multiplies their frequencies.
Samples Play(const SoundRecipe& recipe, float pitch, std::uint32_t seed);

/// Adds distortion, which changes quiet parts least.
void Distort(Samples& sound, float amount);

/// Adds reverb to one or two channels, which become longer. If `stop` is requested, the rest stays without reverb.
void AddReverb(std::vector<Samples>& channels, float room, const std::stop_token& stop = {});

/// Cuts the sound after `length` seconds and mixes the cut part into its beginning, so that it loops without a gap.
void CloseLoop(Samples& sound, float length);

Sound ToSound(const std::vector<Samples>& channels);

}  // namespace kestrova
