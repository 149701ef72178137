#pragma once

#include "battle/soldiers/effect_type.h"
#include "engine/core.h"

#include <map>

namespace kestrova::battle {

class AnimatedSoldier;

/// Flames, stars and clouds on a soldier. Some end by themselves; the others last until they are discarded, and he has
/// at most one of each kind.
class SoldierEffects {
public:
    explicit SoldierEffects(AnimatedSoldier& soldier) : soldier_(soldier) {}

    void Apply(EffectType type);
    bool Has(EffectType type) const { return lasting_.contains(type); }
    bool Discard(EffectType type);  // false: he does not have it
    void DiscardAll();
    void BodyChanged();  // they go on with the new one

private:
    Handle<SceneObject> Show(EffectType type);

    AnimatedSoldier& soldier_;
    std::map<EffectType, Handle<SceneObject>> lasting_;
};

}  // namespace kestrova::battle
