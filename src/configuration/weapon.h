#pragma once

#include "foundation/battle/damage_log.h"
#include "foundation/game/battle_sfx.h"
#include "foundation/json/codecs.h"

namespace kestrova {

/// How a victim's body reacts to a hit.
ENUM(WeaponImpact, Bullet, Blow, Blast, Rocket, Shock, Hook)
/// The target point of a shot: the victim's body, the ground under him, or a point beside him.
ENUM(Aim, Body, Ground, BodyOrGround, Past, PastOrGround)
/// If only some shots of a burst hit: whether these are the first shots, the last shots, or distributed over the burst.
ENUM(SuccessfulShotsOrder, Distributed = 1, First, Last)

/// The projectiles, effects and sounds of an attack.
struct WeaponProperties {
    RECORD(WeaponProperties)
    FIELD(BattleSfx, Sound)
    FIELD(BattleSfx, LongSound)  // for bursts of at least LongFrom shots
    FIELD(int, LongFrom)
    FIELD(BattleSfx, HitSound)
    FIELD(BattleSfx, RicochetSound)

    // Names of templates in assets/objects/battle/. If a name is empty, there is no such effect.
    FIELD(std::string, Bullet)
    FIELD(std::vector<std::string>, HitEffects)  // one is chosen at random
    FIELD(std::string, MissEffect)               // where a missed shot hits the scenery
    /// Rocket launchers have none: their rockets burn brightly anyway, and after a muzzle flash the explosion couldn't
    /// flash, see scene::Flashes.
    FIELD(std::string, MuzzleEffect, "MuzzleFlash")
    FIELD(bool, EjectsCases)

    FIELD(float, BulletSpeed, 90)       // units per second
    FIELD(float, IntervalBetweenShots)  // seconds between shots
    FIELD(int, BulletsInShot, 1)
    FIELD(SuccessfulShotsOrder, ShotsDistribution, SuccessfulShotsOrder::Distributed)
    FIELD(Aim, Hit, Aim::Body)
    FIELD(Aim, Miss, Aim::PastOrGround)
    FIELD(float, FlyAwaySeconds, 1)

    FIELD(WeaponImpact, Impact)
    FIELD(float, AgonySeconds)  // how long a mortally hit soldier suffers before he dies

    static const WeaponProperties& Of(const WeaponAttackInfo& attack);
};

/// The look, sound and effects of a weapon: a row of assets/configuration/Weapons.json. Its model has the same name.
struct Weapon : WeaponProperties {
    RECORD(Weapon, WeaponProperties)
    FIELD(int, Number)                             // only of names that don't stand in weapon_names.h
    FIELD(bool, IsMelee)                           // whether soldiers run up to their target to use it
    FIELD(bool, IsGrenade)                         // thrown from the belt instead of held in the hands
    FIELD(bool, Executes)                          // whether a deadly blow is shown as a finishing scene
    FIELD(std::string, Animation, "AssaultRifle")  // animation set in assets/animation/
    FIELD(bool, TakesLaser)                        // whether it shows the laser sight of the skill KeenEye
    /// True: one sound for a whole burst; false: one for each shot
    FIELD(bool, SoundsOnce)
    FIELD(std::optional<WeaponProperties>, Second)  // the launcher under the barrel

    static const Weapon& Of(WeaponName name);  // an assault rifle for unknown weapons
};

}  // namespace kestrova
