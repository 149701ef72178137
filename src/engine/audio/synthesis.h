#pragma once

#include "engine/audio/recipe.h"

namespace kestrova {

/// The samples of one channel.
using Samples = std::vector<float>;

/// Adds a recipe's layers to `out`, from sample `at` on. `note` multiplies their frequencies. Layers that last as long
/// as the note last `length` seconds.
void Play(const SoundRecipe& recipe, float note, float length, float strength, std::uint32_t seed,
          Samples& out, std::size_t at);

/// Adds distortion, which changes quiet parts least.
void Distort(Samples& sound, float amount);

/// Adds reverb to one or two channels, which become longer. If `stop` is requested, the rest stays without reverb.
void AddReverb(std::vector<Samples>& channels, float room, const std::stop_token& stop = {});

/// Cuts the sound after `length` seconds and mixes the cut part into its beginning, so that it loops without a gap.
void CloseLoop(Samples& sound, float length);

Sound ToSound(const std::vector<Samples>& channels);

}  // namespace kestrova
