#include "battle/after_battle.h"
#include "battle/developer/torture_log.h"
#include "battle/battle.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "foundation/battle/disposition.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/game/weapon_names.h"
#include "tests/model/player_fixture.h"

#include <gmock/gmock.h>

namespace kestrova::battle {
namespace {

using testing::ElementsAre;
using testing::Pair;

/// A mission of two waves. The test plays the server's part.
class BattleTest : public model::PlayerTest {
protected:
    struct Mission : model::IBattleLauncher {
        void ContinueBattle(const model::AttackerVictimPairs& defaultTargets) override {
            Orders = defaultTargets;
            ++TimesAsked;
        }
        void LeaveBattle() override {}
        model::AttackerVictimPairs Orders;
        int TimesAsked = 0;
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
    /// Logs in again; `now` is the battle's state on the server.
    void LogInAgain(const model::BattlePreparingState& now) {
        const auto profile = std::make_shared<model::PlayerProfileData>();
        profile->BattlePreparingStateData = now;
        model::LoginSucceededEventArgs login;
        login.ProfileData = profile;
        Authorization.LoginSucceeded.Raise(login);
    }
    /// The server has fought `wave`; `next` is the wave to be prepared after it.
    void Fight(const Ref<BattleInfo>& wave, const model::BattlePreparingState& next) {
        const auto data = std::make_shared<model::BattleData>();
        data->SimulationInfo = New(SimulationInfo{0, wave, {}});
        data->TotalReward.SkillPoints = 7;
        const auto profile = std::make_shared<model::PlayerProfileData>();
        profile->BattlePreparingStateData = next;
        Campaign.BattleLogReceived.Raise({.BattleData = data, .Profile = profile});
    }

    Mission Campaign;
    Battle Fought{*Player, Prepared(0, Wave(0, {40, 100}, 1)), Campaign,
                  Components.Get<networking::IBattlePreparationComponent>()};
    const SoldierIdentity Wounded{1, Camp::Attacker}, Healthy{2, Camp::Attacker}, Foe{2, Camp::Defender};
};

TEST_F(BattleTest, OrdersOfThePreparationApplyAtOnceAndReachTheServer) {
    BattleSquadPreparation& orders = *Fought.Preparation();
    orders.HealSoldier(Wounded);
    EXPECT_EQ(Answer(), "PUT /api/battles/soldier/1/heal");
    EXPECT_TRUE(orders.PlayerWoundedSoldiers().empty());
    EXPECT_THROW(orders.HealSoldier(Healthy), InvalidOperationError) << "the only aid kit is used";

    orders.SetAirStrike(Foe);
    orders.RemoveAirStrike();
    EXPECT_TRUE(orders.CanStrike()) << "it was called off";

    orders.SetTarget(Healthy, Foe);
    Fought.ContinueBattle();
    EXPECT_THAT(Campaign.Orders, ElementsAre(Pair(Healthy, Foe)));
}

TEST_F(BattleTest, OrdersAreRefusedWhileTheRequestQueueIsFull) {
    BattleSquadPreparation& orders = *Fought.Preparation();
    while (!Client.IsFull()) Player->Army.Synchronize();
    EXPECT_FALSE(orders.HealSoldier(Wounded));
    EXPECT_TRUE(orders.CanHeal());
    EXPECT_EQ(orders.PlayerWoundedSoldiers().size(), 1u);
    EXPECT_FALSE(orders.SetAirStrike(Foe));
    EXPECT_FALSE(Fought.PlayerSquad().AirStrikeTarget());
}

TEST_F(BattleTest, TheSquadStartsTheNextWaveWithTheHealthOfItsPreparation) {
    int shown = 0;
    const Connection link = Fought.SimulationInfoReceived.Connect([&] { ++shown; });
    // The soldier has recovered a little between the waves.
    Fight(Wave(0, {0, 50}, 0), Prepared(1, Wave(1, {0, 70}, 0)));
    EXPECT_FALSE(Fought.IsLastOrSingleBattle());
    Fought.PrepareNextBattle();
    EXPECT_EQ(Fought.CurrentWave(), 2);
    EXPECT_EQ(Fought.PlayerSquad().Health(), 70);
    EXPECT_EQ(Fought.Preparation()->PlayerDeadSoldiers().size(), 1u);

    Fight(Wave(1, {0, 10}, 0), nullptr);
    EXPECT_TRUE(Fought.IsLastOrSingleBattle());
    EXPECT_EQ(shown, 2);
}

TEST_F(BattleTest, AWaveThatThePlayerDidNotPrepareIsNotShown) {
    bool isShown = false, isAnotherBattle = false;
    Connection links = Fought.SimulationInfoReceived.Connect([&] { isShown = true; });
    links += Fought.BattleFlowDesynchronized.Connect([&] { isAnotherBattle = true; });
    Fight(Wave(1, {10, 10}, 0), nullptr);
    EXPECT_TRUE(isAnotherBattle);
    EXPECT_FALSE(isShown);
}

TEST_F(BattleTest, AWaveIsRequestedAgainOnlyAfterAFailureOrANewLogin) {
    int begunAgain = 0;
    const Connection link = Fought.Preparation()->Updated.Connect([&] { ++begunAgain; });
    Fought.ContinueBattle();
    Fought.ContinueBattle();  // the countdown ends while the answer is on its way
    EXPECT_EQ(Campaign.TimesAsked, 1);
    Campaign.BattleContinueFailed.Raise();
    Fought.ContinueBattle();
    EXPECT_EQ(Campaign.TimesAsked, 2);
    LogInAgain(Prepared(0, Wave(0, {40, 100}, 1)));
    Fought.ContinueBattle();
    EXPECT_EQ(Campaign.TimesAsked, 3);
    EXPECT_EQ(begunAgain, 2);
}

TEST_F(BattleTest, OrdersOutliveANewLogin) {
    Fought.Preparation()->SetTarget(Healthy, Foe);
    LogInAgain(Prepared(0, Wave(0, {100, 100}, 0)));
    EXPECT_THAT(Fought.Preparation()->AttackerVictimPairs(), ElementsAre(Pair(Healthy, Foe)));
    EXPECT_FALSE(Fought.Preparation()->CanHeal()) << "the aid kit was used on another device";
}

TEST_F(BattleTest, ALoginThatFindsAnotherWaveOrNoneLeavesTheBattle) {
    std::vector<ServerState> begunAnew;
    const Connection link =
        Fought.BattleFlowDesynchronized.Connect([&](ServerState state) { begunAnew.push_back(state); });
    LogInAgain(nullptr);
    LogInAgain(Prepared(1, Wave(1, {10, 10}, 0)));
    EXPECT_THAT(begunAnew, ElementsAre(ServerState::Known, ServerState::Known));
    Fight(Wave(0, {0, 70}, 0), Prepared(1, Wave(1, {0, 70}, 0)));
    LogInAgain(nullptr);  // a login during the replay: the next wave's time has run out on the server
    EXPECT_TRUE(Fought.IsLastOrSingleBattle());
    EXPECT_EQ(Fought.Result.PlayerBattleResult, BattleResult::Lost);
    EXPECT_EQ(Fought.Result.Reward.SkillPoints, 7) << "the reward of the won waves is shown";
    EXPECT_EQ(begunAnew.size(), 2u);
}

TEST_F(BattleTest, ThePreparationEndsFiveSecondsBeforeTheServersDeadline) {
    ManualClock clock(UtcNow());
    int elapsed = 0;
    BattleSquadPreparation& preparation = *Fought.Preparation();
    const Connection link = preparation.PreparationTimeElapsed.Connect([&] { ++elapsed; });
    EXPECT_TRUE(preparation.GetRunnables().empty()) << "this mission has no time limit";
    const Ref<QuickTimer> deadline = New<QuickTimer>();
    deadline->Start(TimeSpan::Seconds(60));
    const auto pass = [&](int seconds) {
        clock.Now = clock.Now + TimeSpan::Seconds(seconds);
        for (const auto& each : preparation.GetRunnables())
            if (each->ReadyToComplete()) each->Complete();
    };
    preparation.SetTimer(deadline);
    pass(54);
    EXPECT_EQ(elapsed, 0);
    pass(1);
    pass(1);
    EXPECT_EQ(elapsed, 1);

    const Ref<QuickTimer> later = New<QuickTimer>();
    later->Start(TimeSpan::Seconds(60), clock.Now + TimeSpan::Minutes(5));
    preparation.SetTimer(later);
    EXPECT_EQ(preparation.Timer()->TimeRemaining(), TimeSpan::Seconds(55))
        << "a timer that starts in the future counts as full";
}

TEST(BattleSoldier, ADamagedAnswerWithNegativeHealthGivesADeadSoldier) {
    const auto info = New<SoldierInfo>();
    info->Health = 5;
    info->MaxHealth = -1;
    EXPECT_FALSE(BattleSoldier(info, BattleSoldier::FullHealth::AsRecorded).IsAlive());
}

TEST(Loot, TheLootOfAllEnemiesEqualsTheWavesReward) {
    const auto soldier = [](int id, int cash, int stars) {
        const auto info = New<SoldierInfo>();
        info->Identity = {id, Camp::Defender};
        info->MoneyBonus = {3, cash};
        info->SkillPointsBonus = stars;
        info->SkillRewards = {{.Name = SkillName::Hardy}};
        return BattleSoldier(info, BattleSoldier::FullHealth::AsRecorded);
    };
    PlayerReward reward{.Money = {5, 1000}, .SkillPoints = 7};
    reward.Skills = {{{.Name = SkillName::Rage}, {.Name = SkillName::Hardy}}};
    Loot loot(reward);
    const LootReward first = loot.CollectLootForKilledSoldier(soldier(1, 200, 9), false);
    EXPECT_EQ(first.MoneyReward.Virtual, 200);
    EXPECT_EQ(first.SkillPointsReward, 7);
    EXPECT_EQ(first.SkillsReward.size(), 1u);
    const LootReward last = loot.CollectLootForKilledSoldier(soldier(2, 300, 0), true);
    EXPECT_EQ(last.MoneyReward.Virtual, 800);
    EXPECT_EQ(last.MoneyReward.Real, 0) << "gold is never dropped";
    EXPECT_EQ(last.SkillsReward.size(), 1u);
    EXPECT_EQ(Loot().CollectLootForKilledSoldier(soldier(3, 300, 1), false).MoneyReward.Virtual, 0)
        << "a replay brings nothing, nor does a lost wave";
}

TEST(AfterBattle, TheStepsAfterABattleLeadFromTheRewardToTheMapOrBase) {
    using enum EndStep;
    const auto way = [](const BattleEnd& end, EndStep wish = Map) {
        std::vector<EndStep> steps;
        for (EndStep step = Fight; steps.size() < 9; step = steps.back()) {
            const EndStep next = StepAfter(step, end, wish);
            if (next == step) break;
            steps.push_back(next);
            if (next == Base || next == Map) break;
        }
        return steps;
    };
    constexpr BattleResult won = BattleResult::Win;
    EXPECT_THAT(way({.Type = BattleType::Simple}), ElementsAre(Reward, Soldiers, Map));
    EXPECT_THAT(way({.Type = BattleType::Simple, .IsReport = true}), ElementsAre(Reward, Soldiers, Base));
    EXPECT_THAT(way({.Type = BattleType::Simple, .HasTaunt = true, .HasAdvert = true}, Base),
                ElementsAre(Taunt, Advert, Reward, Soldiers, Base));
    EXPECT_THAT(way({.Type = BattleType::Simple, .HasTaunt = true, .AsksForRating = true, .HasAdvert = true}),
                ElementsAre(Taunt, Rating, Advert, Reward, Soldiers, Map));
    EXPECT_THAT(way({.Type = BattleType::CampaignMission, .CampaignMissionIndex = 2}),
                ElementsAre(Reward, Base));
    EXPECT_THAT(way({.Type = BattleType::CampaignMission, .CampaignMissionIndex = 3}),
                ElementsAre(Reward, Soldiers, Base));
    const BattleEnd story{
        .Type = BattleType::CampaignMission, .Result = won, .HasCutscene = true, .CampaignMissionIndex = 9};
    EXPECT_THAT(way(story), ElementsAre(Reward, Soldiers, Cutscene, Map));
    EXPECT_THAT(way({.Type = BattleType::CampaignMission, .IsStory = true}), ElementsAre(Reward));
}

TEST(TortureLog, TheVictimsDefencesComeFirstAndOnlyTheGrenadeKills) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const auto kinds = [](const SimulationInfo& torture) {
        std::vector<ActionName> names;
        for (const ActionLog& each : torture.ActionLogs) names.push_back(each.ActionName);
        return names;
    };
    using enum ActionName;
    using enum SoldierClass;
    EXPECT_THAT(kinds(MakeTortureSimulation({.Executor = {Trooper, WeaponName::Knife, SkillName::Sadist},
                                             .Victim = {Trooper, WeaponName::Knife, SkillName::Hardy}})),
                ElementsAre(ParameterBonus, ParameterBonus, WeaponAttack));
    const SimulationInfo grenade =
        MakeTortureSimulation({.Executor = {Trooper, WeaponName::AssaultRifle1, SkillName::MolotovCocktail},
                               .Victim = {Trooper, noWeapon, SkillName::Resistance},
                               .IsMortal = true});
    EXPECT_THAT(kinds(grenade), ElementsAre(WeaponAttack, GrenadeAttack));
    for (const ActionLog& each : grenade.ActionLogs) {
        const DamageLogItem& hit =
            each.Parameters.GetParameter<Ref<DamageLog>>(LogKey::Damage)->Items.front();
        EXPECT_EQ(hit.IsMortal, each.ActionName == GrenadeAttack);
        EXPECT_EQ(hit.Amount >= grenade.BattleInfo->GetSoldier(hit.SoldierId)->Health, hit.IsMortal);
        EXPECT_EQ(hit.DamageEffects.front().Name, DamageEffectName::Resistance);
    }
}

}  // namespace
}  // namespace kestrova::battle
