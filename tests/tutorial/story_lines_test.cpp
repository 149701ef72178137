#include "configuration/game_config_provider.h"
#include "missions/battle_start.h"
#include "missions/campaign/popup_campaign_won.h"
#include "tests/startup/battle_fixture.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/tutorial_screen.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/places.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

namespace kestrova::tutorial {
namespace {

using model::ThePlayer;
using testing::ElementsAre, testing::IsEmpty;

/// A player who wins every battle. He has completed all lessons, but has heard no line of the story.
struct StoryLinesEndToEnd : startup::BattleEndToEnd {
    enum class Campaign : std::uint8_t { Fighting, Won };

    /// Starts the game before the mission with this number, counted from 1.
    void BeginBefore(int mission, Campaign state = Campaign::Fighting) {
        constexpr int missionsInStage = 6;
        const int stage = (mission - 1) / missionsInStage;
        EditProfile([&](networking::PlayerDTO& player) {
            local_server::MakeInvincible(player);
            player.CampaignProgress->CurrentStage = stage;
            player.CampaignProgress->MissionId =
                configuration::GameConfigProvider().GetMissionId(stage, (mission - 1) % missionsInStage);
            player.CampaignProgress->IsStageCompleted = false;
            player.CampaignProgress->IsCompleted = state == Campaign::Won;
        });
        ASSERT_TRUE(RestartsInBase());
    }
    /// Taps quickly at this place until `isOver`. Returns the messages that have appeared.
    template <class Condition>
    std::vector<std::string> HearWhileTapping(const SceneObject& place, Condition isOver) {
        std::vector<std::string> heard;
        EXPECT_TRUE(RunsUntil([&] {
            if (isOver()) return true;
            const TutorialScreen& screen = *TutorialScreen::Instance();
            if (screen.IsMessageVisible()) {
                const bool isLeft = screen.LeftMessage->Object().IsActive();
                const TutorialMessageView& speaker = isLeft ? *screen.LeftMessage : *screen.RightMessage;
                if (heard.empty() || heard.back() != speaker.Message->Text)
                    heard.push_back(speaker.Message->Text);
            }
            Hand.Tap(ToWindowPixels(glm::vec2(place.World().Position)));
            return false;
        }));
        return heard;
    }
    std::vector<std::string> HearAfterBattle() {
        FightAllWaves();
        const auto& end = Screens::GetScreen<battle::BattleEndScreen>();
        return HearWhileTapping(end.ContinueButton->Object(),
                                [&] { return end.SoldiersPart->IsActiveSelf(); });
    }
    static std::string Line(const char* key) { return ui::Loc::GetTranslation("Tutorial", key); }
};

TEST_F(StoryLinesEndToEnd, QuickTapsSkipNoLineAndALineIsNotToldAfterTheNextMission) {
    // The stage's last mission only counts as completed when its chest is taken.
    BeginBefore(18);
    ThePlayer().Campaign.InitiateBattle();
    EXPECT_THAT(HearAfterBattle(), IsEmpty());

    BeginBefore(19);
    ThePlayer().Campaign.InitiateBattle();
    EXPECT_THAT(HearAfterBattle(), ElementsAre(Line("Story_Mission19_0"), Line("Story_Mission19_1")));
}

TEST_F(StoryLinesEndToEnd, WhoGoesOnByHabitAfterAVictoryStillSeesTheLine) {
    BeginBefore(21);
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    const auto& end = Screens::GetScreen<battle::BattleEndScreen>();
    const auto isSpeaking = [] { return TutorialScreen::Instance()->IsMessageVisible(); };
    const auto goOn = [&] {
        Step(1.2);
        Hand.TapSlowly(ToWindowPixels(glm::vec2(end.ContinueButton->Object().World().Position)));
        Step(0.1);
    };
    ASSERT_TRUE(RunsUntil(isSpeaking));
    goOn();
    EXPECT_TRUE(isSpeaking());
    goOn();
    EXPECT_TRUE(RunsUntil([&] { return end.SoldiersPart->IsActiveSelf(); }));
}

TEST_F(StoryLinesEndToEnd, TheLastWordsFollowTheCelebrationAndTheNextVictoryIsToldOverTea) {
    BeginBefore(30);
    ui::GoToMap();
    ASSERT_TRUE(RunsUntil([] { return IsAt("Map"); }));
    BeginBefore(30, Campaign::Won);
    ui::GoToMap();
    const auto celebration = ui::PopupManager::GetPopup<missions::PopupCampaignWon>();
    ASSERT_TRUE(RunsUntil([&] { return celebration->IsActive(); }));
    EXPECT_FALSE(TutorialScreen::Instance()->IsMessageVisible());
    const auto isTold = [] { return !ThePlayer().IsTutorialPartLeft("Story_Mission30"); };
    EXPECT_THAT(HearWhileTapping(celebration->ContinueButton->Object(), isTold),
                ElementsAre(Line("Story_Mission30_0"), Line("Story_Mission30_1"), Line("Story_Mission30_2")));

    missions::BattleStart::Instance()->Begin(
        {BattleType::FarmMission, ThePlayer().Farm.GetMissions().front()->Id});
    EXPECT_THAT(HearAfterBattle(), ElementsAre(Line("Story_Tea_0"), Line("Story_Tea_1")));
}

}  // namespace
}  // namespace kestrova::tutorial
