#include "engine/audio/synthesis.h"

namespace kestrova {

namespace {

void CutSilence(Samples& sound) {
    float peak = 0;
    for (const float each : sound) peak = std::max(peak, std::abs(each));
    while (!sound.empty() && std::abs(sound.back()) < peak * 0.001f) sound.pop_back();
}

}  // namespace

Sound Synthesise(const SoundRecipe& recipe, std::uint32_t seed) {
    // Variants differ slightly in pitch.
    const float apart = static_cast<float>(static_cast<int>(seed * 7919 % 13) - 6) * 0.005f;
    std::vector<Samples> sound{Play(recipe, seed > 1 ? 1 + apart : 1, seed)};
    Distort(sound[0], recipe.Drive);
    AddReverb(sound, recipe.Room);
    if (recipe.Loop > 0) CloseLoop(sound[0], recipe.Loop);
    else CutSilence(sound[0]);
    return ToSound(sound);
}

}  // namespace kestrova
