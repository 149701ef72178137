#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "platform/platform.h"
#include "tests/engine/ui_fixture.h"
#include "tests/temp_folder.h"
#include "tutorial/story/offline_arena.h"
#include "ui/text/loc.h"

namespace kestrova::tutorial {
namespace {

/// The first battle, as its scene receives it.
class OfflineArenaTest : public UiTest {
protected:
    OfflineArenaTest() {
        configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
        ui::Loc::SetLanguage("de");
        Battles.Prepare = [this](const model::BattlePreparingState& state, model::IBattleLauncher&,
                                 BattleLocationName) { Prepared = state; };
        Fought = Arena.BattleLogReceived.Connect(
            [this](const model::BattleLogReceivedEventArgs& wave) { Wave = wave; });
        Arena.InitiateBattle(Battles);
    }
    ~OfflineArenaTest() override { ui::Loc::SetLanguage("en"); }

    static void ExpectEverybodyWell(const model::BattlePreparingState& state) {
        for (const auto& squad : state->BattleInfo->Squads)
            for (const auto& soldier : squad->AllSoldiers)
                EXPECT_TRUE(!soldier->IsDead && soldier->Health == soldier->MaxHealth);
    }

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    model::BattleEntrances Battles;
    OfflineArena Arena;
    model::BattlePreparingState Prepared;
    model::BattleLogReceivedEventArgs Wave;
    Connection Fought;
};

TEST_F(OfflineArenaTest, TwoWavesAreFoughtWithoutAServer) {
    ExpectEverybodyWell(Prepared);
    EXPECT_EQ(Prepared->BattleInfo->AttackerSquad().Name, "Veteranen");
    EXPECT_TRUE(Prepared->IsStoryBattle);
    Arena.ContinueBattle({});
    const model::BattlePreparingState next = Wave.Profile->BattlePreparingStateData;
    ASSERT_TRUE(next);
    EXPECT_EQ(next->CurrentWaveIndex, 1);
    ExpectEverybodyWell(next);
    Arena.ContinueBattle({});
    EXPECT_FALSE(Wave.Profile->BattlePreparingStateData);
    EXPECT_TRUE(Wave.Profile->CampaignProgressData.IsCompleted);
    EXPECT_EQ(Wave.BattleData->BattleResult, BattleResult::Win);
    EXPECT_EQ(Wave.BattleData->TotalReward.Money, (Money{.Real = 10, .Virtual = 2000}));
    EXPECT_EQ(Wave.BattleData->PlayerArmyResult.size(), next->BattleInfo->AttackerSquad().AllSoldiers.size());
}

TEST_F(OfflineArenaTest, TheBattleCanStartAgain) {
    Arena.ContinueBattle({});
    Arena.InitiateBattle(Battles);
    EXPECT_EQ(Prepared->CurrentWaveIndex, 0);
}

}  // namespace
}  // namespace kestrova::tutorial
