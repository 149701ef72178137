#include "battle/battle.h"
#include "foundation/battle/disposition.h"
#include "tests/model/player_fixture.h"

#include <gmock/gmock.h>

namespace kestrova::battle {
namespace {

using testing::ElementsAre;
using testing::Pair;

/// A mission of two waves, which the test fights in the server's place.
class BattleTest : public model::PlayerTest {
protected:
    struct Mission : model::IBattleLauncher {
        void ContinueBattle(const model::AttackerVictimPairs& defaultTargets) override {
            Orders = defaultTargets;
        }
        void LeaveBattle() override {}
        model::AttackerVictimPairs Orders;
    };

    static Ref<SoldierInfo> Soldier(int id, Camp camp, int health) {
        const auto soldier = New<SoldierInfo>();
        soldier->Identity = {id, camp};
        soldier->Health = health;
        soldier->MaxHealth = 100;
        return soldier;
    }
    static Ref<BattleInfo> Wave(int index, const std::vector<int>& ourHealth, int aidKits) {
        const auto info = New<BattleInfo>();
        info->WaveIndex = index;
        for (const Camp camp : {Camp::Attacker, Camp::Defender}) {
            SquadInfo::Soldiers soldiers;
            const std::vector<int> health = camp == Camp::Attacker ? ourHealth : std::vector{100, 100};
            for (const int each : health) soldiers.push_back(Soldier(int(soldiers.size()) + 1, camp, each));
            info->PlaceSquad(
                SquadInfo::Make("", camp, 0, 0, {.HealingsCount = aidKits, .AirStrikesCount = 1}), soldiers,
                DefaultDispositionManager());
        }
        return info;
    }
    static model::BattlePreparingState Prepared(int index, const Ref<BattleInfo>& wave) {
        const auto state = std::make_shared<model::BattlePreparingStateData>();
        state->BattleInfo = wave;
        state->CurrentWaveIndex = index;
        state->WavesCount = 2;
        return state;
    }
    /// The server has fought; `next`: what is to be prepared then.
    void Fight(const Ref<BattleInfo>& wave, const model::BattlePreparingState& next) {
        const auto data = std::make_shared<model::BattleData>();
        data->SimulationInfo = New(SimulationInfo{0, wave, {}});
        const auto profile = std::make_shared<model::PlayerProfileData>();
        profile->BattlePreparingStateData = next;
        Campaign.BattleLogReceived.Raise({.BattleData = data, .Profile = profile});
    }

    Mission Campaign;
    Battle Fought{*Player, Prepared(0, Wave(0, {40, 100}, 1)), Campaign,
                  Components.Get<networking::IBattlePreparationComponent>()};
    const SoldierIdentity Wounded{1, Camp::Attacker}, Healthy{2, Camp::Attacker}, Foe{2, Camp::Defender};
};

TEST_F(BattleTest, OrdersCountAtOnceAndReachTheServer) {
    SquadPreparation& orders = *Fought.Preparation();
    orders.HealSoldier(Wounded);
    EXPECT_EQ(Answer(), "PUT /api/battles/soldier/1/heal");
    EXPECT_TRUE(orders.WoundedSoldiers().empty());
    EXPECT_THROW(orders.HealSoldier(Healthy), InvalidOperationError) << "the only aid kit is used";

    orders.SetAirStrike(Foe);
    orders.RemoveAirStrike();
    EXPECT_TRUE(orders.CanStrike()) << "it was called off";

    orders.SetTarget(Healthy, Foe);
    Fought.ContinueBattle();
    EXPECT_THAT(Campaign.Orders, ElementsAre(Pair(Healthy, Foe)));
}

TEST_F(BattleTest, TheSquadGoesIntoTheNextWaveAsTheLastOneLeftIt) {
    int shown = 0;
    const Connection link = Fought.SimulationInfoReceived.Connect([&] { ++shown; });
    Fight(Wave(0, {0, 70}, 0), Prepared(1, Wave(1, {0, 70}, 0)));
    EXPECT_FALSE(Fought.IsLastOrSingleBattle());
    Fought.PrepareNextBattle();
    EXPECT_EQ(Fought.CurrentWave(), 2);
    EXPECT_EQ(Fought.PlayerSquad().Health(), 70);
    EXPECT_EQ(Fought.Preparation()->DeadSoldiers().size(), 1u);

    Fight(Wave(1, {0, 10}, 0), nullptr);
    EXPECT_TRUE(Fought.IsLastOrSingleBattle());
    EXPECT_EQ(shown, 2);
}

TEST_F(BattleTest, AWaveThatTheServerFoughtAloneIsNotShown) {
    bool isShown = false, isAnotherBattle = false;
    Connection links = Fought.SimulationInfoReceived.Connect([&] { isShown = true; });
    links += Fought.BattleFlowDesynchronized.Connect([&] { isAnotherBattle = true; });
    Fight(Wave(1, {10, 10}, 0), nullptr);
    EXPECT_TRUE(isAnotherBattle);
    EXPECT_FALSE(isShown);
}

}  // namespace
}  // namespace kestrova::battle
