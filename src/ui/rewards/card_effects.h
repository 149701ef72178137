#pragma once

#include "engine/core.h"
#include "foundation/game/player_reward.h"

namespace kestrova::ui {

/// The light in which a reward appears: the rarer it is, the more there is of it.
struct CardEffects {
    enum class Size { None, Ordinary, Epic };
    Size Glow = Size::None;   // behind the card, as long as it is there
    Size Flash = Size::None;  // in front of it, once
    bool IsBleached = false;  // it comes out of white
    bool HasTwist = false;    // sparks whirl around it
    Color Light = Color::Named("#FFA733"), Sparks = Color::Named("#FFD080");
};
CardEffects EffectsOf(SkillGrade grade);
/// Of one kind only; what has none, or several, gets none.
CardEffects EffectsOf(const PlayerReward& reward);

// `scale`: of a card of 164 by 222; a place in a soldier's grid is 0.42.
void ShowGlow(SceneObject& behind, const CardEffects& effects, float scale = 1);
void PlayBurst(SceneObject& inFront, const CardEffects& effects, float scale = 1);
void PlaySoundOf(const CardEffects& effects);

}  // namespace kestrova::ui
