#pragma once

#include "engine/audio/recipe.h"

#include <filesystem>

namespace kestrova {

/// One sound of the game, under the name that code plays.
struct SoundGroup : SoundRecipe {
    RECORD(SoundGroup, SoundRecipe)
    FIELD(std::string, Like)  // all that is not said here is as in that sound, which stands above
    FIELD(std::string, Bus)
    FIELD(float, Volume, 1)
    FIELD(Sweep, Pitch, 1, 1)  // by chance in between
    FIELD(float, Near, 10)     // full volume up to this distance, half at twice of it
    FIELD(int, Variants, 1)    // made from the same recipe, chosen by chance
    FIELD(int, Voices, 4)      // at the same time
    FIELD(bool, Steals)        // when all of them play: cuts the oldest instead of staying silent

    std::string MadeAs;  // the sound with this recipe: itself, or the one that it is like
};

/// assets/audio/sounds.json
struct AudioLibrary {
    std::map<std::string, SoundGroup, std::less<>> Sounds;
    Instruments Instruments;
    std::map<std::string, MusicRecipe, std::less<>> Music;
    std::map<std::string, std::vector<std::string>, std::less<>> Playlists;
    std::filesystem::path File;  // none: made in another way
    bool IsDamaged = false;      // the file could not be read: nothing in it is missing then
};

/// Mistakes are logged with file, place and reason; the sound that holds one is silent, all others are not touched.
AudioLibrary LoadAudio();
AudioLibrary ReadAudio(const std::string& file, std::string json);

}  // namespace kestrova
