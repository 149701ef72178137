#include "battle/shots/battle_pools.h"
#include "configuration/authored_file.h"
#include "configuration/weapon.h"
#include "engine/animation/animation.h"
#include "engine/animation/animator.h"
#include "engine/render/renderers.h"
#include "engine/render/rendering.h"
#include "foundation/assets.h"
#include "foundation/dictionary.h"
#include "model/game_context.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/soldiers/soldier_look.h"
#include "tests/engine/ui_fixture.h"
#include "tests/model/player_fixture.h"

#include <gmock/gmock.h>

namespace kestrova::scene {
namespace {

using testing::Contains;
using testing::IsEmpty;

std::string Carries(const SceneObject& soldier) {
    const Handle<SceneObject> weapon = SoldierAssembler::WeaponOf(soldier);
    return soldier.Get<Animator>()->File + ": " +
           (weapon ? weapon->Get<MeshRenderer>()->Shape->Name : "nothing");
}

class Soldiers : public UiTest {
protected:
    static model::AbstractSoldierData Make(SoldierClass type, WeaponName weapon = WeaponName::None) {
        model::AbstractSoldierData soldier;
        soldier.Class = type;
        for (const SkillName card : EnumValues<SkillName>()) {
            if (weapon == WeaponName::None || GetSkillWeapon(card) != weapon) continue;
            const auto slot = std::make_shared<model::ActiveSkillSlot>(100, SlotState::Unlocked);
            slot->SetSkill(std::make_shared<model::Skill>(SkillData{.Name = card}));
            soldier.SkillSlots = {slot};
        }
        return soldier;
    }

    Animation Figures;
    Rendering Picture;
};

TEST_F(Soldiers, EveryClassHasALookOfItsOwn) {
    const auto looks = configuration::ReadAuthored<Dictionary<SoldierClass, SoldierLook>>("SoldierLooks");
    for (const SoldierClass type : EnumValues<SoldierClass>()) {
        EXPECT_TRUE(looks.Contains(type)) << EnumName(type);
        for (int hat = 0; hat < 3; ++hat) {
            model::AbstractSoldierData soldier = Make(type);
            soldier.Genome.HatId = soldier.Id = hat;
            SoldierAssembler::CreateAnimatedSoldier(soldier, *Root);
        }
        EXPECT_THAT(Log, IsEmpty()) << EnumName(type);
    }
}

TEST_F(Soldiers, EveryWeaponCanBeHeldFiredAndSeenToHit) {
    const Handle<battle::BattlePools> pools = Template{"battle_pools"}.Create<battle::BattlePools>();
    std::vector<std::string> ready;
    for (const PoolItem& each : pools->Items) ready.push_back(each.CacheObject.Name);
    const auto expect = [&](const WeaponProperties& way, const std::string& weapon) {
        std::vector<std::string> shown = way.HitEffects;
        shown.insert(shown.end(), {way.Bullet, way.MissEffect});
        for (const std::string& each : shown)
            if (!each.empty()) EXPECT_THAT(ready, Contains(each)) << weapon;
    };
    for (const WeaponName name : EnumValues<WeaponName>()) {
        const Weapon& weapon = Weapon::Of(name);
        expect(weapon, EnumName(name));
        if (weapon.Second) expect(*weapon.Second, EnumName(name));
        EXPECT_EQ(IsMeleeWeapon(name) || name == WeaponName::None, weapon.Bullet.empty()) << EnumName(name);
        SoldierAssembler::Arm(*Template{"trooper"}.Create(Root), name);
        EXPECT_THAT(Log, IsEmpty()) << EnumName(name);
    }
}

TEST_F(Soldiers, EverybodyHoldsHisWeaponUnlessHisHandsAreFull) {
    const auto gunner = Make(SoldierClass::Trooper, WeaponName::Minigun2);
    const auto show = [&](const model::AbstractSoldierData& soldier, const char* figure) {
        return Carries(*SoldierAssembler::CreateAnimatedSoldier(soldier, *Root, {.Figure = {figure}}));
    };
    EXPECT_EQ(show(gunner, "trooper"), "Minigun: Weapons/Minigun2");
    EXPECT_EQ(show(Make(SoldierClass::Trooper), "trooper"), "BareHands: nothing");
    EXPECT_EQ(show(gunner, "soldier_curling"), "gym_curl: nothing");
}

class ArmySoldiers : public model::PlayerTest {
protected:
    void Give(SkillName card) {
        const auto dto = networking::WirePlayer();
        const auto soldier = networking::WireSoldier(1);
        soldier->SkillSlots.push_back({.Index = 100,
                                       .Entity = SkillData{.Name = card},
                                       .State = SlotState::Unlocked,
                                       .ForActive = true});
        dto->Army->Soldiers.push_back(soldier);
        Receive(dto);
    }

    Templates All;
    TweenStep Tweens;
    Animation Figures;
    GameContext::Entry<model::Player> Entry{*Player};
};

TEST_F(ArmySoldiers, TakeUpWhatThePlayerGivesThem) {
    Give(SkillName::WeaponKnife);
    const auto soldier = Player->Army.GetSoldier(1);
    const Handle<SceneObject> pivot = CreateObject("Pivot");
    const auto shown = SoldierAssembler::CreateAnimatedSoldier(soldier->Data(), *pivot);
    const auto copy = soldier->Data();  // a friend's soldier may have the same number
    const auto stranger = SoldierAssembler::CreateAnimatedSoldier(copy, *pivot);
    EXPECT_EQ(Carries(*shown), "Knife: Weapons/Knife");
    Give(SkillName::WeaponMinigun1);
    for (int i = 0; i < 5; ++i) Step();
    EXPECT_EQ(Carries(*shown), "Minigun: Weapons/Minigun1");
    EXPECT_EQ(Carries(*stranger), "Knife: Weapons/Knife");
}

}  // namespace
}  // namespace kestrova::scene
