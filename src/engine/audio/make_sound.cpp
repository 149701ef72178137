#include "engine/audio/synthesis.h"

namespace kestrova {

namespace {

void CutSilence(Samples& sound) {
    float peak = 0;
    for (const float each : sound) peak = std::max(peak, std::abs(each));
    while (!sound.empty() && std::abs(sound.back()) < peak * 0.001f) sound.pop_back();
}

Samples SynthesiseTrack(const MusicTrack& track, const SoundRecipe& instrument, const MusicRecipe& music,
                        const std::stop_token& stop) {
    Samples sound;
    const float step = 60 / music.Tempo / static_cast<float>(track.Step);
    const int steps = music.Beats * track.Step;
    int index = 0;
    for (int start = 0; track.Notes.Steps > 0 && start < steps; start += track.Notes.Steps)
        for (const Notes::Note& note : track.Notes.All) {
            if (start + note.Step >= steps || stop.stop_requested()) break;
            const auto at =
                static_cast<std::size_t>(static_cast<float>(start + note.Step) * step * Sound::Rate);
            Play(instrument, note.Hertz, static_cast<float>(note.Steps) * step, track.StrengthOf(note, index),
                 static_cast<std::uint32_t>(index), sound, at);
        }
    Distort(sound, instrument.Drive);
    return sound;
}

}  // namespace

Sound Synthesise(const SoundRecipe& recipe, std::uint32_t seed) {
    std::vector<Samples> sound(1);
    // Variants differ slightly in pitch.
    const float apart = static_cast<float>(static_cast<int>(seed * 7919 % 13) - 6) * 0.005f;
    Play(recipe, seed > 1 ? 1 + apart : 1, 0, 1, seed, sound[0], 0);
    Distort(sound[0], recipe.Drive);
    AddReverb(sound, recipe.Room);
    if (recipe.Loop > 0) CloseLoop(sound[0], recipe.Loop);
    else CutSilence(sound[0]);
    return ToSound(sound);
}

Sound Synthesise(const MusicRecipe& music, const Instruments& instruments, const std::stop_token& stop) {
    std::vector<Samples> sides(2);
    for (const MusicTrack& track : music.Tracks) {
        const Samples sound = SynthesiseTrack(track, instruments.at(track.Instrument), music, stop);
        if (stop.stop_requested()) return {};
        const float gains[] = {track.Gain * std::min(1.f, 1 - track.Side),
                               track.Gain * std::min(1.f, 1 + track.Side)};
        for (std::size_t side = 0; side < 2; ++side) {
            sides[side].resize(std::max(sides[side].size(), sound.size()));
            for (std::size_t i = 0; i < sound.size(); ++i) sides[side][i] += sound[i] * gains[side];
        }
    }
    const std::size_t longest = std::max(sides[0].size(), sides[1].size());
    for (Samples& side : sides) side.resize(longest);
    AddReverb(sides, music.Room, stop);
    if (stop.stop_requested()) return {};
    for (Samples& side : sides) {
        CloseLoop(side, music.Length());
        Distort(side, 0.6f);
    }
    return ToSound(sides);
}

}  // namespace kestrova
