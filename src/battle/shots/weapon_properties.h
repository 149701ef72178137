#pragma once

#include "foundation/battle/damage_log.h"

namespace kestrova::battle {

/// Where a shot goes: into the body, onto the ground below it, or past it.
enum class Aim { Body, Ground, BodyOrGround, Past, PastOrGround };
/// Which shots of an attack hit: the first ones, or any.
enum class SuccessfulShotsOrder { Distributed, First };

/// How a weapon shoots.
struct WeaponProperties {
    float BurstInterval = 0;  // seconds between shots
    float BulletSpeed = 0;    // units a second
    int BulletsInShot = 1;
    SuccessfulShotsOrder Order = SuccessfulShotsOrder::Distributed;
    Aim Hit = Aim::Body, Miss = Aim::PastOrGround;
    float FlyAwaySeconds = 1;
    // Templates; none: nothing to be seen.
    const char* Bullet = nullptr;
    const char* HitEffect = nullptr;
    const char* MissEffect = nullptr;

    static WeaponProperties Of(const WeaponAttackInfo& attack);
};

}  // namespace kestrova::battle
