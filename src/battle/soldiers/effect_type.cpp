#include "battle/soldiers/effect_type.h"

#include "foundation/format.h"
#include "foundation/logger.h"

namespace kestrova::battle {

EffectType EffectOf(DamageEffectName name) {
    using enum DamageEffectName;
    switch (name) {
        case Burning: return EffectType::Burning;
        case Deafen: return EffectType::Deafen;
        case Weakness: return EffectType::Weakness;
        case Defenseless: return EffectType::Defenseless;
        case Blindness: return EffectType::Blindness;
        case Resistance: return EffectType::Resistance;
        case HolyFire: return EffectType::HolyFire;
        case Poison:
        case PoisonCloud: return EffectType::Poison;
        case Panic: return EffectType::Panic;
        case Bleeding: return EffectType::Bleeding;
        case AttackerIsSadist: return EffectType::Regeneration;
        case AttackerHasAfghanSyndrome: return EffectType::AfghanSyndrome;
        case Invisible: return EffectType::Invisibility;
        case AnEyeForAnEye: return EffectType::AnEyeForAnEye;
        case ReflectDamage: return EffectType::ReflectDamage;
        case InstantKarma: return EffectType::InstantKarma;
        case Disarm: return EffectType::Disarm;
        case RegenerationBan: return EffectType::Radioactive;
        case Ricochet: return EffectType::Ricochet;
        case Sleep: return EffectType::Sleep;
        case DiscardSleep: return EffectType::DiscardSleep;
        case None: return EffectType::None;
        default:
            Logger::LogError(Format("Effect {0} is not implemented yet.", name),
                             DebugGroup::ACTIONS_EXECUTION);
            return EffectType::None;
    }
}

EffectType EffectOf(BaseParameter weakened) {
    switch (weakened) {
        case BaseParameter::Attack: return EffectType::Weakness;
        case BaseParameter::Defense: return EffectType::Defenseless;
        case BaseParameter::Accuracy: return EffectType::Blindness;
        default: return EffectType::None;
    }
}

bool IsPostEffect(DamageEffectName name) {
    using enum DamageEffectName;
    return name != None && name != ReflectDamage && name != Ricochet;
}

bool CanApplyToAttacker(DamageEffectName name) {
    using enum DamageEffectName;
    return name == AttackerIsSadist || name == AttackerHasAfghanSyndrome || name == InstantKarma;
}

bool CanApplyToVictim(DamageEffectName name) {
    return name != DamageEffectName::None && name != DamageEffectName::Ricochet && !CanApplyToAttacker(name);
}

bool CanApplyToDead(DamageEffectName name) {
    return name == DamageEffectName::ReflectDamage || name == DamageEffectName::InstantKarma;
}

}  // namespace kestrova::battle
