#pragma once

#include "foundation/battle/damage_log.h"
#include "foundation/game/battle_sfx.h"
#include "foundation/json/codecs.h"

namespace kestrova {

/// What happens to the victim's body.
ENUM(WeaponImpact, Bullet, Blow, Blast, Rocket, Shock, Hook)
/// Where a shot goes: into the body, onto the ground below it, or past it.
ENUM(Aim, Body, Ground, BodyOrGround, Past, PastOrGround)
/// Which shots of an attack hit: any, the first ones, or the last.
ENUM(SuccessfulShotsOrder, Distributed = 1, First, Last)

/// One way to attack with a weapon: how it shoots, what is seen and heard of it.
struct WeaponProperties {
    RECORD(WeaponProperties)
    FIELD(BattleSfx, Sound)
    FIELD(BattleSfx, LongSound)  // of a burst of so many shots or more
    FIELD(int, LongFrom)
    FIELD(BattleSfx, HitSound)
    FIELD(BattleSfx, RicochetSound)

    // Templates in assets/objects/battle/; none: nothing to be seen.
    FIELD(std::string, Bullet)
    FIELD(std::vector<std::string>, HitEffects)  // any one of them
    FIELD(std::string, MissEffect)               // on the scenery
    FIELD(std::string, MuzzleEffect, "MuzzleFlash")
    FIELD(bool, EjectsCases)

    FIELD(float, BulletSpeed, 90)  // units a second
    FIELD(float, BurstInterval)    // seconds between shots
    FIELD(int, BulletsInShot, 1)
    FIELD(SuccessfulShotsOrder, Order, SuccessfulShotsOrder::Distributed)
    FIELD(Aim, Hit, Aim::Body)
    FIELD(Aim, Miss, Aim::PastOrGround)
    FIELD(float, FlyAwaySeconds, 1)

    FIELD(WeaponImpact, Impact)
    FIELD(float, AgonySeconds)  // that somebody suffers before he dies of it

    static const WeaponProperties& Of(const WeaponAttackInfo& attack);
};

/// How a weapon looks, sounds and shoots: one row of assets/configuration/Weapons.json. Its model is called like it.
struct Weapon : WeaponProperties {
    RECORD(Weapon, WeaponProperties)
    FIELD(bool, IsGrenade)                          // taken from the belt for a throw
    FIELD(bool, Executes)                           // with its last blow, which is a scene of its own
    FIELD(std::string, Animation, "AssaultRifle")   // how it is carried: assets/animation/
    FIELD(bool, TakesLaser)                         // of a keen eye
    FIELD(bool, SoundsOnce)                         // in a burst, not with each shot
    FIELD(std::optional<WeaponProperties>, Second)  // what hangs under the barrel

    static const Weapon& Of(WeaponName name);  // an unknown one is an assault rifle
};

}  // namespace kestrova
