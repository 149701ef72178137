#include "configuration/document/client_config.h"
#include "foundation/errors.h"
#include "foundation/game/skill_names.h"
#include "foundation/json/json.h"
#include "model/skills/skills_collection.h"

#include <gmock/gmock.h>

namespace kestrova::model {
namespace {

using enum SkillsMergeResultType;
using enum SkillGrade;

/// Common cards have up to 100 points, legendary ones 100 to 300.
struct SkillsTest : testing::Test {
    SkillsTest() {
        configuration::ClientConfig::SetCurrent(
            New(FromJson<configuration::ClientConfig>(R"({"SkillLevelsConfig":[
            {"Level":1,"Grade":0,"Points":0},{"Level":2,"Grade":0,"Points":50},{"Level":3,"Grade":0,"Points":100},
            {"Grade":1,"Points":100},{"Grade":2,"Points":100},{"Grade":3,"Points":100},
            {"Level":4,"Grade":4,"Points":100},{"Level":5,"Grade":4,"Points":200},
            {"Level":6,"Grade":4,"Points":300}]})")));
    }
    static SkillPointer Card(int points, SkillGrade grade = Common, bool isInEvolution = false) {
        return std::make_shared<Skill>(SkillData{SkillName::WeaponKnife, grade, points, isInEvolution});
    }
};

TEST_F(SkillsTest, CardsMergeUpToTheLimitOfTheirGrade) {
    struct Case {
        const char* What;
        SkillPointer Target, Source;
        SkillsMergeResultType Result;
        int TargetPoints, SourcePoints;
        SkillGrade TargetGrade;
    };
    const Case cases[] = {
        {"both fit", Card(10), Card(20), Full, 30, 20, Common},
        {"the rest stays", Card(60), Card(70), Partial, 100, 30, Common},
        {"a full card must rise first", Card(100), Card(20), EvolutionRequired, 100, 20, Common},
        {"the better grade wins", Card(20), Card(150, Legendary), Full, 170, 150, Legendary},
        {"a full legend takes nothing more", Card(300, Legendary), Card(50), Partial, 300, 50, Legendary},
        {"who rises is busy", Card(10, Common, true), Card(10), Failed, 10, 10, Common},
    };
    for (const Case& each : cases) {
        EXPECT_EQ(each.Target->Merge(*each.Source), each.Result) << each.What;
        EXPECT_EQ(each.Target->Weight(), each.TargetPoints) << each.What;
        EXPECT_EQ(each.Source->Weight(), each.SourcePoints) << each.What;
        EXPECT_EQ(each.Target->Grade(), each.TargetGrade) << each.What;
    }
}

TEST_F(SkillsTest, ACardLiesInOneSlot) {
    SkillSlot first(0), second(1);
    const SkillPointer card = Card(10);
    first.SetSkill(card);
    EXPECT_THROW(second.SetSkill(card), InvalidOperationError);
    EXPECT_TRUE(second.IsEmpty());
    EXPECT_EQ(first.Clone()->Skill()->Slot()->Index, 0) << "a clone has a card of its own";
    {
        SkillSlot last(2);
        last.SetSkill(first.RemoveSkill());
    }
    EXPECT_EQ(card->Slot(), nullptr) << "the slot has gone";
}

TEST_F(SkillsTest, MovingACardRaisesEventsAndMarksTheCollectionAsChanged) {
    SkillsCollection cards;
    std::string story;
    const Connection changed = cards.Changed.Connect([&] { story += "changed "; });
    const Connection equipped = cards.SkillEquipped.Connect([&] { story += "equipped "; });
    cards.Update({std::make_shared<SkillSlot>(0), std::make_shared<SkillSlot>(1),
                  std::make_shared<ActiveSkillSlot>(100)});
    cards.GetSlot(0).SetSkill(Card(10));
    cards.GetSlot(1).SetSkill(Card(20));
    EXPECT_FALSE(cards.TryMoveSkill(cards.GetSlot(0), cards.GetSlot(1))) << "it is occupied";
    EXPECT_FALSE(cards.IsStateChanged);
    EXPECT_TRUE(cards.TryMoveSkill(cards.GetSlot(0), cards.GetSlot(100)));
    EXPECT_TRUE(cards.IsStateChanged);
    EXPECT_EQ(story, "changed equipped changed ");
    EXPECT_THROW(cards.GetSlot(7), InvalidOperationError);
}

}  // namespace
}  // namespace kestrova::model
