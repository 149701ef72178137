#pragma once

#include "engine/audio/recipe.h"

#include <filesystem>

namespace kestrova {

/// A sound that code can play by its name.
struct SoundGroup : SoundRecipe {
    RECORD(SoundGroup, SoundRecipe)
    FIELD(std::string, Like)   // a sound further up in the file, from which missing values are taken
    FIELD(std::string, Music)  // the piece that this sound repeats, instead of layers
    FIELD(int, Times)          // how often a loop plays; 0: until it is stopped
    FIELD(std::string, Bus)
    FIELD(float, Volume, 1)
    FIELD(Sweep, Pitch, 1, 1)  // limits of the random factor of the frequency
    FIELD(float, Near, 10)     // units; full volume up to this distance, half at twice the distance
    FIELD(int, Variants, 1)    // number of variants of the recipe; a random one plays
    FIELD(int, Voices, 4)      // how many voices of this sound can play at the same time
    FIELD(bool, Steals)        // if all voices play, a new one cuts the oldest instead of staying silent

    std::string MadeAs;  // name of the sound whose recipe is used: this sound, or the sound in Like
};

/// The content of assets/audio/sounds.json.
struct AudioLibrary {
    std::map<std::string, SoundGroup, std::less<>> Sounds;
    Instruments Instruments;
    std::map<std::string, MusicRecipe, std::less<>> Music;
    std::map<std::string, std::vector<std::string>, std::less<>> Playlists;
    std::filesystem::path File;  // empty if it was not loaded from a file
    bool IsDamaged = false;      // whether the file could not be read; missing sounds are not logged then
};

/// Mistakes are logged with file, place and reason. Only the sound with the mistake is silent.
AudioLibrary LoadAudio();
AudioLibrary ReadAudio(const std::string& file, std::string json);

}  // namespace kestrova
