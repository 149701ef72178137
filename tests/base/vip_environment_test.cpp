#include "base/vip/vip_environment_controller.h"

#include "base/military_base_location.h"
#include "base/room_screen.h"
#include "base/slots/player_soldier_slots_controller.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "shop/chests/workbench_screen.h"
#include "soldier_ui/soldier_actions.h"
#include "tests/startup/startup_fixture.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/places.h"
#include "ui/show/rewards.h"

namespace kestrova::base {
namespace {

struct VipEnvironmentEndToEnd : startup::StartupTest {
    VipEnvironmentEndToEnd() : StartupTest(local_server::StartPreset::Late) {}
};

TEST_F(VipEnvironmentEndToEnd, TheBaseIsLuxuriousAsLongAsThePlayerIsAVip) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    model::Player& player = model::ThePlayer();
    const Handle<VipEnvironmentController> look = Engine::Get().Find<VipEnvironmentController>();
    const auto isLuxurious = [&] {
        return look->Flags->Object().IsActive() && look->Trainers.back()->Object().IsActive();
    };
    const auto isPlain = [&] {
        return !look->Flags->Object().IsActive() && !look->Trainers.back()->Object().IsActive();
    };
    const auto openPlaces = [] {
        return PlayerSoldierSlotsController::Instance()
            ->GetSlotsInRoom(RoomName::Gym, [](const SoldierSlot& slot) { return !slot.IsLocked(); })
            .size();
    };
    EXPECT_TRUE(RunsUntil(isLuxurious));
    EXPECT_EQ(int(look->Trainers.size()), player.VipSubscription().ExtraGymCapacity())
        << "each golden trainer invites one more soldier";
    const std::size_t places = openPlaces();
    player.UpdateVipSubscription({});
    EXPECT_TRUE(RunsUntil(isPlain));
    EXPECT_EQ(openPlaces(), places - look->Trainers.size());
    player.SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
    EXPECT_TRUE(RunsUntil(isLuxurious)) << "the camera goes round and shows it";
    EXPECT_FALSE(IsPlayerInBase()) << "a chest opened during the presentation would be closed by it";
    EXPECT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<RoomScreen>(); }));
    EXPECT_EQ(openPlaces(), places);
}

TEST_F(VipEnvironmentEndToEnd, AfterTheSubscriptionAGoldenTrainerStaysAsLongAsASoldierSitsOnIt) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    model::Player& player = model::ThePlayer();
    for (const auto& soldier : player.Army.Soldiers()) {
        if (!soldier_ui::CanTrainOrLevelUp(*soldier) || !soldier_ui::HasPlaceToTrain(*soldier)) continue;
        soldier->TrainSoldier({});
        ASSERT_TRUE(RunsUntil([&] { return soldier->State() == SoldierState::Training; }));
    }
    ASSERT_EQ(player.Army.TraineesCount(), player.MilitaryBase.GetCapacity(RoomName::Gym));
    const auto look = Engine::Get().Find<VipEnvironmentController>();
    const SceneObject& trainer = look->Trainers.front()->Object();
    const auto& seat = *Engine::Get().Find<VipSubscriptionSoldierSlotLock>()->Object().Get<SoldierSlot>();
    player.UpdateVipSubscription({});
    ASSERT_TRUE(RunsUntil([&] { return !look->Flags->Object().IsActive() && IsPlayerInBase(); }));
    auto& cameras = *scene::MilitaryBaseCameraManager::Instance();
    cameras.TravelTo(scene::MilitaryBaseCameraAnchorId::Gym);
    ASSERT_TRUE(RunsUntil([&] { return cameras.IsAt(scene::MilitaryBaseCameraAnchorId::Gym); }));
    EXPECT_TRUE(trainer.IsActive() && !seat.IsEmpty());
    const auto& army = player.Army.Soldiers();
    (*std::ranges::find(army, SoldierState::Training, &model::Soldier::State))->SendCompleteTrainingRequest();
    EXPECT_TRUE(RunsUntil([&] { return !trainer.IsActive() || seat.IsEmpty(); }));
    EXPECT_TRUE(!trainer.IsActive() && seat.IsEmpty()) << "both disappear at the same moment";
}

TEST_F(VipEnvironmentEndToEnd, ASubscriptionFromAChestIsShownWhenThePlayerReturnsToTheBase) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    model::Player& player = model::ThePlayer();
    const SceneObject& flags = Engine::Get().Find<VipEnvironmentController>()->Flags->Object();
    for (const bool isOnCampaign : {false, true}) {
        player.UpdateVipSubscription({});
        ASSERT_TRUE(RunsUntil([&] { return !flags.IsActive() && IsPlayerInBase(); }));
        ui::ShowWorkbench();
        ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<shop::WorkbenchScreen>(); }));
        player.SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
        if (isOnCampaign) ui::GoToMap();
        for (int frame = 0; frame < 40; ++frame) Step(0.05);
        EXPECT_FALSE(flags.IsActive()) << "the presentation waits until the player returns to the base";
        ui::GoToRoom();
        EXPECT_TRUE(RunsUntil([&] { return flags.IsActive(); }));
        EXPECT_FALSE(IsPlayerInBase()) << "the player counts as busy during the presentation";
        EXPECT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<RoomScreen>(); }));
    }
}

TEST_F(VipEnvironmentEndToEnd, RewardsOfASubscriptionAreShownBeforeTheCameraTour) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    model::Player& player = model::ThePlayer();
    for (const int gold : {0, 50}) {
        player.UpdateVipSubscription({});
        ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<RoomScreen>(); }));
        Step(2);
        player.SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
        PlayerReward reward{.Money = {gold, 0}};
        reward.VipSubscriptionId = "VipSubscription1";
        ui::VisualizeCollect(reward, {{.RewardComponent = PlayerRewardComponent::Gold},
                                      {.RewardComponent = PlayerRewardComponent::VipSubscripton}});
        for (int frame = 0; frame < 4; ++frame) Step(0.02);
        EXPECT_EQ(ui::ProgressHUD::Instance()->IsInputBlocked(), gold > 0);
        EXPECT_EQ(ui::MenuScreensController::IsCurrent<RoomScreen>(), gold > 0);
        for (double time = 0; time < 1.5; time += 0.05) Step(0.05);
        EXPECT_FALSE(ui::ProgressHUD::Instance()->IsInputBlocked());
        ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<RoomScreen>(); }));
    }
}

TEST_F(VipEnvironmentEndToEnd, ASubscriptionFromElsewhereIsShownOnceWhenThePlayerReturnsToTheBase) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    const auto areFlagsUp = [] {
        return Engine::Get().Find<VipEnvironmentController>()->Flags->Object().IsActive();
    };
    const auto waitsAWhile = [this] {
        for (int frame = 0; frame < 40; ++frame) Step(0.05);
    };
    const auto comesBackToMap = [this] {
        auto& game = GameContext::Get<model::IGame>();
        game.ChangeLocation(
            std::make_unique<MilitaryBaseLocation>(
                game, scene::MilitaryBaseLocationSettings{.MilitaryBaseCameraAnchorId =
                                                              scene::MilitaryBaseCameraAnchorId::Map}),
            SceneName::MilitaryBase, {.IsForced = true});
        Step();
        return Reaches(SceneName::MilitaryBase);
    };
    EXPECT_TRUE(areFlagsUp()) << "on a new device nothing is new to a VIP";
    model::ThePlayer().UpdateVipSubscription({});
    ASSERT_TRUE(RunsUntil([&] { return !areFlagsUp() && IsPlayerInBase(); }));
    ui::ShowWorkbench();
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<shop::WorkbenchScreen>(); }));
    model::ThePlayer().SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
    for (int battle = 0; battle < 2; ++battle) {
        ASSERT_TRUE(comesBackToMap());
        waitsAWhile();
        EXPECT_FALSE(areFlagsUp()) << "no presentation on the map";
    }
    ui::GoToRoom();
    EXPECT_TRUE(RunsUntil(areFlagsUp));
    EXPECT_FALSE(IsPlayerInBase()) << "the player counts as busy during the presentation";
    EXPECT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<RoomScreen>(); }));
    ASSERT_TRUE(comesBackToMap());
    EXPECT_TRUE(areFlagsUp()) << "once is enough";
}

}  // namespace
}  // namespace kestrova::base
