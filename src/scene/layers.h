#pragma once

#include "engine/layers.h"
#include "foundation/enum.h"

namespace kestrova {

ENUM_NAMES(Layer, Default, Attacker, Defender, WalkingDead, Bullet, BulletCollision, Loot, Taunt,
           OpponentView, RealtimeLight, NGUI_UI, Tutorial, ErrorWindow)

}  // namespace kestrova
