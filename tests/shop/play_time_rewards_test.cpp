#include "base/military_base_room_presenter.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/audio/audio.h"
#include "shop/chests/workbench_screen.h"
#include "shop/rewards/collect_fx_system.h"
#include "shop/screens/popup_ingame_time_rewards.h"
#include "tests/base/base_scene_fixture.h"
#include "tests/engine/ui_fixture.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/play_time.h"
#include "ui/show/rewards.h"

namespace kestrova::shop {

TEST(CollectEffects, TheNumberOfFlyingIconsGrowsWithTheAmountUpToALimit) {
    for (const auto& [amount, count] : {std::pair{-3, 0},
                                        {0, 0},
                                        {1, 1},
                                        {2, 2},
                                        {3, 4},
                                        {5, 6},
                                        {10, 7},
                                        {404, 11},
                                        {22027, 15},
                                        {1000000, 15}})
        EXPECT_EQ(LimitValue(amount), count) << amount;
}

class CollectedCards : public UiTest {};

TEST_F(CollectedCards, FlyOnceEach) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const auto view = Template{"reward_view"}.Create<ui::RewardView>(Root);
    const auto effects = Template{"collect_effects"}.Create<CollectFXSystem>(Root);
    PlayerReward reward;
    for (const SkillName name : {SkillName(1), SkillName(2), SkillName(3)})
        reward.Skills.push_back({SkillData{.Name = name, .Value = 1}});
    view->Show(reward);
    const std::size_t before = effects->Object().Children().size();
    ui::VisualizeCollect(reward, view->GetRewardCollectVisualizationSettings());
    EXPECT_EQ(effects->Object().Children().size() - before, 3u);
}

TEST_F(CollectedCards, ALargerRewardIsHeardForLonger) {
    const Audio sounds{LoadAudio()};
    const auto effects = Template{"collect_effects"}.Create<CollectFXSystem>(Root);
    for (const int count : {1, 15}) {
        effects->Play({.Count = count, .Sound = ui::AudioKeys::UISfx::CollectGold});
        for (int i = 0; i < 6; ++i) Step();
        EXPECT_EQ(sounds.IsPlaying("CollectGold"), count > 1) << count;
    }
}

class CollectTargets : public base::BaseSceneTest {};

/// The arsenal's button moves up when other buttons appear below it.
TEST_F(CollectTargets, AreTheButtonsOfTheBase) {
    Open(1);
    const auto effects = CollectFXSystem::Instance();
    const auto& menu = *Game.Find<base::MilitaryBaseRoomPresenter>();
    menu.ArsenalButton->Object().SetActive(true);
    menu.ChestsButton->Object().SetActive(true);
    const auto expectAt = [this](const SceneObject& target, const SceneObject& button) {
        Wait(0.1);
        EXPECT_LT(glm::distance(target.World().Position, button.World().Position), 1) << button.Name;
    };
    for (const glm::vec2 pixels : {glm::vec2(1280, 720), glm::vec2(1024, 768), glm::vec2(1600, 720)}) {
        Widgets.SetScreen(pixels);
        for (const bool hasLostCards : {false, true}) {
            menu.ReserveButton->Object().SetActive(hasLostCards);
            expectAt(*effects->TargetForCards(), menu.ArsenalButton->Object());
            if (hasLostCards) expectAt(*effects->ReserveTarget, menu.ReserveButton->Object());
        }
        expectAt(*effects->ChestTarget, menu.ChestsButton->Object());
    }
    const glm::vec3 place = menu.ArsenalButton->Object().World().Position;
    ui::MenuScreensController::ShowScreen<WorkbenchScreen>();
    Wait(0.1);
    ASSERT_FALSE(menu.Object().IsActive());
    EXPECT_EQ(effects->TargetForCards()->World().Position, place);
}

class PlayTimeRewardsTest : public base::BaseSceneTest {};

TEST_F(PlayTimeRewardsTest, AReachedRewardIsCollectedOnceByATap) {
    const auto dto = networking::WirePlayer();
    base::AddRooms(*dto);
    dto->IngameTimeProgress->OverallTime = TimeSpan::Minutes(6);
    dto->IngameTimeProgress->PossibleRewards = {
        {.Id = "Unheard", .TimeSpent = TimeSpan::Minutes(60), .Reward = {.SkillPoints = 500}},
        {.Id = "PlayTime1", .TimeSpent = TimeSpan::Minutes(5), .Reward = {.SkillPoints = 10}}};
    Receive(dto);
    Game.LoadScene("MilitaryBase");
    Settle();
    ui::ShowIngameTimeRewardsPopup();

    auto& popup = *ui::PopupManager::GetPopup<PopupIngameTimeRewards>();
    ASSERT_EQ(popup.Rewards->ChildCount(), 2);
    const auto& early = *popup.Rewards->Child(0).Get<IngameTimeRewardView>();
    EXPECT_TRUE(early.CollectableHighlight->IsActive());
    EXPECT_FALSE(early.CollectedHighlight->IsActive());
    EXPECT_EQ(early.Card->Picture->Image, "SomeCoins") << "as the document has it";
    EXPECT_EQ(popup.Rewards->Child(1).Get<IngameTimeRewardView>()->Card->Picture->Image, "StarsBag")
        << "of this one it knows nothing";

    const int before = Player->Resources.SkillPoints();
    for (const int reward : {0, 0, 1}) popup.Rewards->Child(reward).Get<Button>()->Click.Raise();
    EXPECT_EQ(Player->Resources.SkillPoints(), before + 10);
    EXPECT_FALSE(early.CollectableHighlight->IsActive());
    EXPECT_TRUE(early.CollectedHighlight->IsActive());
}

}  // namespace kestrova::shop
