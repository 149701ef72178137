#include "battle/shots/hook.h"

#include "battle/shots/battle_pools.h"
#include "battle/shots/bullet.h"
#include "battle/shots/hit.h"
#include "configuration/weapon.h"
#include "engine/templates/register_component.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(Rope)

void Rope::LateFrame() {
    constexpr float sag = 0.12f;
    Points.clear();
    if (From && To) {
        const glm::vec3 start = From->World().Position, end = To->World().Position;
        Points = {start, (start + end) * 0.5f - glm::vec3(0, sag, 0), end};
    }
    LineRenderer::LateFrame();
}

Routine ThrowHook(BattleGrid& grid, Handle<BattleSoldierView> attacker, Handle<BattleSoldierView> victim,
                  DamageLog damage, WeaponAttackInfo attack) {
    constexpr float returnSpeed = 80;
    const WeaponProperties& weapon = WeaponProperties::Of(attack);
    const Handle<SceneObject> muzzle = attacker->Muzzle();
    ui::AudioController::PlayBattleSfx(ui::AudioKeys::GetWeaponAttackSFXByWeapon(attack, damage.ShotsCount),
                                       *muzzle);
    BattlePools& pools = *BattlePools::Instance();
    const Handle<Bullet> hook = pools.Take<Bullet>(weapon.Bullet, muzzle->World());
    const Handle<Rope> rope = Template{"hook_rope"}.Create<Rope>(pools.Object());
    rope->From = muzzle;
    rope->To = hook->Object();
    co_await hook->FlyTo(victim->Chest(), weapon.BulletSpeed);
    // The victim is pulled through the air feet first.
    const Handle<SceneObject> foot = victim->Bone("Trooper_Foot_L");
    hook->Object().SetParent(foot ? *foot : victim->Object(), Keep::World);
    hook->Object().SetLocalPosition({});
    co_await Hit(grid, damage.Items, attack, attacker);
    hook->Object().SetParent(pools.Object(), Keep::World);
    if (muzzle) co_await hook->FlyTo(muzzle->World().Position, returnSpeed);
    rope->Object().Destroy();
    pools.PutBack(*hook);
}

}  // namespace kestrova::battle
