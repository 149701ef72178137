#include "foundation/game/soldier_classes.h"
#include "missions/briefing/briefing.h"

#include "missions/briefing/difficulty.h"
#include "tests/model/player_fixture.h"
#include "ui/text/loc.h"

namespace kestrova::missions {
namespace {

using networking::SoldierDTO;
using ui::Loc::GetFormattedTranslation, ui::Loc::GetTranslation;
using enum SoldierClass;

struct BriefingTest : model::PlayerTest {
    /// Gives the player a squad of these classes, each soldier with `trainings` trainings. An experienced sniper of the
    /// squad is in training, so he can't fight.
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
        const Ref<SoldierDTO> trainee = networking::WireSoldier(100);
        trainee->Class = Sniper;
        trainee->IsFighter = true;
        trainee->Status = SoldierStatus::Training;
        trainee->Training->Number = 50;
        dto->Army->Soldiers.push_back(trainee);
        Receive(dto);
    }
    std::string Refusal(std::vector<SoldierClass> required, std::vector<SoldierClass> forbidden) {
        return GetRefusal(*Player, {.Mission = {BattleType::FarmMission, "a"},
                                    .Condition = {std::move(required), std::move(forbidden)}});
    }
    std::string Difficulty(int missionLevel) {
        return GetDifficulty(Player->Army, {.Level = missionLevel}).Text;
    }
};

TEST_F(BriefingTest, AMissionNamesTheMissingOrForbiddenClasses) {
    Call({});
    EXPECT_EQ(Refusal({Sniper}, {}), GetTranslation("Hints", "Hint2")) << "an empty squad is reported first";
    Call({Trooper, Trooper, Doctor});
    EXPECT_EQ(Refusal({}, {}), "");
    EXPECT_EQ(Refusal({Doctor}, {Sniper}), "");
    EXPECT_EQ(Refusal({Doctor, Sniper, Spy}, {}),
              GetFormattedTranslation("Hints", "ClassesRequired", "Sniper, Spy"));
    EXPECT_EQ(Refusal({Sniper}, {Trooper}), GetFormattedTranslation("Hints", "ClassesForbidden", "Trooper"))
        << "what is there comes first";
}

TEST_F(BriefingTest, OnlyMuchStrongerEnemiesAreCalledHard) {
    Call({Trooper, Trooper, Trooper, Trooper, Trooper, Trooper}, 7);
    EXPECT_EQ(Difficulty(4), "");
    EXPECT_EQ(Difficulty(5), GetFormattedTranslation("Difficulty", "PVEAverage", 6));
    EXPECT_EQ(Difficulty(11), GetFormattedTranslation("Difficulty", "PVEAverage", 12));
    EXPECT_EQ(Difficulty(12), GetFormattedTranslation("Difficulty", "PVEHard", 13));
    EXPECT_EQ(GetDifficulty(Player->Army, {.IconLevel = "8", .Level = 5}).Text,
              GetFormattedTranslation("Difficulty", "PVEAverage", 8))
        << "as on the league's tile";
}

/// The server's rating assumes air strikes and aid kits, which an automatic battle does not use.
TEST_F(BriefingTest, TheBriefingOfAnAutomaticCampaignBattleWarnsAboutMissingHelp) {
    Call({Trooper, Trooper, Trooper, Trooper, Trooper, Trooper}, 7);
    const auto word = [&](BattleType kind, int level) {
        return GetDifficulty(Player->Army, {.Mission = {kind, "a"}, .Level = level}, true).Text;
    };
    for (const int level : {0, 5})
        EXPECT_EQ(word(BattleType::CampaignMission, level), GetTranslation("Difficulty", "PVEAuto")) << level;
    EXPECT_EQ(word(BattleType::CampaignMission, 12), GetFormattedTranslation("Difficulty", "PVEHard", 13));
    EXPECT_EQ(word(BattleType::FarmMission, 0), "");
}

}  // namespace
}  // namespace kestrova::missions
