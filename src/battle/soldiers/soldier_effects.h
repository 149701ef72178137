#pragma once

#include "battle/soldiers/effect_type.h"
#include "engine/core.h"

#include <map>
#include <set>

namespace kestrova::battle {

class AnimatedSoldier;

/// The visible effects on a soldier, such as flames. Some end by themselves; the others last until Discard, at most one
/// of each type.
class SoldierEffects {
public:
    explicit SoldierEffects(AnimatedSoldier& soldier) : soldier_(soldier) {}

    void Apply(EffectType type);
    /// Shows a teleport effect at the soldier's place, then one at the destination.
    void ShowJump(EffectType type, glm::vec3 destination);
    bool Has(EffectType type) const { return lasting_.contains(type); }
    bool Discard(EffectType type);  // false if the soldier doesn't have the effect
    void DiscardAll();
    void BodyChanged();  // applies the effects to the soldier's new body

private:
    SceneObject& Show(EffectType type);
    bool IsShown(EffectType type) const;
    void IgnoreRepetitions(EffectType type);
    void LoseWeapon();
    void DropHeavyObject();
    void ApplyKeenEye();
    void ShowSadistDuringAttacks();

    AnimatedSoldier& soldier_;
    std::set<EffectType> lasting_;
    std::map<EffectType, Handle<SceneObject>> shown_;  // created once, then hidden and shown again
    Connection attacks_, attackEnd_;                   // for the effect Sadist
};

}  // namespace kestrova::battle
