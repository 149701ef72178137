#include "configuration/game_config_provider.h"
#include "foundation/game/chest_qualities.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "tests/model/player_fixture.h"

#include "foundation/server_time.h"
#include "model/army/soldier_utils.h"
#include "networking/dto/army_dto.h"
#include "networking/dto/shop_dto.h"
#include "tests/base/wire_rooms.h"

#include <gmock/gmock.h>

namespace kestrova::model {
namespace {

using networking::WirePlayer;
using networking::WireSoldier;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST_F(PlayerTest, AProfileRaisesEventsOnlyForChangedValues) {
    auto dto = WirePlayer();
    *dto->Money = {5, 100};
    Receive(dto);
    std::string story;
    const auto note = [&](const char* what) { return [&story, what] { story += what; }; };
    Connection links = Player->Resources.MoneyUpdated.Connect(note("money "));
    links += Player->Resources.SkillPointsUpdated.Connect(note("stars "));
    links += Player->Resources.SoldierExperienceUpdated.Connect(note("experience "));
    links += Player->Name.Changed.Connect(note("name "));
    links += Player->Updated.Connect(note("updated "));
    Receive(dto);
    EXPECT_EQ(story, "name updated ");
    story.clear();
    *dto->Money = {6, 100};
    dto->SkillPoints = dto->SoldierXP = 1;
    Receive(dto);
    EXPECT_EQ(story, "money stars experience name updated ");
}

TEST_F(PlayerTest, CompletedTutorialPartsSurviveAnOlderProfileOfTheSamePlayer) {
    auto dto = WirePlayer();
    dto->TutorialProgress = {"a", "b"};
    Receive(dto);
    Player->CompleteTutorialPart("c");
    Receive(dto);
    EXPECT_THAT(Player->TutorialProgress(), ElementsAre("a", "b", "c")) << "that profile was older";
    dto = WirePlayer("p2");
    dto->TutorialProgress = {"a"};
    Receive(dto);
    EXPECT_THAT(Player->TutorialProgress(), ElementsAre("a"));
    dto->TutorialProgress.reset();
    Receive(dto);
    EXPECT_THAT(Player->TutorialProgress(), IsEmpty()) << "a missing list means that no part is completed";
}

TEST_F(PlayerTest, ARewardedSubscriptionAddsToTheRunningOne) {
    auto dto = WirePlayer();
    dto->VipSubscription = New<networking::VipSubscriptionDTO>();
    dto->VipSubscription->Id = "VipSubscription1";
    dto->VipSubscription->Timer = New<QuickTimer>();
    dto->VipSubscription->Timer->Start(TimeSpan::Days(3));
    Receive(dto);
    const TimeSpan more = GameConfigProvider().GetVipSudscriptionDuration("VipSubscription1");
    Player->SetAndUpdateVipSubscriptionFromReward("VipSubscription1");
    EXPECT_NEAR(Player->VipSubscription().TimeRemaining().TotalDays(), 3 + more.TotalDays(), 0.01);
    Receive(WirePlayer());
    EXPECT_FALSE(Player->VipSubscription().IsActive());
}

TEST_F(PlayerTest, SoldierObjectsAreKeptUntilAnotherPlayerLogsIn) {
    auto dto = WirePlayer();
    dto->Army->Soldiers = {WireSoldier(1), WireSoldier(2), WireSoldier(3)};
    Receive(dto);
    const auto first = Player->Army.GetSoldier(1);
    int deletions = 0;
    const Connection deleted = Player->Army.SoldierDeleted.Connect([&] { ++deletions; });
    dto->Army->Soldiers = {WireSoldier(4), WireSoldier(1)};
    Receive(dto);
    EXPECT_EQ(Player->Army.GetSoldier(1), first);
    EXPECT_EQ(Player->Army.Soldiers().front(), first) << "the soldier keeps his place in the list";
    EXPECT_EQ(deletions, 1);
    dto->Id = "p2";
    Receive(dto);
    EXPECT_NE(Player->Army.GetSoldier(1), first);
    EXPECT_EQ(deletions, 1);
}

TEST_F(PlayerTest, TheSquadClosesItsGaps) {
    auto dto = WirePlayer();
    for (int i = 0; i < 3; ++i) {
        dto->Army->Soldiers.push_back(WireSoldier(i + 1));
        dto->Army->Soldiers.back()->IsFighter = true;
        dto->Army->Soldiers.back()->FightingSquadIndex = i;
    }
    Receive(dto);
    const auto squad = [&] {
        std::string ids;
        for (const auto& each : Player->Army.ReadyFighters())
            ids += Format("{0}:{1} ", each->Id(), each->Data().FightingSquadIndex);
        return ids;
    };
    Player->Army.GetSoldier(1)->SendChangeFighterStatusRequest(false);
    EXPECT_EQ(squad(), "2:0 3:1 ");
    EXPECT_EQ(Answer(), "PUT /api/soldiers/1/fighterstatus/False");
    Player->Army.GetSoldier(1)->SendChangeFighterStatusRequest();
    EXPECT_EQ(squad(), "2:0 3:1 1:2 ") << "a soldier who returns is the last of the squad";
    Answer();
    Player->Army.SynchronizeSoldiersIndices();
    EXPECT_EQ(Answer(), "POST /api/army/squad/synchronize [2,3,1]");
}

TEST_F(PlayerTest, AHealedSoldierIsSynchronizedOnce) {
    auto dto = WirePlayer();
    dto->Army->Soldiers = {WireSoldier(7)};
    auto& soldier = *dto->Army->Soldiers[0];
    soldier.Status = SoldierStatus::Healing;
    soldier.Wound->Name = WoundName::Light;
    soldier.Wound->Timer->Start(TimeSpan::Seconds(10), UtcNow() - TimeSpan::Seconds(11));
    Receive(dto);
    const auto healing = Player->Army.GetSoldier(7);
    EXPECT_EQ(healing->State(), SoldierState::Healing);

    Scheduler scheduler(Metronome);
    scheduler.Register(*Player);
    Metronome.Tick.Raise();
    Metronome.Tick.Raise();
    networking::SoldierOperationDTO healed;
    healed.SkillPoints = 3;
    healed.Soldier = WireSoldier(7);
    EXPECT_EQ(Answer(healed), "PUT /api/soldiers/7/healing/synchronize");
    EXPECT_EQ(healing->State(), SoldierState::NotBusy);
    EXPECT_EQ(Player->Resources.SkillPoints(), 3);
    const auto asksForHim = [](const auto& request) { return request.Url.ends_with("healing/synchronize"); };
    EXPECT_EQ(std::ranges::count_if(Http.Requests, asksForHim), 1) << "once is enough";
}

TEST_F(PlayerTest, ABoughtCardIsPaidAtOnceAndArrivesWithTheAnswer) {
    auto dto = WirePlayer();
    dto->SkillPoints = 100;
    dto->Army->Soldiers = {WireSoldier(7)};
    dto->Army->Soldiers[0]->SkillSlots = {{.Index = 0}, {.Index = 1, .Entity = SkillData()}};
    Receive(dto);
    Soldier& soldier = *Player->Army.GetSoldier(7);
    EXPECT_FALSE(soldier.TrySendBuySkillRequest(1)) << "there is one";
    EXPECT_TRUE(soldier.TrySendBuySkillRequest(0));
    const int left = 100 - GameConfigProvider().NewSkillPrice();
    EXPECT_EQ(Player->Resources.SkillPoints(), left);
    Player->Resources.SetResources({.SkillPoints = 100});
    EXPECT_EQ(Player->Resources.SkillPoints(), left) << "an older answer gives nothing back";
    EXPECT_THAT(soldier.SkillsCollection.SlotsWaitingForSkill(), ElementsAre(0));

    networking::SkillSlotOperationDTO bought;
    bought.SkillPoints = 42;
    bought.Slot = {.Index = 0, .Entity = SkillData{.Name = SkillName::WeaponKnife}};
    EXPECT_EQ(Answer(bought), "POST /api/soldiers/7/slots/0/buyskill");
    EXPECT_EQ(Player->Resources.SkillPoints(), 42);
    EXPECT_EQ(soldier.SkillsCollection.GetSlot(0).Skill()->Name(), SkillName::WeaponKnife);
    EXPECT_THAT(soldier.SkillsCollection.SlotsWaitingForSkill(), IsEmpty());
}

TEST_F(PlayerTest, MovedCardsAreSentBeforeTheNextRequest) {
    auto dto = WirePlayer();
    dto->Army->Soldiers = {WireSoldier(7)};
    dto->Army->Soldiers[0]->SkillSlots = {{.Index = 0, .Entity = SkillData{.Name = SkillName::Rage}},
                                          {.Index = 1}};
    dto->Arsenal->FreeSlotsCount = 1;
    Receive(dto);
    {
        const auto soldier = Player->Army.GetSoldier(7);
        SkillsCollectionsFacade cards(*soldier, {7, SoldierClass::Trooper, 1}, Player->Army.Arsenal,
                                      Player->Resources,
                                      [this](int id) { Player->Army.SynchronizeSkills(id); });
        EXPECT_EQ(cards.TryMoveSkill(0, 200), SkillMoveResult::Moved);
        cards.SellSkillRequest(200);
        EXPECT_EQ(Answer(),
                  R"(POST /api/soldiers/7/skills/synchronize )"
                  R"([{"Index":200,"Entity":{"Name":203,"Grade":0,"Value":0,"IsInEvolution":false},)"
                  R"("State":1,"ForActive":false}])");
        EXPECT_EQ(Answer(networking::SkillSlotOperationDTO{.Slot = {.Index = 200}}),
                  "POST /api/army/arsenal/slots/200/sellskill");
    }
    EXPECT_FALSE(Player->Army.Arsenal.SkillsCollection.IsStateChanged);
    EXPECT_EQ(Http.Waiting(), 0u) << "nothing has moved since";
}

TEST_F(PlayerTest, AnInvalidArsenalIsToleratedOrRefused) {
    const auto dto = WirePlayer();
    Receive(dto);
    dto->Arsenal->OccupiedSlots = {{.Index = 201}};
    dto->Arsenal->FreeSlotsCount = 1;
    Receive(dto);
    EXPECT_TRUE(Player->Army.Arsenal.SkillsCollection.IsSlotEmpty(201));
    dto->Arsenal->FreeSlotsCount = std::numeric_limits<int>::max();
    EXPECT_THROW(Receive(dto), SerializationError);
}

TEST_F(PlayerTest, ABattleWithBillionsOfWavesIsRefused) {
    const auto dto = WirePlayer();
    dto->BattlePreparingState = New<networking::BattlePreparingStateDTO>();
    dto->BattlePreparingState->BattleInfo = New<BattleInfo>();
    dto->BattlePreparingState->PreparingTimer = New<QuickTimer>();
    dto->BattlePreparingState->WavesCount = 2;
    Receive(dto);
    dto->BattlePreparingState->WavesCount = std::numeric_limits<int>::max();
    EXPECT_THROW(Receive(dto), SerializationError);
}

/// An arsenal with one free slot, and two cards that wait for one.
static Ref<networking::PlayerDTO> WithTwoWonCards() {
    const auto dto = WirePlayer();
    dto->Arsenal->FreeSlotsCount = 1;
    dto->Arsenal->TemporarySkills = {{SkillData{.Name = SkillName::Rage}, TimeSpan::Days(7)},
                                     {SkillData{.Name = SkillName::Sadist}, TimeSpan::Days(7)}};
    base::AddRooms(*dto);
    for (auto& room : dto->MilitaryBase->Rooms)
        for (auto& improvement : room.Improvements)
            if (improvement.Name == RoomImprovementName::Arsenal) improvement.Level = 1;
    return dto;
}

TEST_F(PlayerTest, AWaitingCardIsTakenWhileTheArsenalHasAFreeSlot) {
    Receive(WithTwoWonCards());
    SkillTemporaryStorage& storage = Player->Army.SkillTemporaryStorage;
    const TemporarySkills waiting = storage.Skills();
    EXPECT_EQ(storage.TryCollectSkill(waiting[1]), CollectTemporarySkillResult::Ok);
    EXPECT_EQ(Answer(networking::SkillSlotDTO{.Index = 200, .Entity = SkillData{.Name = SkillName::Sadist}}),
              "POST /api/army/arsenal/temporary/1/collect");
    EXPECT_EQ(storage.TryCollectSkill(waiting[0]), CollectTemporarySkillResult::NotEnoughSpaceInArsenal);
    EXPECT_THAT(storage.Skills(), ElementsAre(waiting[0]));
}

/// On the server, the first card has expired a moment earlier.
TEST_F(PlayerTest, IfTheServerSendsAnotherCardTheClientSynchronizes) {
    Receive(WithTwoWonCards());
    SkillTemporaryStorage& storage = Player->Army.SkillTemporaryStorage;
    storage.TryCollectSkill(storage.Skills()[0]);
    Answer(networking::SkillSlotDTO{.Index = 200, .Entity = SkillData{.Name = SkillName::Sadist}});
    EXPECT_EQ(Refuse(0), "PUT /api/army/evolution/synchronize");
}

TEST_F(PlayerTest, ACompletedTutorialPartSurvivesAnOlderProfile) {
    const auto dto = WirePlayer();
    dto->TutorialProgress.emplace();
    Receive(dto);
    Player->CompleteTutorialPart("1_Meeting");
    Receive(dto);  // a profile from before the server heard of the completed part
    EXPECT_THAT(Player->TutorialProgress(), ElementsAre("1_Meeting"));
}

TEST_F(PlayerTest, TheArsenalMarksNewCards) {
    auto dto = WirePlayer();
    dto->Arsenal->OccupiedSlots = {{.Index = 203, .Entity = SkillData{.Name = SkillName::Rage}}};
    dto->Arsenal->FreeSlotsCount = 3;
    Receive(dto);
    Arsenal& arsenal = Player->Army.Arsenal;
    EXPECT_EQ(arsenal.UnlockedSlotsCount(), 4);
    EXPECT_TRUE(arsenal.SkillsCollection.IsSlotEmpty(200));
    EXPECT_THAT(arsenal.NewSkills(), IsEmpty()) << "these were there before";
    dto->Arsenal->OccupiedSlots.push_back({.Index = 201, .Entity = SkillData{.Name = SkillName::Rage}});
    Receive(dto);
    EXPECT_THAT(arsenal.NewSkills(), ElementsAre(201));
    arsenal.ResetNewSkills();
    EXPECT_THAT(arsenal.NewSkills(), IsEmpty());
}

TEST_F(PlayerTest, ASupplyRunThatTheServerNoLongerHasIsRemoved) {
    auto dto = WirePlayer();
    dto->FarmProgress->MissionsVersion = 7;
    dto->FarmProgress->Missions = networking::MissionSummaries{New(networking::MissionSummaryDTO{.Id = "a"}),
                                                               New(networking::MissionSummaryDTO{.Id = "b"})};
    Receive(dto);
    EXPECT_EQ(Missions->FarmSummaryStorage.ConfigVersion(), 7);
    Player->Farm.SelectMission({BattleType::FarmMission, "b"});
    Player->Farm.InitiateBattle();
    constexpr int farmNotFound = 148;
    EXPECT_EQ(Refuse(farmNotFound), "POST /api/battles/farm/initiate/b");
    EXPECT_EQ(Failures.Refusals, 0) << "players need not know";
    EXPECT_EQ(Player->Farm.ReadyMissionsCount(), 1);

    Player->Farm.SelectMission({BattleType::FarmMission, "a"});
    bool isInBattle = false;
    Player->Battles.Prepare = [&](const auto&, auto&, auto) { isInBattle = true; };
    Player->Farm.InitiateBattle();
    networking::BattlePreparingStateDTO state;
    state.MissionId = "a";
    state.BattleInfo = New<BattleInfo>();
    state.PreparingTimer = New<QuickTimer>();
    Answer(state);
    EXPECT_TRUE(isInBattle);

    Player->Farm.InitiateBattle();
    dto->FarmProgress->MissionsVersion = 8;
    Missions->Receive(*dto);
    Refuse(farmNotFound);
    EXPECT_EQ(Player->Farm.ReadyMissionsCount(), 2) << "this is another list, which came meanwhile";
}

TEST_F(PlayerTest, AnOpponentStaysChosenWhileTheListIsFetchedAgain) {
    using Opponents = std::vector<Ref<networking::RaidOpponentDTO>>;
    const auto opponent = [](const char* id) { return New(networking::RaidOpponentDTO{.Id = id}); };
    Arena& arena = Player->Arena;
    arena.GetBattleOpponents();
    Answer(Opponents{opponent("a"), opponent("b")});
    arena.SetOpponentCity("b", BattleLocationName::Paris);
    arena.SelectMission({BattleType::Simple, "b"});
    arena.GetBattleOpponents();
    Answer(Opponents{opponent("c")});
    EXPECT_THROW(arena.SelectMission({BattleType::Simple, "a"}), InvalidOperationError);
    arena.InitiateBattle();
    EXPECT_EQ(Refuse(150), "POST /api/battles/battle/initiate/b/2");
}

TEST_F(PlayerTest, AnEmptyChestOfAVipStageIsReportedAsAFailure) {
    int failures = 0;
    const Connection link = Player->VipCampaignChain.RewardCollectFailed.Connect([&] { ++failures; });
    Player->VipCampaignChain.CollectReward("VipCampaign1", "Stage1");
    EXPECT_EQ(Answer(networking::CollectRewardOperationDTO()),
              "PUT /api/battles/vipcampaign/VipCampaign1/collect/Stage1");
    EXPECT_EQ(failures, 1);
}

/// The answer to an earlier request may arrive while the new one is on its way.
TEST_F(PlayerTest, CollectedRewardsSurviveOlderAnswers) {
    const auto dto = WirePlayer();
    dto->IngameTimeProgress->OverallTime = TimeSpan::Minutes(6);
    dto->IngameTimeProgress->PossibleRewards = {
        {.Id = "stars", .TimeSpent = TimeSpan::Minutes(1), .Reward = {.SkillPoints = 10}},
        {.Id = "chest", .TimeSpent = TimeSpan::Minutes(2), .Reward = {.Chests = {ChestQuality::Elite}}}};
    Receive(dto);
    const InventoryData one{{{.ItemsCount = 1, .ChestQuality = ChestQuality::Basic}}};
    IngameTimeTracking& playTime = Player->IngameTimeTracking;
    Player->Inventory.UpdateData(one);

    Player->Workbench.OpenChest(ChestQuality::Basic);
    Player->Inventory.UpdateData(one);
    Answer(networking::CollectRewardOperationDTO());
    EXPECT_EQ(Player->Inventory.GetItemsCount(), 0);

    playTime.CollectIngameTimeReward("stars");
    Player->Resources.SetResources({});
    playTime.Initialize({.OverallTime = TimeSpan::Minutes(6), .PossibleRewards = playTime.PossibleRewards()});
    Answer();
    EXPECT_EQ(Player->Resources.SkillPoints(), 10);
    EXPECT_TRUE(playTime.IsCollected("stars"));

    playTime.CollectIngameTimeReward("chest");
    Answer();
    EXPECT_EQ(Player->Inventory.GetItemsCount(), 1) << "once";
}

/// Each wave's answer brings the profile as the server has it.
TEST_F(PlayerTest, EachMinuteOfABattleCountsForTheRewardsForPlaying) {
    const auto dto = WirePlayer();
    dto->CampaignProgress->IsCompleted = true;
    dto->CampaignProgress->Missions.emplace();
    auto& told = *dto->IngameTimeProgress;
    told.TrackingInterval = TimeSpan::Minutes(1);
    told.PossibleRewards = {{.Id = "late", .TimeSpent = TimeSpan::Minutes(60)}};
    Receive(dto);
    const IngameTimeTracking& playTime = Player->IngameTimeTracking;
    TimeSpan remaining = playTime.NextRewardTimeRemaining();
    const auto expectNoStepBack = [&] {
        EXPECT_LE(playTime.NextRewardTimeRemaining(), remaining) << GameClock().RealNow;
        remaining = playTime.NextRewardTimeRemaining();
    };
    constexpr double minute = 60, whole = 13 * minute;
    double trackedAt = 0;
    for (int tick = 0; GameClock().RealNow < whole; ++tick) {
        Step(std::array{0.5, 1.0,
                        2.5}[std::size_t(tick / 20 % 3)]);  // a hurried battle, a usual one, slow frames
        Metronome.Tick.Raise();
        if (tick % 15 == 0) Receive(dto);
        expectNoStepBack();
        Step(0);
        if (!Http.Waiting()) continue;
        if (tick % 2) Receive(dto);  // sent before the report
        expectNoStepBack();
        const double passed = GameClock().RealNow - std::exchange(trackedAt, GameClock().RealNow);
        told.OverallTime += TimeSpan::FromSeconds(std::min(passed, minute));
        EXPECT_EQ(Answer(told), "GET /api/ingameTime/track");
        expectNoStepBack();
    }
    EXPECT_GE(told.OverallTime, TimeSpan::Minutes(12));
}

/// On a slow network, repeated requests would delay the player's own.
TEST_F(PlayerTest, NewOffersAreRequestedOnceHoweverOftenTheServerAnnouncesThem) {
    Server.SynchronizeOffers = [this] { Player->Offers.Synchronize(); };
    const auto timesAsked = [&] {
        for (int i = 0; i < 3; ++i) Player->Army.SynchronizeSoldiersIndices();
        Http.Requests.clear();
        for (Settle(); Http.Waiting() && Http.Requests.size() < 10; Settle())
            Http.Answer(200, R"({"ServerTime":"2026-01-01T12:00:00Z","HasNewOffers":true,"Content":{}})");
        return std::ranges::count_if(
            Http.Requests, [](const auto& each) { return each.Url.ends_with("/offers/synchronize"); });
    };
    EXPECT_EQ(timesAsked(), 1);
    EXPECT_EQ(timesAsked(), 1) << "there are others again";
}

TEST_F(PlayerTest, APriceCanOnlyBePaidWithEnoughResources) {
    PlayerResources resources;
    resources.SetResources({.Money = {10, 40}, .SkillPoints = 1, .SoldierExperience = 0});
    EXPECT_TRUE(resources.CanCoverPrice({PriceType::Gold, Decimal::FromDouble(10.9, 1), ""}));
    EXPECT_FALSE(resources.CanCoverPrice({PriceType::Gold, 11, ""}));
    EXPECT_THROW(resources.PayPrice({PriceType::Cash, 50, ""}), InvalidOperationError);
    EXPECT_EQ(resources.Money(), (Money{10, 40}));
    resources.PayPrice({PriceType::Cash, 40, ""});
    EXPECT_EQ(resources.Money(), (Money{10, 0}));
}

TEST_F(PlayerTest, ACardRaisesOnlyTheParametersThatItNames) {
    const std::vector<SkillPointer> cards = {
        std::make_shared<Skill>(SkillData{.Name = SkillName::SheriffStar, .Value = 8}), nullptr};
    const auto increases = [&](BaseParameter parameter) {
        return SoldierUtils::GetParameterIncreaseValues(SoldierClass::Sniper, cards, cards, parameter);
    };
    EXPECT_THAT(increases(BaseParameter::Accuracy), ElementsAre(3, 1))
        << "the card's bonus for its carrier, and that for the squad";
    EXPECT_THAT(increases(BaseParameter::Attack), IsEmpty());
}

}  // namespace
}  // namespace kestrova::model
