#pragma once

#include "engine/audio/recipe.h"

namespace kestrova {

/// What sounds are made of: one channel of samples.
using Samples = std::vector<float>;

/// Adds a recipe's layers from a place on. `note` multiplies their tones; `length` is for those that hold the note.
void Play(const SoundRecipe& recipe, float note, float length, float strength, std::uint32_t seed,
          Samples& out, std::size_t at);

/// Warm distortion that leaves quiet parts alone.
void Drive(Samples& sound, float amount);

/// Adds the echo of a hall, which fades after the sound. One or two channels. Told to stop, it leaves the rest as it is.
void Echo(std::vector<Samples>& channels, float room, const std::stop_token& stop = {});

/// What rings on after `length` seconds is heard over the beginning instead.
void CloseLoop(Samples& sound, float length);

Sound Finish(const std::vector<Samples>& channels);

}  // namespace kestrova
