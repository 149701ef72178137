#include "battle/trick_advice.h"
#include "foundation/constants.h"
#include "foundation/game/landscapes.h"
#include "foundation/game/skill_names.h"
#include "local_server/balance.h"
#include "scene/soldiers/soldier_look.h"
#include "tests/local_server/direct_client.h"
#include "tests/temp_folder.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

#include <cstring>
#include <map>
#include <set>

namespace kestrova::local_server {
namespace {

using testing::AllOf;
using testing::Ge;
using testing::HasSubstr;
using testing::Le;

bool LookAlike(const EnemyDesign& a, const EnemyDesign& b) {
    return a.Class == b.Class && a.Outfit == b.Outfit;
}

TEST(MissionDesign, EachMissionHasAPlaceAndEnemiesWithWeaponsCardsAndClothesThatExist) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& id : DesignedMissions()) {
        SCOPED_TRACE(id);
        const MissionDesign& mission = MissionDesign::Of(id);
        const MissionType type = GetMissionTypeById(id);
        const bool isCampaign = type == MissionType::Campaign;
        EXPECT_EQ(DesignNameOf(TrialsOf(id, rules).front().Mission.Id), id)
            << "a number before it is missing";
        EXPECT_FALSE(mission.Idea.empty());
        EXPECT_GE(mission.Place, BattleLocationName::MultiwaveDesert);
        EXPECT_THAT(mission.Landscape, AllOf(Ge(isCampaign ? 1 : 0), Le(LandscapesCount * LightsCount)));
        // Battles under way keep their number of waves when an update changes their gang.
        const bool hasOneWave = type == MissionType::Farm || type == MissionType::DailyBoss;
        if (!isCampaign) EXPECT_THAT(mission.Waves, testing::SizeIs(hasOneWave ? 1 : 2));
        std::set<std::string> names;
        for (std::size_t wave = 0; wave < mission.Waves.size(); ++wave) {
            const std::vector<WaveEnemy> enemies = EnemiesOf(mission, int(wave));
            // Outside the campaign the level decides how often those in the middle come.
            EXPECT_THAT(enemies.size(), AllOf(Ge(isCampaign ? 1 : 3), Le(SquadInfo::SoldiersLimit)));
            for (const auto& [name, enemy, health] : enemies) {
                SCOPED_TRACE(name);
                names.insert(name);
                EXPECT_TRUE(IsEnemySoldier(enemy.Class));
                EXPECT_LE(enemy.Cards.size(), std::size_t(Constants::SoldierActiveSlotsCount));
                EXPECT_TRUE(!enemy.Cards.empty() && IsWeapon(enemy.Cards.front()));
                const auto& look = scene::SoldierLook::Of(enemy.Class);
                EXPECT_LT(enemy.Outfit, int(look.Cloths.size()));
                EXPECT_EQ(look.Cloths.size(), std::max<std::size_t>(look.Hats.size(), 1));
                for (const WaveEnemy& other : enemies)
                    EXPECT_TRUE(other.Name == name || !LookAlike(other.Enemy, enemy))
                        << "looks like " << other.Name;
            }
        }
        EXPECT_THAT(names, testing::IsSupersetOf(mission.First));
        EXPECT_THAT(mission.Rockets, AllOf(Ge(1), Le(int(mission.Waves.size()))));
    }
}

/// The first enemy stands in the middle. If there are many, the last ones are outside the picture.
TEST(MissionDesign, TheBriefingBeginsWithTheBossOrElseWithTheEnemyToAttackFirst) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& name : DesignedMissions()) {
        const MissionDesign& design = MissionDesign::Of(name);
        const Mission mission = TrialsOf(name, rules).front().Mission;
        bool hasBoss = false;
        for (int wave = 0; wave < mission.WavesCount; ++wave)
            for (const WaveEnemy& each : EnemiesIn(mission, wave))
                hasBoss |= IsEnemyBossSoldier(each.Enemy.Class);
        const networking::AbstractSoldierDTO first = *Summarize(mission, rules)->Enemies.front().Enemy;
        EXPECT_EQ(IsEnemyBossSoldier(first.Class), hasBoss) << name;
        if (hasBoss || design.First.empty()) continue;
        const EnemyDesign target = FirstTargetsOf(design).front();
        EXPECT_EQ(first.Class, target.Class) << name;
        EXPECT_EQ(int(first.Genome.BodyColorOffset), target.Outfit) << name;
    }
}

/// The advice after a defeat is found by the enemies' cards, not by the mission.
TEST(MissionDesign, TheAdviceAfterADefeatFitsTheOrdersThatWin) {
    using enum SkillName;
    // The advice about these is to attack the other enemies first.
    const std::set decoys{AnEyeForAnEye, ReflectDamage, Provocation};
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& name : DesignedMissions()) {
        const Mission mission = TrialsOf(name, rules).back().Mission;
        if (mission.Type == MissionType::Campaign) continue;  // has its own advice
        for (int wave = 0; wave < mission.WavesCount; ++wave) {
            SquadInfo enemies;
            enemies.AllSoldiers = MakeWaveEnemies(mission, wave, rules);
            const battle::TrickAdvice* const advice = battle::FindAdvice(enemies);
            const std::vector<SoldierIdentity> first = WiseOrders(mission).Targets[std::size_t(wave)];
            if (first.empty()) continue;
            EXPECT_TRUE(advice || mission.Type == MissionType::DailyBoss)
                << name << ": trick_advice.cpp lacks its trick";
            if (!advice) continue;
            EXPECT_NE(TextOf(*advice), EnumName(advice->Card)) << "MissionAdvice.json lacks this text";
            for (const Ref<SoldierInfo>& each : enemies.AllSoldiers)
                if (std::ranges::count(each->Skills, advice->Card, &SkillInfo::Name))
                    EXPECT_EQ(std::ranges::count(first, each->Identity) > 0, !decoys.contains(advice->Card))
                        << name << ", wave " << wave + 1 << ": " << EnumName(advice->Card);
        }
    }
}

/// Enemies with the same trick can wear different hats, by which the advice names them.
TEST(MissionDesign, TheAdviceAfterADefeatNamesAHatThatIsThere) {
    const GameConfigProvider rules = DirectClient::Rules();
    const std::vector<std::pair<std::string, std::string>> terms = {
        {"BossMission4", "CampaignMission_Campaign2_Mission11_34"},  // plaster
        {"BossMission2", "MassHeal"},                                // earmuffs
        {"FarmMission6", "CampaignMission_Campaign1A_Mission9_17"},  // mohawk
        {"FarmMission3", "CampaignMission_Campaign1A_Mission8_15"},  // traffic cone
        {"LadderMission1", "LadderMission1"},                        // sergeant
        {"FarmMission8", "AnEyeForAnEye"},                           // nightcap
        {"BossMission1", "Provocation"}};                            // horns
    for (const auto& [mission, term] : terms) {
        SquadInfo enemies;
        enemies.AllSoldiers = MakeWaveEnemies(TrialsOf(mission, rules).back().Mission, 0, rules);
        EXPECT_EQ(TextOf(*battle::FindAdvice(enemies)), ui::Loc::GetTranslation("MissionAdvice", term))
            << mission;
    }
}

TEST(MissionDesign, AMistakeInTheFileIsReportedWithItsMissionWhenTheFileIsRead) {
    const AssetsFolder changed;
    const std::string file = "configuration/Missions.json", text = Assets::Read(file);
    const std::tuple<const char*, const char*, const char*> mistakes[] = {
        {R"(["Rifleman", "Torch 0.7"])", R"(["Riffleman", "Torch 0.7"])", "Riffleman"},
        {R"(["Rifleman", "Torch 0.7"])", R"(["Rifleman", "Torch 0,7"])", "Torch 0,7"},
        {R"("First": ["Torch"])", R"("First": ["Torchh"])", "Torchh"},
        {R"("Victories": 0.83)", R"("Victories": 83)", "Victories"}};
    for (const auto& [right, wrong, named] : mistakes) {
        std::string mistaken = text;
        mistaken.replace(text.find(right), std::strlen(right), wrong);
        changed.Write(file, mistaken);
        EXPECT_THAT([] { MissionTable::Read(); },
                    testing::ThrowsMessage<FormatError>(AllOf(
                        HasSubstr("Missions.json"), HasSubstr("Campaign1A_Mission3_5"), HasSubstr(named))));
    }
}

TEST(MissionDesign, EachOutfitOfTheEnemiesIsWorn) {
    std::map<SoldierClass, std::set<int>> worn;
    for (const std::string& name : DesignedMissions()) {
        const MissionDesign& mission = MissionDesign::Of(name);
        for (std::size_t wave = 0; wave < mission.Waves.size(); ++wave)
            for (const WaveEnemy& each : EnemiesOf(mission, int(wave)))
                worn[each.Enemy.Class].insert(each.Enemy.Outfit);
    }
    for (const auto& [type, outfits] : worn)
        for (int outfit = 0; outfit < int(scene::SoldierLook::Of(type).Cloths.size()); ++outfit)
            EXPECT_TRUE(outfits.contains(outfit)) << EnumName(type) << " has an outfit " << outfit;
}

}  // namespace
}  // namespace kestrova::local_server
