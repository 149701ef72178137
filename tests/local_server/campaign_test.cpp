#include "foundation/constants.h"
#include "local_server/campaign.h"
#include "local_server/missions.h"
#include "scene/soldiers/soldier_look.h"
#include "tests/local_server/direct_client.h"

#include <gmock/gmock.h>

#include <map>
#include <set>

namespace kestrova::local_server {
namespace {

TEST(Campaign, EachMissionHasEnemiesWithWeaponsCardsAndClothesThatExist) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& id : CampaignMissionIds(rules)) {
        SCOPED_TRACE(id);
        const CampaignMission& mission = CampaignMission::Of(id);
        EXPECT_FALSE(mission.Idea.empty());
        EXPECT_THAT(mission.Landscape, testing::AllOf(testing::Ge(1), testing::Le(3)));
        std::set<std::string> names;
        for (std::size_t wave = 0; wave < mission.Waves.size(); ++wave) {
            const std::vector<WaveEnemy> enemies = EnemiesOf(mission, int(wave));
            EXPECT_THAT(enemies.size(),
                        testing::AllOf(testing::Ge(1), testing::Le(SquadInfo::SoldiersLimit)));
            for (const auto& [name, enemy, health] : enemies) {
                SCOPED_TRACE(name);
                names.insert(name);
                EXPECT_GT(health, 0);
                EXPECT_TRUE(IsEnemySoldier(enemy.Class));
                EXPECT_LE(enemy.Cards.size(), std::size_t(Constants::SoldierActiveSlotsCount));
                EXPECT_TRUE(!enemy.Cards.empty() && IsWeapon(enemy.Cards.front()));
                const auto& look = scene::SoldierLook::Of(enemy.Class);
                EXPECT_LT(enemy.Outfit, int(look.Cloths.size()));
                EXPECT_EQ(look.Cloths.size(), std::max<std::size_t>(look.Hats.size(), 1));
            }
        }
        EXPECT_THAT(names, testing::IsSupersetOf(mission.First));
        EXPECT_THAT(mission.Rockets, testing::AllOf(testing::Ge(1), testing::Le(int(mission.Waves.size()))));
    }
}

/// The first enemy stands in the middle. If there are many, the last ones are outside the picture.
TEST(Campaign, TheBriefingBeginsWithTheBossOrElseWithTheEnemyToAttackFirst) {
    const GameConfigProvider rules = DirectClient::Rules();
    for (const std::string& id : CampaignMissionIds(rules)) {
        const CampaignMission& mission = CampaignMission::Of(id);
        bool hasBoss = false;
        for (std::size_t wave = 0; wave < mission.Waves.size(); ++wave)
            for (const WaveEnemy& each : EnemiesOf(mission, int(wave)))
                hasBoss |= IsEnemyBossSoldier(each.Enemy.Class);
        const networking::AbstractSoldierDTO first =
            *Summarize(PlanMission(id, rules), rules)->Enemies.front().Enemy;
        EXPECT_EQ(IsEnemyBossSoldier(first.Class), hasBoss) << id;
        if (hasBoss || mission.First.empty()) continue;
        const CampaignEnemy target = FirstTargetsOf(mission).front();
        EXPECT_EQ(first.Class, target.Class) << id;
        EXPECT_EQ(int(first.Genome.BodyColorOffset), target.Outfit) << id;
    }
}

TEST(Campaign, EachOutfitOfItsEnemiesIsWorn) {
    std::map<SoldierClass, std::set<int>> worn;
    for (const std::string& id : CampaignMissionIds(DirectClient::Rules())) {
        const CampaignMission& mission = CampaignMission::Of(id);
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
