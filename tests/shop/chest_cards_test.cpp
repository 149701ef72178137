#include "foundation/game/chest_qualities.h"
#include "shop/chests/chest_cards_sequence.h"

#include <gtest/gtest.h>

namespace kestrova::shop {

namespace {

using enum SkillGrade;

PlayerReward CardOf(SkillName name, SkillGrade grade) {
    return {.Skills = {{SkillData{.Name = name, .Grade = grade, .Value = 1}}}};
}
PlayerReward StarsOf(int points) { return {.SkillPoints = points}; }

/// Possible contents of a chest: common cards, stars and one epic card.
std::vector<PlayerReward> PossibleRewards(ChestQuality) {
    std::vector<PlayerReward> rewards{StarsOf(5), CardOf(SkillName(20), Epic)};
    for (int i = 1; i <= 10; ++i) rewards.push_back(CardOf(SkillName(i), Common));
    return rewards;
}

SkillGrade GradeAt(const ChestSequenceData& data, int place) {
    const auto count = int(data.PossibleRewards.size());
    const PlayerReward& reward = data.PossibleRewards[std::size_t((place + count) % count)];
    return reward.Skills.empty() ? Common : reward.Skills[0][0].Grade;
}

}  // namespace

TEST(ChestCardsTest, TheBestCardComesLast) {
    ChestCardsSequenceProvider provider(PossibleRewards);
    const std::vector drops{CardOf(SkillName(20), Epic), StarsOf(5), CardOf(SkillName(3), Common)};
    for (const ChestQuality quality : EnumValues<ChestQuality>()) {
        const auto data = provider.GetChestSequenceData(quality, drops);
        ASSERT_EQ(data.DropRewards.size(), 3u);
        EXPECT_EQ(GradeAt(data, data.DropRewards.back()), Epic) << EnumName(quality);
    }
}

TEST(ChestCardsTest, EveryRewardIsAmongTheShownCards) {
    ChestCardsSequenceProvider provider(PossibleRewards);
    const std::vector drops{StarsOf(5), StarsOf(777),
                            CardOf(SkillName(7), Common)};  // 777 is not among the possible rewards
    for (int i = 0; i < 50; ++i) {
        const auto data = provider.GetChestSequenceData(ChestQuality::Basic, drops);
        std::multiset<int> points;
        for (const int place : data.DropRewards)
            points.insert(data.PossibleRewards.at(std::size_t(place)).SkillPoints);
        EXPECT_EQ(points, (std::multiset{0, 5, 777}));
    }
}

TEST(ChestCardsTest, ACommonLastCardOftenStopsBesideTheBestOne) {
    ChestCardsSequenceProvider provider(PossibleRewards);
    int nearMisses = 0;
    for (int i = 0; i < 200; ++i) {
        const auto data = provider.GetChestSequenceData(ChestQuality::Basic, {CardOf(SkillName(3), Common)});
        const int last = data.DropRewards.back();
        const float pointer = data.LastCardPointerValue;
        EXPECT_EQ(GradeAt(data, last), Common);
        if (pointer <= 0.15f) nearMisses += GradeAt(data, last + 1) == Epic;
        if (pointer >= 0.85f) nearMisses += GradeAt(data, last - 1) == Epic;
    }
    EXPECT_GT(nearMisses, 50);
}

}  // namespace kestrova::shop
