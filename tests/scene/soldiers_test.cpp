#include "battle/shots/battle_pools.h"
#include "battle/shots/ground_mark.h"
#include "battle/soldiers/animated_soldier.h"
#include "battle/soldiers/soldier_effects.h"
#include "configuration/authored_file.h"
#include "configuration/weapon.h"
#include "engine/animation/animation.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/audio/audio.h"
#include "engine/render/particles.h"
#include "engine/render/rendering.h"
#include "engine/render/surroundings.h"
#include "foundation/assets.h"
#include "foundation/dictionary.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/weapon_names.h"
#include "model/game_context.h"
#include "scene/slots/trainer_animation_synchronization.h"
#include "scene/soldiers/soldier_assembler.h"
#include "scene/soldiers/soldier_look.h"
#include "scene/staging/stage_director.h"
#include "tests/engine/ui_fixture.h"
#include "tests/model/player_fixture.h"
#include "tests/scene/clothes.h"

#include <gmock/gmock.h>

namespace kestrova::scene {
namespace {

using testing::Contains;
using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

std::string Carries(const SceneObject& soldier) {
    const Handle<SceneObject> weapon = SoldierAssembler::WeaponObject(soldier);
    return soldier.Get<Animator>()->File + ": " +
           (weapon ? weapon->Get<MeshRenderer>()->Shape->Name : "nothing");
}

class Soldiers : public UiTest {
protected:
    static model::AbstractSoldierData Make(SoldierClass type, WeaponName weapon = noWeapon) {
        model::AbstractSoldierData soldier;
        soldier.Class = type;
        for (const SkillName card : EnumValues<SkillName>()) {
            if (weapon == noWeapon || GetSkillWeapon(card) != weapon) continue;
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
        EXPECT_TRUE(looks.Contains(type)) << "SoldierLooks.json lacks " << EnumName(type);
        for (int hat = 0; hat < 3; ++hat) {
            model::AbstractSoldierData soldier = Make(type);
            soldier.Genome.HatId = hat;
            soldier.Genome.BodyColorOffset = hat;
            SoldierAssembler::CreateAnimatedSoldier(soldier, *Root);
        }
        EXPECT_THAT(Log, IsEmpty()) << EnumName(type);
    }
}

TEST_F(Soldiers, NoPartOfABodyStaysInTheAirWhenTheSoldierFalls) {
    for (const SoldierClass type : EnumValues<SoldierClass>()) {
        const auto body = Assets::Load<Mesh>("Soldiers/" + SoldierLook::Of(type).Body);
        const auto isLoose = [](const Mesh::Vertex& each) {
            return each.Bones[0] == 0 && each.Weights[0] > 0;
        };
        EXPECT_EQ(std::ranges::count_if(body->Vertices, isLoose), 0)
            << body->Name << " has a shape without a bone";
    }
}

TEST_F(Soldiers, EnemiesWearRedAndThePlayersSoldiersDoNot) {
    for (const SoldierClass type : EnumValues<SoldierClass>()) {
        if (IsEnemyBossSoldier(type)) continue;  // giants with colours of their own
        for (const SoldierGrade grade : EnumValues<SoldierGrade>()) {
            model::AbstractSoldierData soldier = Make(type);
            soldier.Grade = grade;
            soldier.Genome.BodyColorOffset = int(grade);  // chooses among the clothes of the class
            const auto figure = SoldierAssembler::CreateAnimatedSoldier(soldier, *Root);
            EXPECT_EQ(WearsRed(*figure), IsEnemySoldier(type)) << EnumName(type) << " " << EnumName(grade);
            SoldierAssembler::DressAsOpponent(*figure, type);
            EXPECT_TRUE(WearsRed(*figure)) << EnumName(type);
        }
    }
}

TEST_F(Soldiers, EveryWeaponHasAModelABulletAndHitEffects) {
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
        EXPECT_EQ(weapon.IsMelee, weapon.Bullet.empty())
            << EnumName(name) << " needs a Bullet in Weapons.json, or IsMelee for close combat.";
        // Some older weapons are heard through their animation or bullet alone.
        EXPECT_TRUE(weapon.Number == 0 || weapon.Sound != BattleSfx())
            << EnumName(name) << " needs a Sound in Weapons.json.";
        SoldierAssembler::Arm(*Template{"trooper"}.Create(Root), name);
        EXPECT_THAT(Log, IsEmpty()) << EnumName(name);
    }
}

TEST_F(Soldiers, SoldiersHoldTheirWeaponUnlessTheirPoseNeedsBothHands) {
    const auto gunner = Make(SoldierClass::Trooper, WeaponName::Minigun2);
    const auto show = [&](const model::AbstractSoldierData& soldier, const char* figure) {
        return Carries(*SoldierAssembler::CreateAnimatedSoldier(soldier, *Root, {.Figure = {figure}}));
    };
    EXPECT_EQ(show(gunner, "trooper"), "Minigun: Weapons/Minigun2");
    EXPECT_EQ(show(Make(SoldierClass::Trooper), "trooper"), "BareHands: nothing");
    EXPECT_EQ(show(gunner, "soldier_curling"), "gym_curl: nothing");
}

TEST_F(Soldiers, ThePunchBagSwingsWithEachBlow) {
    const Handle<SoldierSlot> slot = Template{"soldier_slot"}.Create<SoldierSlot>(Root);
    slot->Figure = {"soldier_punching"};
    const Handle<SceneObject> bag = Template{"punch_bag"}.Create(Root);
    bag->Add<TrainerAnimationSynchronization>([&](TrainerAnimationSynchronization& machine) {
        machine.Slot = slot;
        machine.IsHit = true;
    });
    Step();
    slot->SetSoldier(Make(SoldierClass::Trooper));
    Step();
    EXPECT_FALSE(bag->Get<ClipPlayer>()->IsPlaying()) << "the bag has not been hit yet";
    int blows = 0;
    const Connection counted = slot->Avatar()->Called("HitTrainer").Connect([&] { ++blows; });
    for (const auto& [series, expected] :
         std::map<std::string, int>{{"attack", 1}, {"secondaryAttack", 2}, {"specialAttack", 3}}) {
        blows = 0;
        slot->PlaySoldierAnimation(series);
        for (int i = 0; i < 7; ++i) Step();
        EXPECT_EQ(blows, expected) << series;
        EXPECT_TRUE(bag->Get<ClipPlayer>()->IsPlaying()) << series;
        for (int i = 0; i < 8; ++i) Step();
    }
}

TEST_F(Soldiers, AnActorWhoShootsInAFilmShowsFireAtHisMuzzle) {
    Template{"raider"}.Create(*Root)->Get<Animator>()->SetTrigger("attack");
    for (int i = 0; i < 10; ++i) Step(0.02);
    std::vector<std::string> shown;
    for (const auto& each : Engine::Get().RootObjects()) shown.push_back(each->Name);
    EXPECT_THAT(shown, Contains("MuzzleFlash"));
}

/// More flashes can cause seizures.
TEST_F(Soldiers, WeaponsInFilmsFlashAtMostThreeTimesASecond) {
    const Handle<SceneObject> actor = Template{"raider"}.Create(*Root);
    for (int i = 0; i < 9; ++i) {
        actor->Called("ShowFlash").Raise({});
        Step(0.11);
    }
    std::vector<std::string> shown;  // a flash stays for a second
    for (const auto& each : Engine::Get().RootObjects()) shown.push_back(each->Name);
    EXPECT_EQ(std::ranges::count(shown, "MuzzleFlash"), 3);
}

/// As when a minigun shoots at night, or in an air strike.
TEST_F(Soldiers, ShotsAndExplosionsLightTheGroundAtMostThreeTimesASecond) {
    for (const char* const effect : {"MuzzleFlash", "RocketHit1"}) {
        Step(1);
        int lit = 0;
        for (int i = 0; i < 9; ++i) {
            Step(0.11);
            lit += Template{effect}.Create()->GetBelow<Light>()->Intensity > 0;
        }
        EXPECT_EQ(lit, 3) << effect;
    }
}

TEST_F(Soldiers, ExplosionsGlareAtMostThreeTimesASecond) {
    for (const char* const effect : {"RocketHit1", "RocketMiss", "FlashGrenadeHit", "StunGrenadeHit"}) {
        const Handle<SceneObject> explosion = Template{effect}.Create();
        Step(1);
        int glares = 0;
        for (int i = 0; i < 9; ++i) {
            explosion->SetActive(false);  // as in its pool
            Step(0.11);
            explosion->SetActive(true);
            // Each large, bright particle comes alone; fire, smoke and sparks have many.
            glares += std::ranges::any_of(explosion->GetAllBelow<ParticleSystem>(), [](const auto& each) {
                return each->Burst == 1 && each->IsPlaying();
            });
        }
        EXPECT_EQ(glares, 3) << effect;
    }
}

/// Shorter lights would flicker between two shots.
TEST_F(Soldiers, AShotLightsTheGroundAsLongInAFastBattle) {
    Game.Clock.Scale = 3.3f;
    const Handle<Light> light = Template{"MuzzleFlash"}.Create()->GetBelow<Light>();
    Step(0.1);
    EXPECT_GT(light->Intensity, 0);
    Step(0.11);
    EXPECT_EQ(light->Intensity, 0);
}

TEST_F(Soldiers, ARunningSoldierKeepsRunningWhenHisWeaponChanges) {
    battle::AnimatedSoldier& runner = CreateObject("Runner", Root)->Add<battle::AnimatedSoldier>();
    runner.Initialize(Make(SoldierClass::Trooper), WeaponName::Minigun1);
    runner.Run({{0, 0, 0}, {6, 0, 0}});
    runner.ChangeWeapon(WeaponName::Knife);
    for (int i = 0; i < 10; ++i) Step();
    EXPECT_EQ(runner.ShownWeapon(), WeaponName::Knife);
    EXPECT_GT(runner.Body()->GetBelow<Animator>()->GetFloat("speed"), 0.3f);
}

TEST_F(Soldiers, TheFeetOfARunningSoldierStandOnTheGround) {
    constexpr float frame = 1 / 60.f, onGround = 0.02f, share = 0.28f;
    float slid = 0, run = 0;
    for (const float length : {0.6f, 0.7f, 0.8f, 0.9f, 1.f}) {
        battle::AnimatedSoldier& soldier = CreateObject("Soldier", Root)->Add<battle::AnimatedSoldier>();
        soldier.Initialize(Make(SoldierClass::Trooper), WeaponName::AssaultRifle1);
        for (int i = 0; i < 60; ++i) Step(frame);
        const auto feet = [&] {
            return std::array{soldier.Bone("Trooper_Foot_L")->World().Position,
                              soldier.Bone("Trooper_Foot_R")->World().Position};
        };
        std::array before = feet();
        const float ground = std::min(before[0].y, before[1].y) + onGround;
        run += length;
        soldier.TriggerAction("attack");  // must not keep the legs from running
        Step(frame);
        soldier.Run({{0, 0, 0}, {0, 0, length}});
        for (int i = 0; i < 40; ++i) {
            Step(frame);
            const std::array now = feet();
            float least = std::numeric_limits<float>::max();
            for (std::size_t foot = 0; foot < now.size(); ++foot)
                if (std::max(before[foot].y, now[foot].y) < ground)
                    least = std::min(least, glm::distance(before[foot], now[foot]));
            if (least < length) slid += least;
            before = now;
        }
    }
    EXPECT_LT(slid, run * share);
}

TEST_F(Soldiers, AShortRunIsSoonOverButLooksLikeAStep) {
    constexpr float frame = 1 / 60.f, length = 0.4f, quickest = 0.035f, still = 0.002f;
    battle::AnimatedSoldier& soldier = CreateObject("Soldier", Root)->Add<battle::AnimatedSoldier>();
    soldier.Initialize(Make(SoldierClass::Trooper), WeaponName::AssaultRifle1);
    for (int i = 0; i < 60; ++i) Step(frame);
    const auto place = [&](const char* bone) { return soldier.Bone(bone)->World().Position; };
    bool hasArrived = false;
    const Connection arrival = soldier.MoveEnded.Connect([&] { hasArrived = true; });
    soldier.Run({{0, 0, 0}, {0, 0, length}});
    int slides = 0;
    for (int i = 0; i < 60; ++i) {
        const glm::vec3 hips = place("Trooper_Hips"), left = place("Trooper_Foot_L"),
                        right = place("Trooper_Foot_R");
        Step(frame);
        EXPECT_LT(glm::distance(hips, place("Trooper_Hips")), quickest) << "frame " << i;
        slides += std::min(glm::distance(left, place("Trooper_Foot_L")),
                           glm::distance(right, place("Trooper_Foot_R"))) > still;
        if (i == 9) EXPECT_TRUE(hasArrived) << "the fight goes on";
    }
    EXPECT_LE(slides, 3) << "one foot stands while the other moves";
    EXPECT_NEAR(soldier.Body()->World().Position.z, length, 0.001f);
}

TEST_F(Soldiers, OneFootStandsWhileASoldierTurns) {
    constexpr float frame = 1 / 60.f, still = 0.002f;
    battle::AnimatedSoldier& soldier = CreateObject("Soldier", Root)->Add<battle::AnimatedSoldier>();
    soldier.Initialize(Make(SoldierClass::Trooper), WeaponName::AssaultRifle1);
    for (int i = 0; i < 60; ++i) Step(frame);
    const auto foot = [&](const char* side) {
        return soldier.Bone(std::string("Trooper_Foot_") + side)->World().Position;
    };
    soldier.LookAt({9, 0, 0}, 0.4f);
    int slides = 0;
    for (int i = 0; i < 60; ++i) {
        const glm::vec3 left = foot("L"), right = foot("R");
        Step(frame);
        slides += std::min(glm::distance(left, foot("L")), glm::distance(right, foot("R"))) > still;
    }
    EXPECT_LE(slides, 3);
    EXPECT_NEAR(soldier.Body()->World().Forward().x, 1, 0.001f);
}

TEST_F(Soldiers, AThrownSoldierDoesNotFinishHisStep) {
    constexpr float frame = 1 / 60.f, quickest = 0.15f;
    battle::AnimatedSoldier& soldier = CreateObject("Soldier", Root)->Add<battle::AnimatedSoldier>();
    soldier.Initialize(Make(SoldierClass::Trooper), WeaponName::AssaultRifle1);
    for (int i = 0; i < 60; ++i) Step(frame);
    soldier.Run({{0, 0, 0}, {0, 0, 0.4f}});
    for (int i = 0; i < 12; ++i) Step(frame);
    soldier.StartRoutine(soldier.Knockback({0, 0, -1.5f}));
    for (int i = 0; i < 60; ++i) {
        const glm::vec3 hips = soldier.Bone("Trooper_Hips")->World().Position;
        Step(frame);
        EXPECT_LT(glm::distance(hips, soldier.Bone("Trooper_Hips")->World().Position), quickest) << i;
    }
}

TEST_F(Soldiers, AnActorIsInHisPoseWhenHeAppearsOrMounts) {
    const Handle<SceneObject> stage = CreateObject("Stage", Root);
    const Handle<SceneObject> actor = Template{"raider"}.Create(*stage);
    CreateObject("Saddle", stage);
    actor->Name = "Rider";
    actor->SetActive(false);
    const auto weapon = [&] { return SoldierAssembler::WeaponObject(*actor)->World().Position; };
    StageDirector director(
        {{.At = 1, .Shows = "Rider"}, {.At = 2, .Who = "Rider", .Joins = "Saddle", .Does = "ride"}}, stage);
    director.Play(1);
    const glm::vec3 shown = weapon();
    Step(0.01);
    EXPECT_LT(glm::distance(shown, weapon()), 0.02f);
    director.Play(2);
    const Animator& body = *actor->Get<Animator>();
    EXPECT_TRUE(body.CurrentState(body.LayerIndex("Stances")) == NameHash("Stances.Ride"));
}

TEST_F(Soldiers, AnEngineOfAFilmIsSilentWhenItIsHidden) {
    Audio speaker(LoadAudio());
    const Handle<SceneObject> stage = CreateObject("Stage", Root);
    CreateObject("Engine", stage);
    StageDirector director({{.At = 1, .Sound = "Helicopter", .From = "Engine"}, {.At = 2, .Hides = "Engine"}},
                           stage);
    director.Play(1);
    Step(1);
    EXPECT_TRUE(speaker.IsPlaying("Helicopter"));
    director.Play(2);
    Step(0.1f);
    EXPECT_FALSE(speaker.IsPlaying("Helicopter"));
}

TEST_F(Soldiers, EffectsAreReusedWhenTheyAreShownAgain) {
    Template{"battle_pools"}.Create();
    battle::AnimatedSoldier& soldier = CreateObject("Soldier", Root)->Add<battle::AnimatedSoldier>();
    soldier.Initialize(Make(SoldierClass::Trooper), WeaponName::Minigun1);
    battle::SoldierEffects effects(soldier);
    const auto count = [&] { return Engine::Get().FindAll<ParticleSystem>(Inactive::Included).size(); };
    const auto showAll = [&] {
        using enum battle::EffectType;
        for (const auto each : {Burning, Deafen, KeenEye, Sadist, Invisibility, Poison, AnEyeForAnEye,
                                ReflectDamage, InstantKarma, Regeneration, Provocation, Shocker})
            effects.Apply(each);
        effects.ShowJump(MoleHoles, {1, 0, 0});
        for (int i = 0; i < 35; ++i) Step();
        effects.DiscardAll();
        for (int i = 0; i < 35; ++i) Step();
    };
    showAll();
    const std::size_t made = count();
    EXPECT_TRUE(Engine::Get().FindAll<ParticleSystem>().empty()) << "nothing is left over";
    showAll();
    EXPECT_EQ(count(), made);
    EXPECT_THAT(Log, Each(Not(HasSubstr(" | ")))) << "only what has been applied and discarded";
}

TEST_F(Soldiers, AWoundedSoldierHasNoBurningCigar) {
    const auto cigar = [&](SoldierClass type, SoldierAssembler::AvatarState state) {
        const auto body = SoldierAssembler::CreateAnimatedSoldier(Make(type), *Root, {.State = state});
        return bool(body->GetBelow<ParticleSystem>());
    };
    using enum SoldierAssembler::AvatarState;
    EXPECT_TRUE(cigar(SoldierClass::Orrick, Normal));
    EXPECT_FALSE(cigar(SoldierClass::Orrick, Wounded));
    EXPECT_FALSE(cigar(SoldierClass::Trooper, Normal));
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

TEST_F(ArmySoldiers, ASoldierSmokesWhileHeCarriesTheCardCigar) {
    Give(SkillName::Cigar);
    const Handle<SceneObject> pivot = CreateObject("Pivot");
    const auto shown = SoldierAssembler::CreateAnimatedSoldier(Player->Army.GetSoldier(1)->Data(), *pivot);
    const auto smokes = [&] { return bool(shown->GetBelow<ParticleSystem>()); };
    EXPECT_TRUE(smokes());
    Give(SkillName::WeaponKnife);
    EXPECT_FALSE(smokes());
    Give(SkillName::Cigar);
    EXPECT_TRUE(smokes());
}

TEST_F(ArmySoldiers, ASoldiersFigureTakesTheWeaponThatThePlayerGivesHim) {
    Give(SkillName::WeaponKnife);
    const auto soldier = Player->Army.GetSoldier(1);
    const Handle<SceneObject> pivot = CreateObject("Pivot");
    const auto shown = SoldierAssembler::CreateAnimatedSoldier(soldier->Data(), *pivot);
    const auto copy = soldier->Data();  // as a friend's soldier, who may have the same id
    const auto stranger = SoldierAssembler::CreateAnimatedSoldier(copy, *pivot);
    EXPECT_EQ(Carries(*shown), "Knife: Weapons/Knife");
    Give(SkillName::WeaponMinigun1);
    for (int i = 0; i < 5; ++i) Step();
    EXPECT_EQ(Carries(*shown), "Minigun: Weapons/Minigun1");
    EXPECT_EQ(Carries(*stranger), "Knife: Weapons/Knife");
}

}  // namespace
}  // namespace kestrova::scene
