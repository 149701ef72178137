#pragma once

#include "engine/core.h"
#include "foundation/game/player_reward.h"

namespace kestrova::ui {

/// The light effects with which the card of a reward appears. Rare rewards have more of them.
struct CardEffects {
    enum class Size { None, Ordinary, Epic };
    Size Glow = Size::None;   // behind the card, as long as the card is shown
    Size Flash = Size::None;  // in front of the card, once
    bool IsBleached = false;  // the card appears white at first
    bool HasTwist = false;    // sparks whirl around the card
    Color Light = Color::Named("#FFA733"), Sparks = Color::Named("#FFD080");
};
CardEffects EffectsOf(SkillGrade grade);
/// No effects if the reward is empty or has several components.
CardEffects EffectsOf(const PlayerReward& reward);

// `scale`: 1 for a card of 164 x 222 units, 0.42 for a slot in a soldier's grid of cards.
void ShowGlow(SceneObject& behind, const CardEffects& effects, float scale = 1);
void PlayBurst(SceneObject& inFront, const CardEffects& effects, float scale = 1);
void PlaySoundOf(const CardEffects& effects);

}  // namespace kestrova::ui
