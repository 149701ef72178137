#include "missions/briefing/briefing.h"

#include "missions/briefing/difficulty.h"
#include "tests/model/player_fixture.h"

#include <gmock/gmock.h>

namespace kestrova::missions {
namespace {

using networking::SoldierDTO;
using testing::StartsWith;
using enum SoldierClass;

struct BriefingTest : model::PlayerTest {
    /// A squad of these, each with so many trainings.
    void Call(const std::vector<SoldierClass>& classes, int trainings = 0) {
        const auto dto = networking::WirePlayer();
        for (const SoldierClass each : classes) {
            const Ref<SoldierDTO> soldier = networking::WireSoldier(1 + int(dto->Army->Soldiers.size()));
            soldier->Class = each;
            soldier->IsFighter = true;
            soldier->FightingSquadIndex = soldier->Id - 1;
            soldier->Training->Number = trainings;
            dto->Army->Soldiers.push_back(soldier);
        }
        Receive(dto);
    }
    /// The group and key of the text: no language is loaded.
    std::string Refusal(std::vector<SoldierClass> required, std::vector<SoldierClass> forbidden) {
        return GetRefusal(*Player, {.Mission = {BattleType::FarmMission, "a"},
                                    .Condition = {std::move(required), std::move(forbidden)}});
    }
    std::string Difficulty(int missionLevel) {
        return GetDifficulty(Player->Army, {.Level = missionLevel}).Text;
    }
};

TEST_F(BriefingTest, ASquadIsToldWhyItMayNotGo) {
    Call({});
    EXPECT_THAT(Refusal({Sniper}, {}), StartsWith("Hint2")) << "first of all somebody must be there";
    Call({Trooper, Trooper, Doctor});
    EXPECT_EQ(Refusal({}, {}), "");
    EXPECT_EQ(Refusal({Doctor}, {Sniper}), "");
    EXPECT_THAT(Refusal({Doctor, Sniper}, {}), StartsWith("ClassesRequired"));
    EXPECT_THAT(Refusal({Sniper}, {Trooper}), StartsWith("ClassesForbidden")) << "what is there comes first";
    const model::InitMissionCondition condition{.RequiredClasses = {Sniper, Doctor, Spy},
                                                .ForbiddenClasses = {Trooper}};
    EXPECT_THAT(condition.GetMissingClasses(GetSquadClasses(Player->Army)),
                testing::ElementsAre(Sniper, Spy));
    EXPECT_THAT(condition.GetForbiddenClasses(GetSquadClasses(Player->Army)), testing::ElementsAre(Trooper));
}

TEST_F(BriefingTest, OnlyMuchStrongerEnemiesAreCalledSo) {
    Call({Trooper, Trooper, Trooper, Trooper, Trooper, Trooper}, 7);
    EXPECT_EQ(Difficulty(4), "");
    EXPECT_THAT(Difficulty(5), StartsWith("PVEAverage"));
    EXPECT_THAT(Difficulty(11), StartsWith("PVEAverage"));
    EXPECT_THAT(Difficulty(12), StartsWith("PVEHard"));
}

}  // namespace
}  // namespace kestrova::missions
