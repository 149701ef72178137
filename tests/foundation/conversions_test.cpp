#include "foundation/errors.h"
#include "foundation/game/conversions.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"

#include <gtest/gtest.h>

namespace kestrova {
namespace {

TEST(Conversions, ResourcesConvertToPricesAndBack) {
    for (const ResourceType resource :
         {ResourceType::Gold, ResourceType::Cash, ResourceType::SkillPoints, ResourceType::SoldierXP})
        EXPECT_EQ(ToResourceType(ToPriceType(resource)), resource);
    EXPECT_THROW(ToResourceType(PriceType::RealCurrency), ArgumentError);
    EXPECT_EQ(ToResourceType(PlayerRewardComponent::SoldierExperience), ResourceType::SoldierXP);
    EXPECT_THROW(ToResourceType(PlayerRewardComponent::Chests), ArgumentError);
}

TEST(Conversions, SceneNamesConvertToBattleLocations) {
    EXPECT_EQ(ToBattleLocationName(SceneName::Paris), BattleLocationName::Paris);
    EXPECT_EQ(ToBattleLocationName(SceneName::London), BattleLocationName::London);
    EXPECT_THROW(ToBattleLocationName(SceneName::MilitaryBase), ArgumentError);
    EXPECT_TRUE(IsMultiwaveBattle(SceneName::MultiwaveJungle));
    EXPECT_FALSE(IsMultiwaveBattle(SceneName::Tokyo));
}

TEST(Conversions, SoldierClassesHaveASortOrderAndAnIcon) {
    EXPECT_LT(GetSoldierClassOrder(SoldierClass::Sniper), GetSoldierClassOrder(SoldierClass::Doctor));
    EXPECT_EQ(GetSoldierClassOrder(SoldierClass::EnemyManiac), 8);
    EXPECT_EQ(GetSoldierClassOrder(SoldierClass::Ravolt), 8);
    EXPECT_EQ(GetIconName(SoldierClass::ScoutGirl), "Scout");
    EXPECT_EQ(GetIconName(SoldierClass::EnemyNinja), "");
}

TEST(Conversions, WeaponsAndSomeAbilitiesAreOffensive) {
    EXPECT_TRUE(IsOffensive(SkillName::WeaponKnife));
    EXPECT_TRUE(IsOffensive(SkillName::Sadist));
    EXPECT_FALSE(IsOffensive(SkillName::Heal));
}

TEST(Conversions, AWeaponsCardOfANewerServerHasNoWeapon) {
    EXPECT_EQ(GetSkillWeapon(SkillName(187)), noWeapon);
}

}  // namespace
}  // namespace kestrova
