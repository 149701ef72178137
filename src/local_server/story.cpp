#include "local_server/story.h"

#include "configuration/document/soldier_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/errors.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/json/json.h"
#include "local_server/battle/simulation.h"
#include "local_server/soldiers.h"

#include <fstream>

namespace kestrova::local_server {

namespace {

using enum SoldierClass;

struct Fighter {
    SoldierClass Class;
    const char* Name;
    std::vector<SkillName> Cards;
    int HatId;  // the hat that he wears in the films and in his portrait
};

/// The soldiers of the opening battle. Those who speak in the first lessons are among them.
const std::vector<Fighter>& Veterans() {
    using enum SkillName;
    static const std::vector<Fighter> all = {
        {Commando, "Bruno", {WeaponMinigun2, Hardy}, 1},
        {Sniper, "Vera", {WeaponSniperRifle2, KeenEye}, 0},
        {Rocketeer, "Otto", {WeaponRocketLauncher1, MolotovCocktail}, 0},
        {Scout, "Finn", {WeaponShotgun2, MoleHoles}, 2},
    };
    return all;
}

const std::vector<std::vector<SoldierClass>>& Enemies() {
    static const std::vector<std::vector<SoldierClass>> waves = {
        {EnemyTrooper, EnemyManiac, EnemyTrooper, EnemyFlameman},
        {EnemyCommando, EnemyNinja, BossTinhead, EnemyTrooper},
    };
    return waves;
}

/// The air strike that the player calls in the second wave. It kills the giant and hits all other enemies, because the
/// player may choose any of them, but the battle is already written.
constexpr AirStrikeInfo rockets{.Target = {.Id = 3, .Camp = Camp::Defender}, .Damage = 280, .DamageArea = 2};

SquadInfo::Soldiers MakeVeterans(const GameConfigProvider& rules) {
    constexpr int level = 20, cardLevel = 12;
    Random random(20);
    SquadInfo::Soldiers squad;
    for (const Fighter& each : Veterans()) {
        auto profile = MakeRandomProfile(each.Class, SoldierGrade::Rare, level, 0, random, rules);
        profile.FullName.FirstName = each.Name;
        profile.Genome.FaceIdentity.Race = Race::Caucasoid;
        profile.Genome.HatId = each.HatId;
        profile.InitialStats.InitialSkills.clear();
        for (const SkillName card : each.Cards)
            profile.InitialStats.InitialSkills.push_back({card, cardLevel});
        squad.push_back(
            ToSoldierInfo(*MakeSoldier(profile, int(squad.size()) + 1, rules), Camp::Attacker, rules));
    }
    return squad;
}

SquadInfo::Soldiers MakeEnemies(int wave, const GameConfigProvider& rules) {
    constexpr int level = 14;
    Random random(std::uint32_t(wave) + 1);
    SquadInfo::Soldiers squad;
    for (const SoldierClass each : Enemies().at(std::size_t(wave)))
        squad.push_back(ToSoldierInfo(
            *MakeRandomSoldier(each, SoldierGrade::Common, level, int(squad.size()) + 1, random, rules),
            Camp::Defender, rules));
    return squad;
}

/// Whether all veterans survive and win soon: the player can only watch.
bool IsGoodStory(const BattleInfo& after, const WaveResult& wave) {
    constexpr int longest = 26;  // log entries, about 10 seconds
    return wave.Winner == Camp::Attacker && after.AttackerSquad().GetDeadSoldiers().empty() &&
           wave.Log.size() <= longest;
}

void Write(const std::filesystem::path& file, const SimulationInfo& battle) {
    std::ofstream(file) << ToJson(battle) << "\n";
    if (!std::filesystem::exists(file)) throw InputOutputError(file.string() + " cannot be written.");
}

}  // namespace

SimulationInfo FightStoryWave(int wave, const GameConfigProvider& rules) {
    constexpr std::uint32_t tries = 10'000;
    for (std::uint32_t seed = 1; seed < tries; ++seed) {
        const Ref<BattleInfo> info = New<BattleInfo>();
        info->WaveIndex = wave;
        const DefaultDispositionManager places;
        info->PlaceSquad(SquadInfo::Make("Veterans", Camp::Attacker, 0, 0, {.AirStrikesCount = 1}),
                         MakeVeterans(rules), places);
        info->PlaceSquad(SquadInfo::Make("FarmMission3", Camp::Defender, 0, 0), MakeEnemies(wave, rules),
                         places);
        if (wave == 1) info->AttackerSquad().AirStrike = New(rockets);
        WaveResult fought = FightWave(*info, rules, seed);
        if (!IsGoodStory(*info, fought)) continue;
        RemoveExperience(fought.Log);  // the veterans are not the player's soldiers
        return {int(seed), info, std::move(fought.Log)};
    }
    throw InvalidOperationError("The veterans do not win this wave any more.");
}

void WriteStoryBattles(const std::filesystem::path& folder, const GameConfigProvider& rules) {
    std::filesystem::create_directories(folder);
    Write(folder / "TutorWave1.json", FightStoryWave(0, rules));
    Write(folder / "TutorWave2.json", FightStoryWave(1, rules));
}

}  // namespace kestrova::local_server
