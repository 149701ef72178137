#include "battle/screens/battle_end_screen.h"
#include "foundation/game/skill_names.h"
#include "missions/campaign/campaign_screen.h"
#include "missions/map/opponent_selection_screen.h"
#include "tests/startup/startup_fixture.h"
#include "tutorial/story/composite_cutscene_parts_manager.h"
#include "tutorial/wait_user_action.h"

#include "ui/screens/menu_screens_controller.h"
#include "ui/show/missions.h"
#include "ui/show/places.h"

#include <gmock/gmock.h>

namespace kestrova::tutorial {
namespace {

/// Cutscenes in the whole game: the player comes from the base and returns there.
class StoryEndToEnd : public startup::StartupTest {
protected:
    StoryEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    static CompositeCutscenePartsManager& Story() { return *CompositeCutscenePartsManager::Instance(); }
    void HoldSkip(double seconds) {
        Hand.Hold(ToWindowPixels(glm::vec2(Story().Presenter->SkipControl->Object().World().Position)),
                  seconds);
    }
};

TEST_F(StoryEndToEnd, HypnosisHasTwoPartsWithTheSameSoldiers) {
    ui::ShowCampaignCutscene("CutsceneHypnosysPt1");
    ASSERT_TRUE(Reaches(SceneName::CutsceneHypnosysPt1));
    ASSERT_TRUE(Reaches(SceneName::CutsceneHypnosysPt2));
    const auto& soldiers = model::ThePlayer().Army.Soldiers();
    const auto best =
        std::ranges::max_element(soldiers, {}, [](const auto& each) { return each->Data().Experience; });
    const std::string& line = Story().Presenter->Message->Text;
    ASSERT_TRUE(RunsUntil([&] { return !line.empty(); }));
    EXPECT_THAT(line, testing::StartsWith(ToText((*best)->Data().FullName) + ": "));
    GameClock().Scale = 3;
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(StoryEndToEnd, HoldingTheSkipButtonEndsACutscene) {
    const std::pair<SceneName, std::function<void()>> ways[] = {
        {SceneName::CutsceneOpening, ui::ReplayOpeningCutscene},
        {SceneName::CutsceneCommandoReturn, [] { ui::ShowCampaignCutscene("CutsceneCommandoReturn"); }},
        {SceneName::CutsceneSpyResque, [] { ui::ShowCampaignCutscene("CutsceneSpyResque"); }},
        {SceneName::CutsceneFinal, [] { ui::ShowCampaignCutscene("CutsceneFinal"); }},
        {SceneName::CutsceneRavoltReveal, [] { ui::ShowRavoltRevealCutscene(); }}};
    std::string faults;
    EngineLog::SetCapture([&](std::string_view text, std::string_view, LogKind kind) {
        if (kind == LogKind::Exception || kind == LogKind::Error) faults += std::string(text) + "\n";
    });
    for (const auto& [scene, show] : ways) {
        SCOPED_TRACE(EnumName(scene));
        show();
        ASSERT_TRUE(Reaches(scene));
        HoldSkip(0.3);
        Step(1.5);
        EXPECT_FALSE(Story().IsOver()) << "a tap is no wish to leave";
        HoldSkip(0.7);
        Step(0.9);
        EXPECT_EQ(Story().Presenter->Dark->Alpha, 1);
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    EngineLog::SetCapture({});
    EXPECT_EQ(faults, "");
}

TEST_F(StoryEndToEnd, ARepeatedCutsceneReturnsToTheCampaignAndTheMap) {
    using Screens = ui::MenuScreensController;
    ui::GoToMap();
    ASSERT_TRUE(RunsUntil([] { return Screens::IsCurrent<missions::OpponentSelectionScreen>(); }));
    ui::ShowCampaign();
    ui::ShowCampaignCutscene("CutsceneFinal");
    ASSERT_TRUE(Reaches(SceneName::CutsceneFinal));
    HoldSkip(0.9);
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_TRUE(Screens::IsCurrent<missions::CampaignScreen>());
    Screens::CurrentScreen()->Back();
    EXPECT_TRUE(Screens::IsCurrent<missions::OpponentSelectionScreen>());
}

/// A mission whose last wave has just been won.
struct WonMission : model::IBattleLauncher {
    void ContinueBattle(const model::AttackerVictimPairs&) override {}
    void LeaveBattle() override {}
    void Win(const Ref<BattleInfo>& info, const PlayerReward& reward = {}) {
        const auto data = std::make_shared<model::BattleData>();
        data->TotalReward = reward;
        data->SimulationInfo = New(SimulationInfo{0, info, {}});
        data->BattleResult = BattleResult::Win;
        BattleLogReceived.Raise(
            {.BattleData = data, .Profile = std::make_shared<model::PlayerProfileData>()});
    }
};

class WonMissionEndToEnd : public StoryEndToEnd {
protected:
    void Win(const std::string& missionId, const PlayerReward& reward = {}) {
        auto& player = model::ThePlayer();
        player.Campaign.InitiateBattle();
        ASSERT_TRUE(RunsUntil([&] { return bool(player.PendingBattle()); }));
        auto state = std::make_shared<model::BattlePreparingStateData>(*player.PendingBattle());
        state->MissionId = missionId;
        player.Battles.Prepare(state, mission_, BattleLocationName::MultiwaveJungle);
        ASSERT_TRUE(Reaches(SceneName::MultiwaveJungle));
        mission_.Win(state->BattleInfo, reward);
    }

private:
    WonMission mission_;
};

TEST_F(WonMissionEndToEnd, TheHandShowsTheCardThatABattleHasBrought) {
    TutorialStepConfig step;
    step.WaitUserAction.Name = configuration::TutorialWaitUserActionName::TapBattleRewardSkill;
    step.WaitUserAction.RequiredLocations = {"EndBattle"};
    step.WaitUserAction.IsDisableUIRequired = true;
    Win("", {.Skills = {{{.Name = SkillName::Compass, .Value = 1}}}});
    ASSERT_TRUE(RunsUntil([&] { return WaitUserAction::IsAtPlaceOf(step); }));
    WaitUserAction wait(step, *TutorialScreen::Instance());
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    ASSERT_TRUE(RunsUntil([&] { return wait.TryToEnd() || hand.DueGesture(); }));
    EXPECT_FALSE(wait.TryToEnd()) << "the reward is counted first";
    Step(1);
    Hand.Tap(ToWindowPixels(hand.DueGesture()->To));
    Step();
    EXPECT_TRUE(wait.IsDone());
}

TEST_F(WonMissionEndToEnd, AWonMissionGoesOnInItsCutscene) {
    Win("CampaignMission_Campaign1A_Mission12_23");
    using Screens = ui::MenuScreensController;
    ASSERT_TRUE(RunsUntil([&] {
        if (Screens::IsCurrent<battle::BattleEndScreen>())
            Screens::GetScreen<battle::BattleEndScreen>().Back();
        return Game.SceneName() == "CutsceneFinal";
    }));
    EXPECT_TRUE(Reaches(SceneName::CutsceneFinal));
}

TEST_F(StoryEndToEnd, RestartingTheGameDuringACutsceneLeadsToTheBase) {
    ui::ShowCampaignCutscene("CutsceneFinal");
    ASSERT_TRUE(Reaches(SceneName::CutsceneFinal));
    GameContext::Get<model::IGame>().ReturnToStart();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    EXPECT_FALSE(RunsUntil([&] { return Game.SceneName() != "MilitaryBase"; }))
        << "the player must stay in the base";
}

}  // namespace
}  // namespace kestrova::tutorial
