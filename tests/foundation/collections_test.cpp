#include "foundation/collections.h"
#include "foundation/game/mission_type.h"
#include "foundation/text_utils.h"

#include <gtest/gtest.h>

#include <set>

namespace kestrova {
namespace {

TEST(Collections, RandomSelectionRespectsCountsWeightsAndExclusions) {
    Random random(7);
    const std::vector<int> numbers{1, 2, 3, 4, 5};
    EXPECT_EQ(SelectRandom(numbers, random, 5), numbers);
    EXPECT_EQ(SelectRandom(std::vector<int>{}, random), std::nullopt);
    std::set<int> weighted, excluded;
    for (int i = 0; i < 200; ++i) {
        const std::vector<int> three = SelectRandom(numbers, random, 3);
        EXPECT_EQ(std::set<int>(three.begin(), three.end()).size(), 3u);
        weighted.insert(*SelectWeightedRandom(numbers, [](int each) { return each % 2 ? 0 : each; }, random));
        excluded.insert(RandomExcept(random, 0, 6, {2, 3, 4, 9}));
        EXPECT_TRUE(IsSameSet(Shuffle(numbers, random), numbers));
    }
    EXPECT_EQ(weighted, (std::set<int>{2, 4}));
    EXPECT_EQ(excluded, (std::set<int>{0, 1, 5, 6}));
    EXPECT_EQ(SelectWeightedRandom(numbers, [](int) { return 0; }, random), nullptr);
    EXPECT_THROW(RandomExcept(random, 0, 2, {0, 1, 2, 7}), ArgumentError);
}

TEST(Collections, CompareAndSearch) {
    EXPECT_FALSE(IsSameSet<int>({1, 1, 2}, {1, 2, 2}));
    const std::vector<int> sorted{1, 4, 7};
    EXPECT_EQ(ListUtils::SearchExactOrLarger(sorted, 4, "Int32"), 4);
    EXPECT_EQ(ListUtils::SearchExactOrLarger(sorted, 5, "Int32"), 7);
    EXPECT_THROW(ListUtils::SearchExactOrLarger(sorted, 8, "Int32"), InvalidOperationError);
    EXPECT_EQ(FindIndex(sorted, [](int each) { return each > 1; }), 1);
    EXPECT_EQ(Sum(std::vector<Money>{{2'000'000'000, 1}, {2'000'000'000, 2}}), (Money{2'147'483'647, 3}));
    EXPECT_THROW(TrimEnd(sorted, 4), ArgumentError);
}

TEST(TextUtils, FormatsRomanNumbersShortTextsAndUrls) {
    for (const auto& [number, roman] : {std::pair(0, ""), {4, "IV"}, {1994, "MCMXCIV"}, {4000, "MMMM"}})
        EXPECT_EQ(ToRoman(number), roman);
    EXPECT_EQ(ClosestLower(250, 100), 200);
    EXPECT_EQ(ClosestLower(-250, 100), -200);
    EXPECT_EQ(ClosestLower(7, 0), 0);
    EXPECT_EQ(Truncate("Hello world", 8), "Hello...");
    EXPECT_EQ(Truncate("Привіт, світе", 9), "Привіт...");
    EXPECT_EQ(Truncate("Hi", 8), "Hi");
    EXPECT_THROW(Truncate("Hello", 3), ArgumentError);
    EXPECT_EQ(UrlEncode("a b+ü/?"), "a%20b%2B%C3%BC%2F%3F");
}

TEST(MissionType, IsReadFromTheId) {
    for (const auto& [id, type] : {std::pair("C1.VipCampaignMission3", MissionType::VipCampaign),
                                   {"DailyBossMission1", MissionType::DailyBoss},
                                   {"BossMission1", MissionType::Boss},
                                   {"CampaignMission7", MissionType::Campaign},
                                   {"", MissionType::Pvp}})
        EXPECT_EQ(GetMissionTypeById(id), type) << id;
}

}  // namespace
}  // namespace kestrova
