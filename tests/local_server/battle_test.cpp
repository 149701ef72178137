#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/assets.h"
#include "foundation/battle/disposition.h"
#include "foundation/collections.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/weapon_names.h"
#include "foundation/json/json.h"
#include "local_server/battle/fight.h"
#include "local_server/battle/simulation.h"
#include "local_server/soldiers.h"
#include "tests/local_server/log_check.h"

#include <gmock/gmock.h>

#include <set>

namespace kestrova::local_server {
namespace {

using testing::IsEmpty;

const GameConfigProvider& Rules() {
    static const GameConfigProvider rules(configuration::ReadAuthoredDocument());
    return rules;
}

struct Side {
    int Count;
    int Level;
};

BattleInfo Prepare(Random& random, Side attackers, Side defenders) {
    BattleInfo info;
    for (const auto& [camp, side] :
         {std::pair{Camp::Attacker, attackers}, std::pair{Camp::Defender, defenders}}) {
        SquadInfo::Soldiers soldiers;
        for (int id = 1; id <= side.Count; ++id) {
            const SoldierClass any = *SelectRandom(GetPlayerSoldierClasses(), random);
            soldiers.push_back(
                ToSoldierInfo(*MakeRandomSoldier(any, SoldierGrade::Common, side.Level, id, random, Rules()),
                              camp, Rules()));
        }
        info.PlaceSquad(SquadInfo::Make("", camp, 0, 0), soldiers, DefaultDispositionManager());
    }
    return info;
}

BattleInfo Copy(const BattleInfo& info) { return FromJson<BattleInfo>(ToJson(info)); }

/// Gives every soldier random cards, so that every effect occurs in some battle.
void ShuffleCards(BattleInfo& info, Random& random) {
    for (const Ref<SquadInfo>& squad : info.Squads)
        for (const Ref<SoldierInfo>& soldier : squad->AllSoldiers) {
            soldier->MoneyBonus = {0, 200};
            for (int count = random.Range(1, 5); count > 0; --count)
                soldier->AddSkill(
                    {*SelectRandom(GetWeaponsAndAbilities(), random), random.Range(1, 26), 1, 103});
        }
}

TEST(Battle, EveryLogOfARandomBattleIsValid) {
    Random random(8);
    std::set<ActionName> kinds;
    for (int number = 0; number < 3'000; ++number) {
        BattleInfo info = Prepare(random, {random.Range(1, 7), random.Range(1, 40)},
                                  {random.Range(1, 7), random.Range(1, 40)});
        ShuffleCards(info, random);
        if (number % 5 == 0) info.AttackerSquad().AirStrike = New(AirStrikeInfo{{1, Camp::Defender}, 90, 1});
        const BattleInfo before = Copy(info);
        const WaveResult wave = FightWave(info, Rules(), std::uint32_t(number));
        for (const ActionLog& each : wave.Log) kinds.insert(each.ActionName);
        ASSERT_THAT(CheckBattleLog(before, {number, New(info), wave.Log}), IsEmpty()) << "battle " << number;
    }
    EXPECT_EQ(kinds.size(), 42u) << "all kinds that the game can show";
}

TEST(Battle, SoldiersRunWithoutDetours) {
    Random random(1);
    int runs = 0;
    for (int number = 0; number < 100; ++number) {
        BattleInfo info = Prepare(random, {6, 20}, {6, 20});
        const std::vector<ActionLog> log = FightWave(info, Rules(), std::uint32_t(number)).Log;
        const auto cell = [](const ActionLog& each) {
            return *each.Parameters.GetParameter<Ref<Position>>(LogKey::Position);
        };
        for (std::size_t i = 2; i < log.size(); ++i) {
            const auto isStep = [&](const ActionLog& each) {
                return each.ActionName == ActionName::Move && each.SoldierId == log[i].SoldierId;
            };
            if (!std::all_of(&log[i - 2], &log[i] + 1, isStep)) continue;
            ++runs;
            EXPECT_FALSE(cell(log[i]).IsAlongside(cell(log[i - 2]))) << ToText(cell(log[i]));
        }
    }
    EXPECT_GT(runs, 0);
}

TEST(Battle, TheTutorialBattlesAreValidAndThePlayersSquadSurvives) {
    for (const char* name : {"battles/TutorWave1.json", "battles/TutorWave2.json"}) {
        const auto wave = FromJson<SimulationInfo>(Assets::Read(name));
        const BattleInfo before = Copy(*wave.BattleInfo);
        for (const Ref<SquadInfo>& squad : before.Squads)
            for (const Ref<SoldierInfo>& each : squad->AllSoldiers) {
                each->IsDead = false;
                each->Health = each->MaxHealth;
            }
        EXPECT_THAT(CheckBattleLog(before, wave), IsEmpty()) << name;
        EXPECT_THAT(wave.BattleInfo->AttackerSquad().GetDeadSoldiers(), IsEmpty())
            << "a soldier of the player died";
        EXPECT_EQ(std::ranges::count(wave.ActionLogs, ActionName::ExperienceChanged, &ActionLog::ActionName),
                  0);
    }
}

/// The player can choose any enemy, but the log was written before.
TEST(Battle, TheOpeningsRocketsKillTheGiantAndHitAllOthers) {
    const auto wave = FromJson<SimulationInfo>(Assets::Read("battles/TutorWave2.json"));
    const auto strike = std::ranges::find(wave.ActionLogs, ActionName::AirStrike, &ActionLog::ActionName);
    ASSERT_NE(strike, wave.ActionLogs.end());
    std::set<int> hit, killed;
    for (const DamageLogItem& each : strike->Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage)->Items) {
        hit.insert(each.SoldierId.Id);
        if (each.IsMortal) killed.insert(each.SoldierId.Id);
    }
    const auto& enemies = wave.BattleInfo->DefenderSquad().AllSoldiers;
    EXPECT_EQ(hit.size(), enemies.size());
    for (const Ref<SoldierInfo>& each : enemies)
        if (IsEnemyBossSoldier(each->Class)) EXPECT_TRUE(killed.contains(each->Identity.Id));
}

TEST(Battle, TheBetterSquadWinsMoreOften) {
    const auto shareWon = [](int levelsBelow) {
        Random random(11);
        int won = 0, rounds = 0;
        constexpr int battles = 1'000;
        for (int number = 0; number < battles; ++number) {
            const int count = random.Range(1, 7), level = random.Range(10, 30);
            BattleInfo info = Prepare(random, {count, level}, {count, level - levelsBelow});
            const WaveResult wave = FightWave(info, Rules(), std::uint32_t(number));
            won += wave.Winner == Camp::Attacker;
            rounds += int(std::ranges::count(wave.Log, ActionName::StartRound, &ActionLog::ActionName));
        }
        EXPECT_THAT(rounds, testing::AllOf(testing::Ge(3 * battles), testing::Le(7 * battles)));
        return double(won) / battles;
    };
    EXPECT_NEAR(shareWon(0), 0.5, 0.06);
    EXPECT_NEAR(shareWon(3), 0.88, 0.08);
    EXPECT_GT(shareWon(8), 0.9);
}

/// The client counts down the last rounds before this limit.
TEST(Battle, TheAttackerLosesWhenTheRoundsRunOut) {
    Random random(5);
    BattleInfo info = Prepare(random, {2, 9}, {1, 3});
    for (const Ref<SquadInfo>& squad : info.Squads)
        for (const Ref<SoldierInfo>& each : squad->AllSoldiers) {
            each->Skills.clear();  // some cards kill with one shot
            each->Health = each->MaxHealth = 1'000'000;
        }
    EXPECT_EQ(FightWave(info, Rules(), 1).Winner, Camp::Defender);
    EXPECT_EQ(info.AttackerSquad().BattleResult, BattleResult::Lost);
}

/// The chance to hit has a limit, which good snipers reach. More accuracy must be worth something to them, too.
TEST(Battle, MoreAccuracyAlwaysDoesMoreDamage) {
    const auto damageWith = [](int accuracy) {
        Random random(5);
        BattleInfo info = Prepare(random, {1, 1}, {1, 1});
        for (const Ref<SquadInfo>& squad : info.Squads)
            for (const Ref<SoldierInfo>& each : squad->AllSoldiers) {
                each->Skills.clear();
                each->Health = each->MaxHealth = 100'000'000;
            }
        SoldierInfo& sniper = *info.AttackerSquad().AllSoldiers[0];
        sniper.AddSkill({SkillName::WeaponSniperRifle1, 1, 1, 103});
        sniper.Accuracy = accuracy;
        std::int64_t sum = 0;
        for (std::uint32_t seed = 1; seed <= 50; ++seed) {
            BattleInfo copy = Copy(info);
            FightWave(copy, Rules(), seed);
            const SoldierInfo& victim = *copy.DefenderSquad().AllSoldiers[0];
            sum += victim.MaxHealth - victim.Health;
        }
        return sum;
    };
    const std::int64_t usual = damageWith(80), good = damageWith(130), best = damageWith(180);
    EXPECT_LT(usual, good);
    EXPECT_LT(good, best);
}

TEST(Battle, AnAirStrikeDoesAllTheDamageThatIsPromised) {
    Random random(5);
    BattleInfo info = Prepare(random, {1, 1}, {1, 1});
    constexpr int damage = 40;  // not divisible by the three bombs
    info.DefenderSquad().AllSoldiers[0]->Health = damage + 1;
    info.AttackerSquad().AirStrike = New(AirStrikeInfo{{1, Camp::Defender}, damage, 1});
    int done = 0;
    for (const ActionLog& each : FightWave(info, Rules(), 1).Log)
        if (each.ActionName == ActionName::AirStrike)
            for (const DamageLogItem& hit :
                 each.Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage)->Items)
                done += hit.Amount;
    EXPECT_EQ(done, damage);
}

/// The player always sees three rockets land. A stronger strike must not do less to the neighbours because the target
/// dies of the first rocket.
TEST(Battle, AnAirStrikeHurtsTheTargetsNeighboursHoweverSoonTheTargetDies) {
    const auto neighboursDamage = [](int targetsHealth) {
        Random random(5);
        BattleInfo info = Prepare(random, {1, 1}, {2, 1});
        constexpr int damage = 90, area = 10;
        info.DefenderSquad().AllSoldiers[0]->Health = targetsHealth;
        info.DefenderSquad().AllSoldiers[1]->Health = 2 * damage;
        info.AttackerSquad().AirStrike = New(AirStrikeInfo{{1, Camp::Defender}, damage, area});
        int sum = 0;
        for (const ActionLog& each : FightWave(info, Rules(), 1).Log)
            if (each.ActionName == ActionName::AirStrike)
                for (const DamageLogItem& hit :
                     each.Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage)->Items)
                    if (hit.SoldierId.Id == 2) sum += hit.Amount;
        return sum;
    };
    for (const int targetsHealth : {1, 31, 61, 200}) EXPECT_EQ(neighboursDamage(targetsHealth), 45);
}

/// The soldiers' screens also count both cards.
TEST(Battle, ACardForAnAllyClassAlsoRaisesItsOwnBearer) {
    Random random(5);
    BattleInfo info = Prepare(random, {2, 20}, {1, 1});
    for (const Ref<SquadInfo>& squad : info.Squads)
        for (const Ref<SoldierInfo>& each : squad->AllSoldiers) each->Skills.clear();
    const SquadInfo::Soldiers& squad = info.AttackerSquad().AllSoldiers;
    squad[0]->Class = SoldierClass::Trooper;
    squad[1]->Class = SoldierClass::Commando;
    squad[0]->AddSkill({SkillName::SheriffStar, 1, 1, 100});  // raises the accuracy of troopers
    squad[0]->AddSkill({SkillName::Declaration, 1, 1, 101});  // raises the accuracy of commandos
    std::multiset<int> raised;
    for (const ActionLog& each : FightWave(info, Rules(), 1).Log)
        if (each.ActionName == ActionName::AllyParameterBonus)
            for (const Impact& impact :
                 each.Parameters.GetParameter<Ref<ImpactCollection>>(LogKey::Amount)->Items)
                raised.insert(impact.SoldierId.Id);
    EXPECT_THAT(raised, testing::ElementsAre(1, 2));
}

/// The game shows these gains above the soldiers.
TEST(Battle, OnlyTheAttackersOwnSoldiersBelowTheirHighestLevelGainExperience) {
    Random random(5);
    const int most = Rules().GetExperience(Rules().GetMaxLevelForGrade(SoldierGrade::Common));
    std::set<int> winners;
    for (int number = 0; number < 30; ++number) {
        BattleInfo info = Prepare(random, {4, 9}, {4, 9});
        const SquadInfo::Soldiers& squad = info.AttackerSquad().AllSoldiers;
        squad[0]->FriendSoldierHelp = New<FriendSoldierHelpInfo>();
        squad[1]->Experience = most;
        squad[2]->Experience = most - 1;
        for (const ActionLog& each : FightWave(info, Rules(), std::uint32_t(number)).Log) {
            if (each.ActionName != ActionName::ExperienceChanged) continue;
            EXPECT_EQ(each.SoldierId->Camp, Camp::Attacker);
            winners.insert(each.SoldierId->Id);
        }
        EXPECT_LE(squad[2]->Experience, most);
    }
    EXPECT_THAT(winners, testing::ElementsAre(3, 4));
}

TEST(Battle, ARunningSoldierIsTargetedLessThanAStandingOne) {
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {2, 20});
    Fight fight(info, Rules(), 1);
    for (Combatant& each : fight.Combatants) each.Cards.Common.clear();
    Combatant* const easiest = fight.ChooseTarget(fight.Combatants.front());
    easiest->HasRun = true;
    EXPECT_NE(fight.ChooseTarget(fight.Combatants.front()), easiest);
}

TEST(Battle, AnOrderHoldsUntilItsTargetHasFallen) {
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {2, 20});
    Fight fight(info, Rules(), 1);
    for (Combatant& each : fight.Combatants) each.Cards.Common.clear();
    Combatant& soldier = fight.Combatants.front();
    Combatant* const easiest = fight.ChooseTarget(soldier);
    Combatant& other = fight.Combatants[easiest == &fight.Combatants[1] ? 2 : 1];
    soldier.Body.Info->DefaultTarget = other.Body.Id;
    EXPECT_EQ(fight.ChooseTarget(soldier), &other);
    other.Body.Health = 0;
    EXPECT_EQ(fight.ChooseTarget(soldier), easiest);
}

TEST(Battle, ASoldierStillAttacksInTheTurnInWhichHeThrowsAGrenade) {
    Random random(5);
    BattleInfo info = Prepare(random, {1, 20}, {1, 20});
    SoldierInfo& thrower = *info.AttackerSquad().AllSoldiers[0];
    thrower.AddSkill({SkillName::MolotovCocktail, 1, 1, 103});
    info.DefenderSquad().AllSoldiers[0]->Health = info.DefenderSquad().AllSoldiers[0]->MaxHealth = 1'000'000;
    const std::vector<ActionLog> log = FightWave(info, Rules(), 1).Log;
    const auto thrown = std::ranges::find(log, ActionName::GrenadeAttack, &ActionLog::ActionName);
    ASSERT_NE(thrown, log.end());
    const auto attack = std::find_if(thrown, log.end(), [&](const ActionLog& each) {
        return each.ActionName == ActionName::WeaponAttack && each.SoldierId == thrower.Identity;
    });
    EXPECT_TRUE(std::none_of(
        thrown, attack, [](const ActionLog& each) { return each.ActionName == ActionName::StartRound; }));
}

TEST(Battle, BulletsOfABullpupRicochetAndItsGrenadesPoison) {
    Random random(5);
    BattleInfo info = Prepare(random, {1, 30}, {3, 30});
    for (const Ref<SquadInfo>& squad : info.Squads)
        for (const Ref<SoldierInfo>& each : squad->AllSoldiers) {
            each->Skills.clear();
            each->Health = each->MaxHealth = 1'000'000;
        }
    info.AttackerSquad().AllSoldiers[0]->AddSkill({SkillName::WeaponAssaultRifleF2000, 25, 1, 100});
    std::set<std::pair<ActionName, DamageEffectName>> seen;
    for (const ActionLog& entry : FightWave(info, Rules(), 1).Log) {
        if (!entry.SoldierId || entry.SoldierId->Camp != Camp::Attacker ||
            !entry.Parameters.Parameters.Contains(LogKey::Damage))
            continue;
        for (const DamageLogItem& item : entry.Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage)->Items)
            for (const DamageEffectLog& effect : item.DamageEffects) {
                seen.insert({entry.ActionName, effect.Name});
                EXPECT_EQ(effect.Name == DamageEffectName::Ricochet, item.SoldierId != item.TargetSoldierId);
            }
    }
    EXPECT_THAT(seen, testing::ElementsAre(
                          std::pair(ActionName::WeaponAttack, DamageEffectName::Ricochet),
                          std::pair(ActionName::UnderBarrelGrenadeAttack, DamageEffectName::Poison)));
}

TEST(Battle, ASoldierWithBreakthroughTargetsInvisibleEnemies) {
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {2, 20});
    Fight fight(info, Rules(), 1);
    Combatant& soldier = fight.Combatants.front();
    soldier.Cards.Common.clear();
    Combatant* const nearest = fight.ChooseTarget(soldier);
    nearest->Body.Effects[DamageEffectName::Invisible] = 1;
    EXPECT_NE(fight.ChooseTarget(soldier), nearest);
    soldier.Cards.Common[configuration::SkillImprovementName::Breakthrough] = 100;
    EXPECT_EQ(fight.ChooseTarget(soldier), nearest);
}

TEST(Battle, CamouflageMakesItsBearerATargetLessOften) {
    constexpr int turns = 2'000, percent = 20;
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {2, 20});
    Fight fight(info, Rules(), 1);
    for (Combatant& each : fight.Combatants) each.Cards.Common.clear();
    Combatant& soldier = fight.Combatants.front();
    Combatant* const nearest = fight.ChooseTarget(soldier);
    nearest->Cards.Common[configuration::SkillImprovementName::Camouflage] = percent;
    int others = 0;
    for (int turn = 0; turn < turns; ++turn) others += fight.ChooseTarget(soldier) != nearest;
    EXPECT_NEAR(others, turns * percent / 100, turns / 50);
}

TEST(Battle, ASoldierWhoProvokesHisEnemiesStillAttacks) {
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 30}, {1, 1});
    Fight fight(info, Rules(), 1);
    for (Combatant& each : fight.Combatants) each.Cards.Common.clear();
    fight.Combatants.front().Cards.Common[configuration::SkillImprovementName::Provocation] = 100;
    EXPECT_EQ(fight.Run(), Camp::Attacker);
}

TEST(Battle, PoisonDoesNotHurtImmuneSoldiers) {
    using enum configuration::SkillImprovementName;
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {1, 20});
    Fight fight(info, Rules(), 1);
    Combatant &doctor = fight.Combatants.front(), &victim = fight.Combatants.back();
    doctor.Cards.Common = {{PlagueFog, 100}};
    const auto effectOfHit = [&](const Promises& victims) {
        victim.Cards.Common = victims;
        Hit hit{.Victim = &victim.Body, .Amount = 1};
        AddHitEffects(fight, doctor, victim, {}, hit);
        return hit.Effects.at(0).Name;
    };
    EXPECT_EQ(effectOfHit({}), DamageEffectName::Poison);
    EXPECT_EQ(effectOfHit({{PlagueImmune, 1}}), DamageEffectName::Resistance);
    EXPECT_EQ(effectOfHit({{PoisonResistance, 100}}), DamageEffectName::Resistance);

    fight.Clouds.push_back({.Id = "1", .Area = {{0, 0}, {100, 100}}, .Percent = 10, .Rounds = 3});
    for (const auto each : {PlagueImmune, PoisonResistance}) {
        victim.Cards.Common = {{each, 100}};
        ApplyClouds(fight);
    }
    EXPECT_FALSE(victim.Body.IsWounded());
    EXPECT_TRUE(doctor.Body.IsWounded());
}

TEST(Battle, ALightWeaponRaisesTheSpeedEvenIfItIsNotInUse) {
    constexpr int gain = 3;
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {1, 20});
    Fight fight(info, Rules(), 1);
    Combatant& soldier = fight.Combatants.front();
    soldier.Cards.Common.clear();
    soldier.Cards.Weapons = {
        {.Weapon = soldier.Body.Weapon},
        {.Weapon = WeaponName::Magnum2, .Own = {{configuration::SkillImprovementName::LightWeight, gain}}}};
    const int before = soldier.Body.Speed;
    GiveBonuses(fight, soldier);
    EXPECT_EQ(soldier.Body.Speed, before + gain);
}

/// Ten percent of five points is less than one point, so it must be granted by chance.
TEST(Battle, DamageCardsWithPercentagesAlsoWorkForWeakHits) {
    using enum configuration::SkillImprovementName;
    constexpr int hits = 2'000, amount = 5, percent = 10, fair = hits * amount * percent / 100;
    Random random(5);
    const BattleInfo info = Prepare(random, {1, 20}, {1, 20});
    Fight fight(info, Rules(), 1);
    Combatant &soldier = fight.Combatants.front(), &victim = fight.Combatants.back();
    soldier.Cards.Common = {{Sadist, percent}};
    victim.Cards.Common = {{ReflectDamage, percent}};
    victim.Body.Health = victim.Body.MaxHealth - 1;
    int more = 0, back = 0;
    for (int number = 0; number < hits; ++number) {
        Hit hit{.Victim = &victim.Body, .Amount = amount};
        AddHitEffects(fight, soldier, victim, {}, hit);
        more += hit.Amount - amount;
        for (const HitEffect& each : hit.Effects)
            if (each.Name == DamageEffectName::ReflectDamage) back += each.Amount;
    }
    EXPECT_NEAR(more, fair, fair / 10);
    EXPECT_NEAR(back, fair * 1.1, fair / 10);  // ten percent of the sadist's extra damage are reflected, too
}

TEST(Battle, TheSameSeedGivesTheSameLog) {
    const auto fight = [](std::uint32_t seed) {
        Random random(3);
        BattleInfo info = Prepare(random, {4, 12}, {4, 12});
        return ToJson(FightWave(info, Rules(), seed).Log);
    };
    EXPECT_EQ(fight(1), fight(1));
    EXPECT_NE(fight(1), fight(2));
}

}  // namespace
}  // namespace kestrova::local_server
