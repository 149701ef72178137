#include "base/vip/vip_environment_controller.h"

#include "model/player/player.h"
#include "tests/startup/startup_fixture.h"

namespace kestrova::base {
namespace {

struct VipEnvironmentEndToEnd : startup::StartupTest {
    VipEnvironmentEndToEnd() : StartupTest(local_server::StartPreset::Late) {}
};

TEST_F(VipEnvironmentEndToEnd, TheBaseIsLuxuriousAsLongAsThePlayerIsAVip) {
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    model::Player& player = GameContext::Get<model::Player>();
    const Handle<VipEnvironmentController> look = Engine::Get().Find<VipEnvironmentController>();
    const auto isLuxurious = [&] {
        return look->Things.front()->Object().IsActive() && look->Trainers.back()->Object().IsActive();
    };
    const auto isPlain = [&] {
        return !look->Things.front()->Object().IsActive() && !look->Trainers.back()->Object().IsActive();
    };
    EXPECT_TRUE(Runs(isLuxurious));
    player.UpdateVipSubscription({});
    EXPECT_TRUE(Runs(isPlain));
    player.SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
    EXPECT_TRUE(Runs(isLuxurious));
}

}  // namespace
}  // namespace kestrova::base
