#pragma once

#include "battle/soldiers/effect_type.h"
#include "engine/core.h"

#include <map>
#include <set>

namespace kestrova::battle {

class AnimatedSoldier;

/// Flames, stars and clouds on a soldier. Some end by themselves; the others last until they are discarded, and he has
/// at most one of each kind.
class SoldierEffects {
public:
    explicit SoldierEffects(AnimatedSoldier& soldier) : soldier_(soldier) {}

    void Apply(EffectType type);
    /// He vanishes here and appears there.
    void ShowJump(EffectType type, glm::vec3 destination);
    bool Has(EffectType type) const { return lasting_.contains(type); }
    bool Discard(EffectType type);  // false: he does not have it
    void DiscardAll();
    void BodyChanged();  // they go on with the new one

private:
    SceneObject& Show(EffectType type);
    bool IsShown(EffectType type) const;
    void Register(EffectType type);
    void LoseWeapon();
    void DropKarma();
    void AimKeenly();
    void AttackSadistically();

    AnimatedSoldier& soldier_;
    std::set<EffectType> lasting_;
    std::map<EffectType, Handle<SceneObject>> shown_;  // made once, for all his fights
    Connection attacks_, attackEnd_;                   // of a sadist
};

}  // namespace kestrova::battle
