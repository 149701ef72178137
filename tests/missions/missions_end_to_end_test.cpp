#include "base/military_base_room_presenter.h"
#include "base/room_screen.h"
#include "battle/field/battle_visualizer.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_setup_screen.h"
#include "battle/trick_advice.h"
#include "configuration/game_config_provider.h"
#include "engine/render/camera.h"
#include "engine/ui/world_mark.h"
#include "foundation/constants.h"
#include "foundation/game/soldier_classes.h"
#include "foundation/server_time.h"
#include "local_server/soldiers.h"
#include "missions/battle_start.h"
#include "missions/briefing/another_army_soldier_preview_screen.h"
#include "missions/briefing/another_army_soldier_slots_controller.h"
#include "missions/briefing/battle_initiation_view.h"
#include "missions/briefing/briefing_title.h"
#include "missions/briefing/daily_boss_stages.h"
#include "missions/briefing/mission_briefing_screen.h"
#include "missions/briefing/pvp_opponent_reroll_view.h"
#include "missions/briefing/soldier_classes_required_view.h"
#include "missions/campaign/campaign_screen.h"
#include "missions/campaign/friends_on_map.h"
#include "missions/campaign/popup_campaign_won.h"
#include "missions/map/opponent_selection_screen.h"
#include "missions/vip/popup_vip_campaign_stage.h"
#include "missions/vip/popup_vip_campaign_stage_reward.h"
#include "missions/vip/vip_campaign_screen.h"
#include "missions/vip/vip_island_signs.h"
#include "model/game.h"
#include "model/player/player.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "shop/chests/popup_chest_reward.h"
#include "shop/chests/workbench_screen.h"
#include "shop/screens/popup_shop.h"
#include "shop/shop.h"
#include "soldier_ui/troopers/troopers_list_screen.h"
#include "tests/analytics/analytics_listener.h"
#include "tests/engine/screen_shapes.h"
#include "tests/scene/clothes.h"
#include "tests/startup/startup_fixture.h"
#include "tests/tutorial/skip_story.h"
#include "tutorial/spot.h"
#include "tutorial/tutorial_screen.h"
#include "ui/hints/ui_hint.h"
#include "ui/popups/dialogs.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/missions.h"
#include "ui/show/story.h"
#include "ui/text/loc.h"
#include "ui/text/reading_time.h"

#include <gmock/gmock.h>

namespace kestrova::missions {
namespace {

using local_server::Fault, local_server::FaultKind, local_server::StartPreset;
using model::ThePlayer;
using Screens = ui::MenuScreensController;

/// Plays missions through taps on the real screens.
struct MissionsEndToEnd : startup::StartupTest {
    explicit MissionsEndToEnd(StartPreset start = StartPreset::Late) : StartupTest(start) {
        // The player has been asked to rate the game already.
        ThisPlatform.Preferences->SetBool(Constants::PlayerPrefsKeys::PLAYER_PREFS_RATE_US_POPUP_SHOWN, true);
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }

    template <class T>
    bool Shows() {
        return RunsUntil([] { return Screens::IsCurrent<T>(); });
    }
    template <class T>
    static T& The() {
        return Screens::GetScreen<T>();
    }

    std::vector<Handle<MissionButton>> ButtonsOf(MissionType type) {
        std::vector<Handle<MissionButton>> found;
        if (!Screens::IsCurrent<OpponentSelectionScreen>()) return found;
        for (const auto& each : The<OpponentSelectionScreen>().Object().GetAllBelow<MissionButton>())
            if (each->Type == type) found.push_back(each);
        return found;
    }
    void GoToMap() {
        ASSERT_TRUE(RunsUntil([] {
            return Screens::IsCurrent<base::RoomScreen>() || Screens::IsCurrent<OpponentSelectionScreen>();
        }));
        if (Screens::IsCurrent<base::RoomScreen>())
            Tap(*Engine::Get().Find<base::MilitaryBaseRoomPresenter>()->AttackButton->Object().Get<Button>());
        ASSERT_TRUE(Shows<OpponentSelectionScreen>());
        ASSERT_TRUE(RunsUntil([&] { return !ButtonsOf(MissionType::Campaign).empty(); })) << "no map";
    }
    void OpenBriefing(MissionType type) {
        const auto buttons = ButtonsOf(type);
        // Opponents with a shield are locked.
        const auto open =
            std::ranges::find_if(buttons, [](auto& each) { return !each->Lock->IsActiveSelf(); });
        ASSERT_NE(open, buttons.end()) << "nothing to tap";
        Tap(*(*open)->Touch);
        Step();
        if (Screens::IsCurrent<CampaignScreen>()) Tap(*The<CampaignScreen>().AttackButton);
        if (Screens::IsCurrent<VipCampaignScreen>())
            Tap(*The<VipCampaignScreen>().Object().GetAllBelow<MissionSummaryView>().front()->Touch);
        ASSERT_TRUE(Shows<MissionBriefingScreen>());
    }
    void Attack() {
        const auto panel = The<MissionBriefingScreen>().Object().GetAllBelow<BattleInitiationView>().front();
        Tap(*panel->AttackButton);
        Tap(*panel->AttackButton);  // a double tap must start one battle only
    }
    /// Fights all waves until the player is back in the base.
    void FightToTheEnd(bool leadsToMap = true) {
        ASSERT_TRUE(RunsUntil([&] { return Game.SceneName() != "MilitaryBase"; })) << "no battle";
        bool isToldAStory = false;  // a cutscene leads to the base
        const auto plays = [&] {
            if (Screens::IsCurrent<battle::BattleSetupScreen>()) The<battle::BattleSetupScreen>().Fight();
            if (Screens::IsCurrent<battle::BattleEndScreen>()) {
                const auto& end = The<battle::BattleEndScreen>();
                if (end.Consolation->IsActive()) Consolation = end.ConsolationText->Text;
                for (double t = 0; ReadsTexts && t < ui::SecondsToRead(Consolation); t += 0.05) Step(0.05);
                Tap(*end.ContinueButton);
            }
            isToldAStory = tutorial::SkipStory() || isToldAStory;
            return Game.SceneName() == "MilitaryBase";
        };
        ASSERT_TRUE(RunsUntil(plays) || RunsUntil(plays) || RunsUntil(plays) || RunsUntil(plays)) << "no end";
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
        if (isToldAStory || !leadsToMap) GoToMap();
        ASSERT_TRUE(Shows<OpponentSelectionScreen>());
    }
    /// Describes the buttons of these missions on the map, without anything that changes with time.
    static std::vector<std::string> OnMap(MissionType type) {
        std::vector<std::string> shown;
        for (const MissionButtonSettings& each : GetMapButtons(ThePlayer(), type, UtcNow())) {
            const float progress = type == MissionType::DailyBoss ? 0 : each.Progress.value_or(0);
            shown.push_back(Format("{0} {1} {2} {3} {4}", each.Mission.Id, each.Mission.Stage, each.Name,
                                   int(100 * progress), each.Rewards));
        }
        return shown;
    }
    /// Makes the player win the next battles, or lose them with a single weak soldier.
    void Decide(BattleResult result) {
        if (result == BattleResult::Win) return BecomeInvincible();
        EditProfile([](networking::PlayerDTO& player) {
            auto& soldiers = player.Army->Soldiers;
            soldiers = {soldiers.at(1)};
            soldiers[0]->Attack = soldiers[0]->Defense = soldiers[0]->HealthPoints = 0;
            player.Money->Virtual = 0;  // with cash, the text after a defeat would advise to hire recruits
        });
    }
    int BattlesAsked() const {
        return int(std::ranges::count_if(Http->RequestLog, [](const std::string& request) {
            return request.ends_with("initiate") || request.find("/initiate/") != request.npos;
        }));
    }

    std::string Consolation;  // text of the end screen after a defeat
    bool ReadsTexts = false;  // false: taps on at once
};

struct Kind {
    MissionType Type;
    BattleType Battle;
    const char* Request;  // part of the URL that starts the battle
};
struct EachKindEndToEnd : MissionsEndToEnd, testing::WithParamInterface<Kind> {
    /// Loads a squad that will win or lose, and opens the map. During the battle the client's state is then as old as the
    /// server's, so that the answer may change the list of missions.
    void Prepare(BattleResult expected) {
        Decide(expected);
        ASSERT_TRUE(LogsInAgain());
        GoToMap();
    }
    /// Fights a battle of this kind, from the map and back.
    void Fight(BattleResult expected) {
        BattleResult result{};
        const Connection waves =
            ThePlayer()
                .FindLauncher(GetParam().Battle)
                ->BattleLogReceived.Connect([&](const model::BattleLogReceivedEventArgs& wave) {
                    result = wave.BattleData->BattleResult;
                    Enemies = wave.BattleData->OpponentSquadInfo();
                });
        OpenBriefing(GetParam().Type);
        if (HasFatalFailure()) return;
        Http->RequestLog.clear();
        Attack();
        FightToTheEnd();
        if (HasFatalFailure()) return;
        EXPECT_EQ(result, expected);
        EXPECT_EQ(BattlesAsked(), 1) << "two taps are one battle";
        EXPECT_THAT(Http->RequestLog, testing::Contains(testing::HasSubstr(GetParam().Request)));
        GoToMap();
    }
    SquadInfo Enemies;  // of the last wave
    /// For leagues also the number of battles in each.
    static std::vector<std::string> Progress() {
        auto progress = OnMap(GetParam().Type);
        if (GetParam().Type == MissionType::Ladder)
            for (const auto& each : ThePlayer().Ladder.GetLadders())
                progress.push_back(std::to_string(each->BattlesCount));
        return progress;
    }
};

TEST_P(EachKindEndToEnd, IsWonAndTheMapShowsIt) {
    Prepare(BattleResult::Win);
    const auto before = Progress();
    Fight(BattleResult::Win);
    EXPECT_NE(Progress(), before);
    EXPECT_EQ(Consolation, "");
}

TEST_P(EachKindEndToEnd, IsLostAndStaysOnTheMap) {
    Prepare(BattleResult::Lost);
    const auto before = Progress();
    Fight(BattleResult::Lost);
    const bool isCounted = GetParam().Type == MissionType::Ladder || GetParam().Type == MissionType::Pvp;
    if (isCounted) EXPECT_NE(Progress(), before);
    else EXPECT_EQ(Progress(), before);
    if (GetParam().Type == MissionType::Campaign) return;  // see CampaignDefeats
    const battle::TrickAdvice* const trick = battle::FindAdvice(Enemies);
    const char* const advice = GetParam().Type == MissionType::Pvp ? "ChooseRivals" : "RecoverAndAimAnew";
    EXPECT_EQ(Consolation, trick && GetParam().Type != MissionType::Pvp
                               ? TextOf(*trick)
                               : ui::Loc::GetTranslation("Battle", advice));
}

TEST_P(EachKindEndToEnd, GoesOnWhenTheGameWasClosedInTheMiddle) {
    GoToMap();
    const auto before = Progress();
    Decide(BattleResult::Win);
    OpenBriefing(GetParam().Type);
    if (HasFatalFailure()) return;
    // Raids have no preparation, so the connection is cut instead.
    Server.AddFault({.Match = "POST /api/battles/battle/continue", .Kind = FaultKind::Drop});
    Attack();
    ASSERT_TRUE(RunsUntil([&] {
        return Http->RequestLog.back().ends_with("/battle/continue") ||
               Screens::IsCurrent<battle::BattleSetupScreen>();
    }));
    Game.LoadScene("Start");
    Step();
    FightToTheEnd(false);
    EXPECT_NE(Progress(), before);
}

TEST_P(EachKindEndToEnd, StaysOnTheMapWhenItIsGivenUp) {
    if (GetParam().Type == MissionType::Pvp) return;  // raids are over before the player can leave them
    GoToMap();
    const auto before = OnMap(GetParam().Type);
    OpenBriefing(GetParam().Type);
    if (HasFatalFailure()) return;
    std::string name = The<MissionBriefingScreen>().Object().GetBelow<BriefingTitle>()->MissionName->Text;
    Attack();
    ASSERT_TRUE(Shows<battle::BattleSetupScreen>());
    if (GetParam().Type == MissionType::Ladder) {  // its briefing names the league instead of the gang
        const auto league = ThePlayer().Ladder.GetLadder(ThePlayer().Ladder.SelectedMission().Id);
        name = ui::Loc::GetTranslation("OpponentSelectionScreen", league->Mission->NameKey);
        EXPECT_NE(name, league->Mission->NameKey);
    }
    EXPECT_EQ(battle::BattleVisualizer::Instance()->CurrentBattle()->OpponentSquad().Name, name);
    The<battle::BattleSetupScreen>().Back();
    const auto question = ui::PopupManager::GetPopup<ui::PopupOptionSelection>();
    // Only on the campaign's first day, a defeat makes the enemies weaker. Only in a league, it counts.
    const char* const message =
        GetParam().Type == MissionType::Ladder ? "LeaveLeagueMessage"
        : GetParam().Type == MissionType::Campaign && ThePlayer().Campaign.IsOnFirstDay()
            ? "LeaveCampaignMessage"
            : "LeaveBattleMessage";
    EXPECT_EQ(question->Message->Text, ui::Loc::GetTranslation("PopupConfirm", message));
    Tap(*question->Options.back());
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    GoToMap();
    EXPECT_EQ(OnMap(GetParam().Type), before);
}

TEST_P(EachKindEndToEnd, EnemiesWearRedInTheBriefingAndInBattle) {
    GoToMap();
    OpenBriefing(GetParam().Type);
    if (HasFatalFailure()) return;
    for (const auto& each : AnotherArmySoldierSlotsController::Instance()->Slots()) {
        const SoldierClass type = each->Soldier()->Class;
        if (!IsEnemyBossSoldier(type)) EXPECT_TRUE(scene::WearsRed(*each->Avatar())) << EnumName(type);
    }
    Attack();
    battle::BattleGrid::Soldiers fighters;
    ASSERT_TRUE(RunsUntil([&] {
        if (const auto grid = battle::BattleGrid::Instance()) fighters = grid->AliveSoldiers();
        return std::ranges::any_of(fighters, [](const auto& each) { return each->IsOpponent(); });
    }));
    for (const auto& each : fighters)
        if (!IsEnemyBossSoldier(each->Looks().Class))
            EXPECT_EQ(scene::WearsRed(*each->Body()), each->IsOpponent()) << each->Object().Name;
}

INSTANTIATE_TEST_SUITE_P(
    Missions, EachKindEndToEnd,
    testing::Values(Kind{MissionType::Pvp, BattleType::Simple, "/battle/initiate/"},
                    Kind{MissionType::Campaign, BattleType::CampaignMission, "/campaign/initiate"},
                    Kind{MissionType::Farm, BattleType::FarmMission, "/farm/initiate/"},
                    Kind{MissionType::Boss, BattleType::BossMission, "/boss/initiate/"},
                    Kind{MissionType::Ladder, BattleType::LadderMission, "/ladder/initiate/"},
                    Kind{MissionType::VipCampaign, BattleType::VipCampaignMission, "/vipcampaign/initiate/"},
                    Kind{MissionType::DailyBoss, BattleType::DailyBossMission, "/dailyBoss/"}),
    [](const auto& kind) { return EnumName(kind.param.Type); });

struct Loser {
    int Stage;
    int Experience;  // to buy levels
    const char* Consolation;
};
struct CampaignDefeats : MissionsEndToEnd, testing::WithParamInterface<Loser> {
    CampaignDefeats() : MissionsEndToEnd(StartPreset::Army) { Decide(BattleResult::Lost); }
    /// Starts the game anew and loses the campaign's current mission.
    void Lose() {
        EditProfile([](networking::PlayerDTO& player) {
            player.SoldierXP = GetParam().Experience;
            networking::SoldierDTO& soldier = *player.Army->Soldiers.front();
            soldier.Status = SoldierStatus::Ready;
            soldier.Wound = New<networking::WoundDTO>();
            soldier.Wound->Timer = New<QuickTimer>();
        });
        ASSERT_TRUE(RestartsInBase());
        GoToMap();
        OpenBriefing(MissionType::Campaign);
        if (HasFatalFailure()) return;
        Attack();
        FightToTheEnd();
    }
};

TEST_P(CampaignDefeats, ThePlayerReadsHowToFightAndThenThatLevelsHelpOrTheEnemiesGetWeaker) {
    const configuration::GameConfigProvider rules;
    const std::string mission = rules.GetMissionId(GetParam().Stage, 0), next = rules.GetMissionId(2, 5);
    EditProfile([&](networking::PlayerDTO& player) { player.CampaignProgress->MissionId = mission; });
    for (const bool reads : {false, true}) {
        ReadsTexts = reads;
        Lose();
        EXPECT_EQ(Consolation, ui::Loc::GetTranslation("MissionAdvice", mission));
    }
    Lose();
    EXPECT_EQ(Consolation, ui::Loc::GetTranslation("Battle", GetParam().Consolation));
    EditProfile([&](networking::PlayerDTO& player) { player.CampaignProgress->MissionId = next; });
    Lose();
    EXPECT_EQ(Consolation, ui::Loc::GetTranslation("MissionAdvice", next));
}

INSTANTIATE_TEST_SUITE_P(Missions, CampaignDefeats,
                         testing::Values(Loser{1, 1'000'000, "EnemiesWornOut"},
                                         Loser{2, 1, "EnemiesWornOutTomorrow"},
                                         Loser{2, 1'000'000, "RecoverAndRaiseLevels"}));

struct FirstDayEndToEnd : MissionsEndToEnd {
    FirstDayEndToEnd() : MissionsEndToEnd(StartPreset::Army) {}
    /// Loses the campaign's current mission, up to the end screen.
    void Lose() {
        GoToMap();
        OpenBriefing(MissionType::Campaign);
        if (HasFatalFailure()) return;
        Attack();
        ASSERT_TRUE(RunsUntil([&] {
            if (Screens::IsCurrent<battle::BattleSetupScreen>()) The<battle::BattleSetupScreen>().Fight();
            return Screens::IsCurrent<battle::BattleEndScreen>();
        }));
    }
};

TEST_F(FirstDayEndToEnd, AdviceThatIsHiddenTooEarlyIsShownAgainHoweverLongTheNextSceneLoads) {
    Decide(BattleResult::Lost);
    Lose();
    if (HasFatalFailure()) return;
    auto& end = The<battle::BattleEndScreen>();
    const std::string advice = end.ConsolationText->Text;
    EXPECT_EQ(advice, ui::Loc::GetTranslation("MissionAdvice", ThePlayer().Campaign.CurrentMissionId()));
    end.Hide();
    for (double t = 0; t < 2 * ui::SecondsToRead(advice); t += 0.05) Step(0.05);
    end.Show();
    EXPECT_EQ(end.ConsolationText->Text, advice);
}

TEST_F(FirstDayEndToEnd, AfterADefeatWithASmallSquadThePlayerIsLedToTheRecruits) {
    Decide(BattleResult::Lost);
    EditProfile([](networking::PlayerDTO& player) { player.Money->Virtual = 7000; });
    Lose();
    if (HasFatalFailure()) return;
    const auto& end = The<battle::BattleEndScreen>();
    EXPECT_EQ(end.ConsolationText->Text, ui::Loc::GetTranslation("Battle", "FillSquad"));
    ASSERT_TRUE(RunsUntil([&] {
        Hand.Tap(ToWindowPixels({0, 0}));
        return Game.SceneName() == "MilitaryBase";
    }));
    ASSERT_TRUE(Shows<base::RoomScreen>());
    const auto& recruits = Engine::Get().Find<base::MilitaryBaseRoomPresenter>()->RecruitButton->Object();
    EXPECT_TRUE(recruits.IsActive() && recruits.Get<ui::UIPeriodicalScaling>()->IsEnabled());
}

/// The tutorial is completed and the army has six good soldiers, but no mission is won yet.
struct FirstMissionsEndToEnd : MissionsEndToEnd {
    FirstMissionsEndToEnd() : MissionsEndToEnd(StartPreset::Fresh) {
        const configuration::GameConfigProvider rules;
        EditProfile([&](networking::PlayerDTO& player) {
            player.TutorialProgress = rules.GetTutorialParts(rules.GetTutorialConfig());
            Random random(1);
            for (int id = 0; id < 6; ++id) {
                const auto soldier = local_server::MakeRandomSoldier(
                    SoldierClass::Trooper, SoldierGrade::Common, 5, id + 1, random, rules);
                soldier->IsFighter = true;
                soldier->FightingSquadIndex = id;
                player.Army->Soldiers.push_back(soldier);
            }
        });
        Decide(BattleResult::Win);
        EXPECT_TRUE(RestartsInBase());
    }
    static bool IsOpen(MissionType type) {
        const auto buttons = GetMapButtons(ThePlayer(), type, UtcNow());
        return !buttons.empty() && buttons.front().State == MapButtonState::Open;
    }
    void Win(MissionType type) {
        if (type == MissionType::Campaign && ThePlayer().Campaign.CurrentMissionIndex() == 0) {
            Tap(*ButtonsOf(type).front()->Touch);  // beginners start their first battle without a briefing
        } else {
            OpenBriefing(type);
            if (HasFatalFailure()) return;
            Attack();
        }
        FightToTheEnd(false);
    }
    void TakeChest() {
        Tap(*ButtonsOf(MissionType::Campaign).front()->Touch);
        ASSERT_TRUE(Shows<CampaignScreen>());
        Tap(*The<CampaignScreen>().ChestButton);
        ASSERT_TRUE(Shows<shop::WorkbenchScreen>());
        ASSERT_TRUE(RunsUntil([&] {
            Hand.Tap(ToWindowPixels({0, 0}));  // each tap opens a card
            if (const auto popup = ui::PopupManager::GetPopup<shop::PopupChestReward>(); popup->IsActive())
                Tap(*popup->CollectButton);
            if (Screens::IsCurrent<shop::WorkbenchScreen>()) The<shop::WorkbenchScreen>().Back();
            return Screens::IsCurrent<base::RoomScreen>();
        }));
        GoToMap();
    }
};

TEST_F(FirstMissionsEndToEnd, EachMissionTypeBecomesAvailableOnTheWayThroughTheCampaign) {
    using enum MissionType;
    std::vector<MissionType> found;
    GoToMap();
    for (int missions = 0; missions < 12 && !HasFatalFailure(); ++missions) {
        for (const MissionType type : {Farm, Pvp, Boss, Ladder, DailyBoss, VipCampaign})
            if (!HasFatalFailure() && std::ranges::find(found, type) == found.end() && IsOpen(type)) {
                found.push_back(type);
                Win(type);
            }
        if (!HasFatalFailure()) Win(Campaign);
        if (!HasFatalFailure() && ThePlayer().Campaign.IsStageCompleted()) TakeChest();
    }
    EXPECT_THAT(found, testing::ElementsAre(Farm, Pvp, Boss, Ladder, DailyBoss, VipCampaign));
}

TEST_F(MissionsEndToEnd, OtherMissionsKeepTheirPlacesOnTheMapAfterABattle) {
    const auto places = [] {
        std::map<std::string, glm::vec3> found;
        for (const auto& each : The<OpponentSelectionScreen>().Object().GetAllBelow<MissionButton>())
            found[each->NameLabel->Text] = each->Object().Get<WorldMark>()->Place;
        return found;
    };
    Decide(BattleResult::Win);
    GoToMap();
    const auto before = places();
    for (const MissionType type : {MissionType::Farm, MissionType::Pvp}) {
        OpenBriefing(type);
        if (HasFatalFailure()) return;
        Attack();
        FightToTheEnd();
        GoToMap();
        if (HasFatalFailure()) return;
    }
    const auto after = places();
    EXPECT_EQ(after.size(), before.size() - 2);
    for (const auto& [name, place] : after) EXPECT_EQ(place, before.at(name)) << name;
}

TEST_F(MissionsEndToEnd, TheMarkerOfNewMissionsDisappearsAfterAVisitToTheMap) {
    const auto isMarked = [] {
        return Engine::Get().Find<base::MilitaryBaseRoomPresenter>()->AttackButton->Marker->IsActiveSelf();
    };
    EXPECT_TRUE(isMarked());
    GoToMap();
    The<OpponentSelectionScreen>().Back();
    ASSERT_TRUE(Shows<base::RoomScreen>());
    EXPECT_FALSE(isMarked());
}

TEST_F(MissionsEndToEnd, TheChestOfAWonVipStageIsCollectedOnItsIsland) {
    const auto chests = [] { return ThePlayer().VipCampaignChain.AvailableStageRewardsCount(); };
    Decide(BattleResult::Win);
    GoToMap();
    OpenBriefing(MissionType::VipCampaign);
    if (HasFatalFailure()) return;
    Attack();
    FightToTheEnd();
    GoToMap();
    if (HasFatalFailure()) return;
    ASSERT_EQ(chests(), 1);
    Tap(*ButtonsOf(MissionType::VipCampaign).front()->Touch);
    ASSERT_TRUE(Shows<VipCampaignScreen>());
    const auto onIslands = [] { return The<VipCampaignScreen>().Object().GetAllBelow<StageRewardView>(); };
    const std::size_t closed = onIslands().size() - 1;
    Tap(*onIslands().front()->Touch);
    const auto popup = ui::PopupManager::GetPopup<PopupVipCampaignStageReward>();
    ASSERT_TRUE(popup->IsActive());
    Tap(*popup->CollectButton);
    EXPECT_TRUE(RunsUntil([&] { return chests() == 0; }));
    EXPECT_TRUE(RunsUntil(IsInputFree));
    EXPECT_FALSE(popup->IsActive());
    EXPECT_EQ(onIslands().size(), closed);
}

/// A server whose configuration has no kinds of VIP subscription promises no bonus.
TEST_F(MissionsEndToEnd, TheLastChestOfAVipCampaignOpensWithoutABonus) {
    EditProfile([](networking::PlayerDTO& player) {
        const auto& stages = player.VipCampaignProgress->VipCampaigns.front()->Stages;
        int daysAgo = int(stages.size());
        for (const auto& stage : stages) {
            stage->CompletedAt = UtcNow() - TimeSpan::Days(--daysAgo);
            stage->Missions = {New(networking::VipCampaignMissionDTO{.Id = stage->Id, .IsCompleted = true})};
            stage->IsRewardCollected = daysAgo > 0;
        }
    });
    Http->DamageAnswer = [](std::string& answer) {
        constexpr std::string_view bonus = R"("BonusVipSubscriptionId":")";
        std::size_t id = answer.find(bonus);
        if (id == answer.npos) return false;
        id += bonus.size();
        answer.erase(id, answer.find('"', id) - id);
        return true;
    };
    ASSERT_TRUE(LogsInAgain());
    const model::VipCampaign& campaign = ThePlayer().VipCampaignChain.Campaigns().front();
    ASSERT_EQ(campaign.BonusVipSubscriptionId, "");
    ASSERT_TRUE(campaign.IsBonusRewardAvailable());
    GoToMap();
    ui::ShowVipCampaign();
    ASSERT_TRUE(Shows<VipCampaignScreen>());
    Tap(*The<VipCampaignScreen>().Object().GetAllBelow<StageRewardView>().front()->Touch);
    const auto popup = ui::PopupManager::GetPopup<PopupVipCampaignStageReward>();
    ASSERT_TRUE(popup->IsActive());
    EXPECT_FALSE(popup->Bonus->Object().IsActive());
    Tap(*popup->CollectButton);
    EXPECT_TRUE(RunsUntil([] { return ThePlayer().VipCampaignChain.AvailableStageRewardsCount() == 0; }));
}

/// The map's own soldiers ignore taps, but those of a briefing do not.
TEST_F(MissionsEndToEnd, ATapOnAnEnemyInABriefingOpensHisScreen) {
    GoToMap();
    OpenBriefing(MissionType::Campaign);
    if (HasFatalFailure()) return;
    const auto enemies = AnotherArmySoldierSlotsController::Instance()->GetSoldiersFromLeft();
    ASSERT_FALSE(enemies.empty());
    const glm::vec3 chest = enemies.front()->World().Position + glm::vec3(0, 0.6f, 0);
    EXPECT_TRUE(RunsUntil([&] {
        Hand.Tap(glm::vec2(Camera::Main()->WorldToScreen(chest)));
        return Screens::IsCurrent<AnotherArmySoldierPreviewScreen>();
    }));
}

TEST_F(MissionsEndToEnd, RefusedOpponentsAreRequestedOnceMoreAndOtherMissionsStayOnTheMap) {
    Server.AddFault({.Match = "GET /api/players/opponents",
                     .Kind = local_server::FaultKind::Code,
                     .Value = 213,
                     .Times = 9});
    GoToMap();
    EXPECT_EQ(RequestCount("GET /api/players/opponents"), 2);
}

TEST_F(MissionsEndToEnd, ADoubleTapReplacesOneOpponentOnly) {
    const auto opponents = [] {
        std::vector<std::string> ids;
        for (const auto& each : ThePlayer().Arena.ActiveOpponents()) ids.push_back(each.RaidOpponentData->Id);
        return ids;
    };
    GoToMap();
    OpenBriefing(MissionType::Pvp);
    if (HasFatalFailure()) return;
    const auto before = opponents();
    const auto next = The<MissionBriefingScreen>().Object().GetAllBelow<PvpOpponentRerollView>().front();
    const auto touch = [&] {
        Hand.Tap(ToWindowPixels(glm::vec2(next->RerollButton->Object().World().Position)));
    };
    Http->RequestLog.clear();
    touch();
    touch();
    EXPECT_TRUE(RunsUntil([&] { return opponents() != before; }));
    EXPECT_TRUE(RunsUntil(IsInputFree));
    touch();  // the new opponent cannot be replaced yet
    Step(1);
    const auto isReroll = [](const std::string& each) { return each.find("/reroll/") != each.npos; };
    EXPECT_EQ(std::ranges::count_if(Http->RequestLog, isReroll), 1);
    EXPECT_TRUE(Screens::IsCurrent<MissionBriefingScreen>());
}

TEST_F(MissionsEndToEnd, TheMessageAboutANewIslandLeadsThere) {
    bool isGone = false;
    ui::ShowCurrentVipCampaignStage([&] { isGone = true; });
    Tap(*ui::PopupManager::GetPopup<PopupVipCampaignStage>()->ShowMapButton);
    EXPECT_TRUE(isGone);
    ASSERT_TRUE(Shows<VipCampaignScreen>());
    The<VipCampaignScreen>().Back();
    ASSERT_TRUE(RunsUntil([&] { return !ButtonsOf(MissionType::Campaign).empty(); })) << "no map";
    EXPECT_TRUE(scene::MilitaryBaseCameraManager::Instance()->IsAt(scene::MilitaryBaseCameraAnchorId::Map));
}

TEST_F(MissionsEndToEnd, LockedIslandsSayWhatOpensThem) {
    GoToMap();
    ui::ShowVipCampaign();
    ASSERT_TRUE(Shows<VipCampaignScreen>());
    const VipCampaignScreen& screen = The<VipCampaignScreen>();
    Tap(*screen.Locks->GetBelow<MissionSummaryView>()->Touch);
    Step();
    const auto hints = Game.FindAll<ui::UIHint>();
    ASSERT_FALSE(hints.empty());
    EXPECT_EQ(hints.front()->Message->Text, ui::Loc::GetTranslation("Hints", "VipCampaignUpcomingMission"));
    EXPECT_FALSE(screen.ClosedPlate->IsActive());
    const std::string current = screen.CampaignName->Text;
    Tap(*screen.CampaignSelector->RightArrow);
    EXPECT_TRUE(screen.ClosedPlate->IsActive());
    EXPECT_NE(screen.ClosedReason->Text.find(current), std::string::npos) << screen.ClosedReason->Text;
}

TEST_F(MissionsEndToEnd, SupplyRunsThatArriveWhileTheMapIsOpenShowTheirCountdown) {
    GoToMap();
    const auto first = [&] { return OnMap(MissionType::Farm).front(); };
    const std::string before = first();
    Server.AdvanceClock(TimeSpan::Hours(4));
    ThePlayer().Offers.Synchronize();  // the answer carries the server's time
    ASSERT_TRUE(RunsUntil([&] { return first() != before && !ButtonsOf(MissionType::Farm).empty(); }));
    const auto run = ButtonsOf(MissionType::Farm).front();
    EXPECT_GT(run->Countdown->RemainingTime(), TimeSpan::Hours(3));
    Tap(*run->Touch);
    EXPECT_TRUE(Shows<MissionBriefingScreen>());
}

/// Leagues, bosses and the break before the next raids all end in an hour.
struct LastHourEndToEnd : MissionsEndToEnd {
    LastHourEndToEnd() { BeginLastHour(); }
    void BeginLastHour() {
        EditProfile([](networking::PlayerDTO& player) {
            const auto timer = New<QuickTimer>();
            timer->Start(TimeSpan::Hours(1), ServerTime::UtcNow());
            for (const auto& each : *player.LadderProgress->Missions) {
                each->Timer = timer;
                each->BattlesCount = 1;  // the table of a league stays only if the player has fought in it
            }
            for (const auto& each : *player.BossProgress->Missions) each->Timer = timer;
            ++player.LadderProgress->MissionsVersion;
            ++player.BossProgress->MissionsVersion;
            player.RaidProgress->Opponents.clear();
            player.RaidProgress->Timer = timer;
        });
        EXPECT_TRUE(LogsInAgain());
        Http->RequestLog.clear();
    }
    void PassTheHour() {
        const DateTime end = ServerTime::UtcNow() + TimeSpan::Hours(1);
        Server.AdvanceClock(TimeSpan::Minutes(61));
        ThePlayer().Offers.Synchronize();  // the answer carries the server's time
        ASSERT_TRUE(RunsUntil([&] { return ServerTime::UtcNow() > end; }));
        Step(1);
    }
    int LeaguesToFight() {
        return int(std::ranges::count_if(ButtonsOf(MissionType::Ladder), [](const auto& each) {
            return each->Countdown->RemainingTime() > TimeSpan::Hours(2);
        }));
    }
    bool SeesNextLeagues() {
        return RunsUntil([&] { return LeaguesToFight() == 3 && IsInputFree(); });
    }
};

TEST_F(LastHourEndToEnd, TheNextLeaguesAppearWithOneLoginOnWhateverScreenThePlayerIs) {
    const struct {
        const char* Place;
        std::function<void()> Go, Return;
    } places[] = {
        {"before the map", [&] { GoToMap(); }, [] {}},
        {"before a league",
         [&] {
             GoToMap();
             OpenBriefing(MissionType::Ladder);
         },
         [&] {
             EXPECT_TRUE(The<MissionBriefingScreen>()
                             .Object()
                             .GetBelow<BattleInitiationView>()
                             ->ObstaclePlate->IsActive());
             Attack();
             The<MissionBriefingScreen>().Back();
         }},
        {"before its table",
         [&] {
             GoToMap();
             ui::ShowLadderBoard(ThePlayer().Ladder.GetLadders().front()->Id);
         },
         [] { ui::PopupManager::HideActivePopups(); }},
        {"elsewhere", [&] { The<OpponentSelectionScreen>().Back(); },
         [&] {
             ui::PopupManager::HideActivePopups();  // the inbox may have opened
             GoToMap();
         }},
    };
    for (const auto& each : places) {
        SCOPED_TRACE(each.Place);
        each.Go();
        if (HasFatalFailure()) return;
        Http->Delay = 1;
        PassTheHour();
        each.Return();
        EXPECT_TRUE(SeesNextLeagues());
        Http->Delay = 0;
        Step(10);
        EXPECT_EQ(RequestCount(Login), 1);
        EXPECT_EQ(BattlesAsked(), 0) << "this league is over";
        BeginLastHour();
    }
}

TEST_F(LastHourEndToEnd, IfTheServerHasNoNewLeaguesTheClientLogsInOnlyOnce) {
    GoToMap();
    EditProfile([](networking::PlayerDTO& player) {  // the server's clock is behind
        for (const auto& each : *player.LadderProgress->Missions) {
            each->Timer = New<QuickTimer>();
            each->Timer->Start(TimeSpan::Hours(2), ServerTime::UtcNow());
        }
    });
    PassTheHour();
    EXPECT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1 && IsInputFree(); }));
    The<OpponentSelectionScreen>().Back();
    GoToMap();
    Step(10);
    EXPECT_EQ(RequestCount(Login), 1);
}

TEST_F(LastHourEndToEnd, TheBriefingOfABossClosesWhenHisTimeEnds) {
    GoToMap();
    OpenBriefing(MissionType::Boss);
    if (HasFatalFailure()) return;
    PassTheHour();
    EXPECT_TRUE(Screens::IsCurrent<OpponentSelectionScreen>());
}

/// Hints behind the loading screen would not be read.
TEST_F(LastHourEndToEnd, TheBriefingOfABossStaysOpenWhileHisBattleIsLoading) {
    GoToMap();
    OpenBriefing(MissionType::Boss);
    if (HasFatalFailure()) return;
    ui::LoadingScreen::Instance()->Show();
    PassTheHour();
    EXPECT_TRUE(Screens::IsCurrent<MissionBriefingScreen>());
    EXPECT_TRUE(Game.FindAll<ui::UIHint>().empty());
}

TEST_F(LastHourEndToEnd, NewOpponentsAppearOnTheMapBesideSupplyRuns) {
    GoToMap();
    ASSERT_FALSE(ButtonsOf(MissionType::Farm).empty());
    EXPECT_TRUE(ButtonsOf(MissionType::Pvp).empty());
    PassTheHour();
    EXPECT_TRUE(RunsUntil([&] { return ButtonsOf(MissionType::Pvp).size() == 5; }));
}

/// A mission's touch area must not cover the chest's.
TEST_F(MissionsEndToEnd, ChestsOnIslandsDoNotOverlapTheirMissions) {
    EditProfile([](networking::PlayerDTO& player) {
        auto stages = player.VipCampaignProgress->VipCampaigns.front()->Stages;
        stages.pop_back();
        for (const auto& stage : stages) {
            stage->CompletedAt = UtcNow() - TimeSpan::Days(1);
            stage->Missions.clear();
            for (const char* id : {"a", "b", "c"})
                stage->Missions.push_back(
                    New(networking::VipCampaignMissionDTO{.Id = stage->Id + id, .IsCompleted = true}));
        }
    });
    ASSERT_TRUE(LogsInAgain());
    GoToMap();
    ui::ShowVipCampaign();
    ASSERT_TRUE(Shows<VipCampaignScreen>());
    Step(1);
    const auto missions = The<VipCampaignScreen>().Missions.back()->GetAllBelow<MissionSummaryView>();
    ASSERT_EQ(missions.size(), 7u) << "the one that is next to the chest, on each island";
    for (const auto& chest : The<VipCampaignScreen>().Object().GetAllBelow<StageRewardView>()) {
        const tutorial::Spot middle{tutorial::Spot::Of(chest->Touch->Object()).Center, glm::vec2(14)};
        for (const auto& mission : missions)
            EXPECT_FALSE(middle.Touches(tutorial::Spot::Of(mission->Touch->Object()))) << middle.Center.x;
    }
}

/// The first island is won. The time is a minute before midnight.
struct VipMidnightEndToEnd : MissionsEndToEnd {
    VipMidnightEndToEnd() {
        EditProfile([](networking::PlayerDTO& player) {
            networking::VipCampaignStageDTO& today = *player.VipCampaignProgress->VipCampaigns[0]->Stages[0];
            today.Missions.front()->IsCompleted = true;
            today.CompletedAt = UtcNow();
        });
        EXPECT_TRUE(LogsInAgain());
        EXPECT_EQ(Day(), 0);
        Http->RequestLog.clear();
    }
    static int Day() { return ThePlayer().VipCampaignChain.CurrentCampaign()->CurrentStageIndex(); }
    void PassMidnight() {
        Server.AdvanceClock(TimeSpan::Minutes(2));
        ThePlayer().Offers.Synchronize();  // the answer carries the server's time
    }

    ManualClock Clock{UtcNow().Date() + TimeSpan::Days(1) - TimeSpan::Minutes(1)};
};

TEST_F(VipMidnightEndToEnd, TheNextIslandOpensAtMidnightWhileTheMapOfIslandsIsOpen) {
    GoToMap();
    ui::ShowVipCampaign();
    ASSERT_TRUE(Shows<VipCampaignScreen>());
    EXPECT_FALSE(RunsUntil([&] { return RequestCount(Login) > 0; })) << "not today";
    PassMidnight();
    EXPECT_TRUE(RunsUntil([&] { return Day() == 1 && IsInputFree(); }));
    Step(1);
    EXPECT_EQ(RequestCount(Login), 1);
    EXPECT_TRUE(Screens::IsCurrent<VipCampaignScreen>());
}

TEST_F(VipMidnightEndToEnd, TheMessageAboutANewIslandDoesNotShowTheOldOne) {
    PassMidnight();
    ASSERT_TRUE(RunsUntil([] { return IsNextIslandDue(); }));
    ui::ShowCurrentVipCampaignStage([] {});
    EXPECT_FALSE(ui::PopupManager::GetPopup<PopupVipCampaignStage>()->IsActive());
    EXPECT_TRUE(RunsUntil([&] { return Day() == 1 && IsInputFree(); }));
    EXPECT_TRUE(Screens::IsCurrent<VipCampaignScreen>());
}

/// On its pin and its name; in the campaign also on the place below the pin.
TEST_F(MissionsEndToEnd, AMissionAnswersWhereverItIsSeen) {
    int missions = 0;
    const auto expectAnswers = [&](const ui::MenuScreen& map, const std::string& where, bool hasPlaces) {
        Step(1);  // the camera comes to rest
        for (const auto& mission : map.Object().GetAllBelow<MissionSummaryView>()) {
            ++missions;
            const auto expect = [&](const SceneObject& part, glm::vec2 point) {
                const glm::vec2 place = Affine(part.World())(point);
                // Outside the screen: the map has moved on to other islands.
                if (!Screen.Screen().Contains(place)) return;
                const Handle<SceneObject> met = Screen.Pick(place);
                const Handle<MissionSummaryView> answers =
                    met ? met->GetAbove<MissionSummaryView>() : Handle<MissionSummaryView>();
                EXPECT_EQ(answers, mission)
                    << where << ": " << mission->MissionName->Text << ", " << part.Name << " at " << point.x
                    << ", " << point.y << " meets " << (met ? met->Path() : "nothing") << " "
                    << (answers ? answers->MissionName->Text : "");
            };
            for (const float x : {-30.f, 0.f, 30.f}) expect(mission->Touch->Object(), {x, 6});
            for (const float x : {-35.f, 0.f, 35.f})
                if (hasPlaces) expect(mission->Object(), {x, 0});
            const Box name = mission->NamePlate->Get<Widget>()->LocalBox();
            if (mission->NamePlate->IsActive())
                for (const float share : {0.f, 0.5f, 1.f})
                    expect(*mission->NamePlate, glm::mix(name.Min, name.Max, share));
        }
    };
    GoToMap();
    if (HasFatalFailure()) return;
    for (const glm::vec2 pixels : ScreenShapes) {
        Screen.SetScreen(pixels);
        const std::string size = Format(" at {0} x {1}", pixels.x, pixels.y);
        ui::ShowCampaign();
        const CampaignScreen& campaign = The<CampaignScreen>();
        for (const Handle<StageButton>& stage : campaign.Stages) {
            Tap(*stage->Object().Get<Button>());
            ASSERT_TRUE(RunsUntil([&] { return campaign.Missions->IsActiveSelf(); }));
            expectAnswers(campaign, campaign.CampaignName->Text + size, true);
        }
        ui::ShowVipCampaign();
        const VipCampaignScreen& islands = The<VipCampaignScreen>();
        for (int i = 0; i < int(ThePlayer().VipCampaignChain.Campaigns().size()); ++i) {
            expectAnswers(islands, islands.CampaignName->Text + size, false);
            islands.CampaignSelector->RightArrow->Click.Raise();
        }
    }
    EXPECT_GT(missions, 3 * 30);
}

TEST_F(MissionsEndToEnd, FriendsAreSeenWhereTheyStandInTheCampaign) {
    const auto faces = [] { return The<CampaignScreen>().Object().GetAllBelow<FriendOnMapView>().size(); };
    GoToMap();
    if (HasFatalFailure()) return;
    Tap(*ButtonsOf(MissionType::Campaign).front()->Touch);
    ASSERT_TRUE(Shows<CampaignScreen>());
    EXPECT_EQ(faces(), 0u) << "no friends without a social network";
    ThePlayer().SocialConnections.Connect(SocialNetworkName::Facebook);
    EXPECT_TRUE(RunsUntil([&] { return faces() == 1; })) << "the player himself";
    Tap(*The<CampaignScreen>().Stages[1]->Object().Get<Button>());
    EXPECT_TRUE(RunsUntil([&] { return faces() == 6; })) << "eight friends are one stage behind the player";
}

TEST_F(MissionsEndToEnd, TheMapRequestsNewOpponentsAfterALogin) {
    GoToMap();
    OpenBriefing(MissionType::Farm);
    if (HasFatalFailure()) return;
    Http->RequestLog.clear();
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1 && IsInputFree(); }));
    ui::ShowOpponentSelection();
    EXPECT_TRUE(RunsUntil([&] { return RequestCount("GET /api/players/opponents") == 1; }));
}

TEST_F(MissionsEndToEnd, TheMapRequestsNewOpponentsWheneverTheCameraTravelsToIt) {
    const auto closeShop = [] { ui::PopupManager::GetPopup<shop::PopupShop>()->Hide(); };
    const struct {
        const char* Name;
        std::function<void()> Leave;
        bool IsAskedAgain;
    } ways[] = {
        {"the headquarters", [&] { The<OpponentSelectionScreen>().Back(); }, true},
        {"a briefing",
         [&] {
             OpenBriefing(MissionType::Farm);
             Tap(*The<MissionBriefingScreen>().BackButton);
         },
         false},
        {"an island",
         [&] {
             Tap(*ButtonsOf(MissionType::VipCampaign).front()->Touch);
             Tap(*The<VipCampaignScreen>().BackButton);
         },
         false},
        {"the shop",
         [&] {
             ui::ShowShop(ui::ShopProductType::Upgrade);
             closeShop();
         },
         false},
        {"an upgrade",
         [&] {
             ui::ShowShop(ui::ShopProductType::Upgrade);
             const auto rooms = shop::TheShop().GetShopProducts(ui::ShopProductType::Upgrade);
             (*std::ranges::find_if(rooms, &shop::ShopProduct::CanAcquire))->Acquire();
             ASSERT_TRUE(Shows<base::RoomScreen>());
             ASSERT_TRUE(RunsUntil([] { return ui::IsShopShown(); }));
             closeShop();
         },
         true},
        {"the workbench",
         [&] {
             ui::ShowWorkbench();
             ASSERT_TRUE(Shows<shop::WorkbenchScreen>());
             The<shop::WorkbenchScreen>().Back();
         },
         true},
        {"the message about a new island",
         [&] {
             ui::ShowCurrentVipCampaignStage({});
             Tap(*ui::PopupManager::GetPopup<PopupVipCampaignStage>()->ShowMapButton);
             The<VipCampaignScreen>().Back();
         },
         true},
    };
    GoToMap();
    for (const auto& way : ways) {
        SCOPED_TRACE(way.Name);
        Http->RequestLog.clear();
        way.Leave();
        GoToMap();
        if (HasFatalFailure()) return;
        EXPECT_EQ(RequestCount("GET /api/players/opponents"), int(way.IsAskedAgain));
    }
}

TEST_F(MissionsEndToEnd, NewDailyBossesCloseTheBriefingOfADailyBossOnly) {
    for (const MissionType type : {MissionType::DailyBoss, MissionType::Boss}) {
        GoToMap();
        OpenBriefing(type);
        if (HasFatalFailure()) return;
        ThePlayer().DailyBossProgress.Updated.Raise();
        EXPECT_EQ(Screens::IsCurrent<OpponentSelectionScreen>(), type == MissionType::DailyBoss);
    }
}

TEST_F(MissionsEndToEnd, TheChosenStageOfADailyBossIsRemembered) {
    GoToMap();
    OpenBriefing(MissionType::DailyBoss);
    if (HasFatalFailure()) return;
    MissionBriefingScreen& briefing = The<MissionBriefingScreen>();
    ASSERT_EQ(briefing.Mission().Stage, 0);
    Tap(*briefing.Object().GetBelow<DailyBossStageSelector>()->Stages[1]->Object().Get<Button>());
    for (const MissionType type : {MissionType::Farm, MissionType::DailyBoss}) {
        Tap(*briefing.BackButton);
        GoToMap();
        OpenBriefing(type);
        if (HasFatalFailure()) return;
    }
    EXPECT_EQ(briefing.Mission().Stage, 1);
}

TEST_F(MissionsEndToEnd, TheBriefingTellsWhatAStageOfABossPaysThatWasWonBefore) {
    for (const bool isWon : {false, true}) {
        GoToMap();
        OpenBriefing(MissionType::DailyBoss);
        if (HasFatalFailure()) return;
        const auto stages = The<MissionBriefingScreen>().Object().GetBelow<DailyBossStageSelector>();
        EXPECT_EQ(stages->WonBefore->IsActive(), isWon);
        EditProfile([](networking::PlayerDTO& player) {
            networking::DailyBossProgressDTO& progress = *player.DailyBossProgress;
            progress.BossStageResults.push_back(New(networking::DailyBossStageResultDTO{
                .BossId = progress.ScheduledBosses.front()->Id, .StageIndex = 0, .Rating = 1}));
        });
        ASSERT_TRUE(LogsInAgain());
        Tap(*The<MissionBriefingScreen>().BackButton);
    }
}

/// The mission was won on another device or has expired.
TEST_F(MissionsEndToEnd, ABriefingThatClosesBecauseItsMissionIsGoneExplainsWhy) {
    const auto hints = [&] { return Game.FindAll<ui::UIHint>(); };
    for (const MissionType type : {MissionType::Farm, MissionType::Campaign}) {
        ASSERT_TRUE(RunsUntil([&] { return hints().empty(); }));
        GoToMap();
        OpenBriefing(type);
        if (HasFatalFailure()) return;
        EditProfile([type](networking::PlayerDTO& player) {
            if (type == MissionType::Farm) player.FarmProgress->Missions->clear();
            else player.CampaignProgress->IsStageCompleted = true;
        });
        ASSERT_TRUE(LogsInAgain());
        EXPECT_TRUE(Screens::IsCurrent<OpponentSelectionScreen>()) << EnumName(type);
        ASSERT_EQ(hints().size(), 1u) << EnumName(type);
        EXPECT_EQ(hints().front()->Message->Text, ui::Loc::GetTranslation("Hints", "MissionIsGone"));
    }
}

TEST_F(MissionsEndToEnd, ABattleStartedOnAnotherDeviceReplacesTheOneOnThisDevice) {
    Decide(BattleResult::Win);
    const auto runs = [] {
        std::vector<std::string> ids;
        for (const auto& each : ThePlayer().Farm.GetMissions()) ids.push_back(each->Id);
        return ids;
    };
    std::vector<std::string> left = runs();
    GoToMap();
    BattleStart::Instance()->Begin({BattleType::FarmMission, left.at(0)});
    ASSERT_TRUE(Shows<battle::BattleSetupScreen>());
    const std::string token = Services->Server.AuthToken;
    for (const std::string& path : {std::string("leave"), "farm/initiate/" + left.at(1)})
        ASSERT_EQ(Server.Handle({.Verb = "POST", .Path = "/api/battles/" + path, .Token = token}).Status,
                  200);
    ASSERT_TRUE(LogsInAgain());
    FightToTheEnd();
    left.erase(left.begin() + 1);
    EXPECT_EQ(runs(), left);
}

TEST_F(MissionsEndToEnd, ABriefingCrossesOutForbiddenClasses) {
    GoToMap();
    OpenBriefing(MissionType::Campaign);
    if (HasFatalFailure()) return;
    const auto part =
        The<MissionBriefingScreen>().Object().GetBelow<SoldierClassesRequiredView>(Inactive::Included);
    const auto show = [&](const model::InitMissionCondition& condition) {
        part->Show({.Condition = condition});
        std::vector<std::string> pictures;
        for (const auto& icons : part->Object().GetAllBelow<ui::IconsView>())
            for (const auto& each : icons->Object().GetAllBelow<Sprite>()) pictures.push_back(each->Image);
        return pictures;
    };
    constexpr const char* line = "white";
    EXPECT_THAT(show({.RequiredClasses = {SoldierClass::Sniper}}), testing::Not(testing::Contains(line)));
    EXPECT_THAT(show({.ForbiddenClasses = {SoldierClass::Sniper}}), testing::Contains(line));
}

TEST_F(MissionsEndToEnd, TheMapHealsTheFightersWhoseHealingIsFree) {
    const std::size_t squad = ThePlayer().Army.ReadyFighters().size();
    ASSERT_GE(squad, 3U);
    EditProfile([](networking::PlayerDTO& player) {
        local_server::Wound(*player.Army->Soldiers[0], TimeSpan::Minutes(1));
        local_server::Wound(*player.Army->Soldiers[1], TimeSpan::Hours(1));  // costs gold
    });
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(ThePlayer().Army.ReadyFighters().size(), squad - 2);
    const Money money = ThePlayer().Resources.Money();
    GoToMap();
    EXPECT_TRUE(RunsUntil([&] { return ThePlayer().Army.ReadyFighters().size() == squad - 1; }));
    EXPECT_EQ(ThePlayer().Resources.Money(), money);
}

TEST_F(MissionsEndToEnd, WithoutAReadySoldierTheAttackButtonLeadsToTheArmy) {
    GoToMap();
    OpenBriefing(MissionType::Campaign);
    if (HasFatalFailure()) return;
    const auto panel = The<MissionBriefingScreen>().Object().GetBelow<BattleInitiationView>();
    const auto isGreyIf = [&](const model::InitMissionCondition& condition) {
        panel->Show({.Mission = {BattleType::CampaignMission, ThePlayer().Campaign.CurrentMissionId()},
                     .Condition = condition});
        return panel->AttackButton->Object().Get<Sprite>()->IsGrey;
    };
    panel->Show({.Mission = {BattleType::CampaignMission, ThePlayer().Campaign.CurrentMissionId()},
                 .Obstacle = "The reason why it is closed"});
    Attack();
    EXPECT_FALSE(ui::LoadingScreen::Instance()->IsVisible());
    const model::InitMissionCondition missing{.RequiredClasses = {SoldierClass::BossTinheadJungle}};
    EXPECT_FALSE(isGreyIf({}));
    EXPECT_TRUE(isGreyIf(missing));
    EXPECT_TRUE(isGreyIf({.ForbiddenClasses = GetSquadClasses(ThePlayer().Army)}));
    EditProfile([](networking::PlayerDTO& player) {
        for (const auto& each : player.Army->Soldiers) each->IsFighter = false;
    });
    ASSERT_TRUE(LogsInAgain());
    EXPECT_FALSE(isGreyIf(missing));
    Attack();
    ASSERT_TRUE(ui::PopupManager::IsPopupActive<ui::PopupConfirm>());
    Tap(*ui::PopupManager::GetPopup<ui::PopupConfirm>()->YesButton);
    EXPECT_TRUE(Shows<soldier_ui::TroopersListScreen>());
}

TEST_F(MissionsEndToEnd, TheChestOfAWonStageMustBeOpenedBeforeTheNextMission) {
    EditProfile([](networking::PlayerDTO& player) { player.CampaignProgress->IsStageCompleted = true; });
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([] { return ThePlayer().Campaign.IsStageCompleted(); }));

    GoToMap();
    if (HasFatalFailure()) return;
    Tap(*ButtonsOf(MissionType::Campaign).front()->Touch);
    ASSERT_TRUE(Shows<CampaignScreen>());
    const CampaignScreen& campaign = The<CampaignScreen>();
    Tap(*campaign.AttackButton);
    EXPECT_TRUE(Shows<CampaignScreen>()) << "the chest comes first";
    const int stage = ThePlayer().Campaign.CurrentStage();
    Tap(*campaign.Stages.at(std::size_t(stage) + 1)->Object().Get<Button>());
    ASSERT_TRUE(RunsUntil([&] { return campaign.Missions->IsActiveSelf(); }));
    Tap(*campaign.AttackButton);
    Tap(*campaign.Missions->GetBelow<MissionSummaryView>()->Touch);
    Step();
    for (const auto& hint : Game.FindAll<ui::UIHint>())
        EXPECT_EQ(hint->Message->Text, ui::Loc::GetTranslation("Hints", "TakeChestFirst"));
    Tap(*campaign.Stages.at(std::size_t(stage))->Object().Get<Button>());
    Tap(*campaign.ChestButton);
    EXPECT_TRUE(Shows<shop::WorkbenchScreen>());
    EXPECT_FALSE(ThePlayer().Campaign.IsStageCompleted());
    // The stage was the last one in the desert.
    EXPECT_EQ(ThePlayer().Campaign.NameKey(), "Campaign2Name");
    ThePlayer().Campaign.InitiateBattle();
    EXPECT_TRUE(Reaches(SceneName::MultiwaveJungle));
}

/// All missions are won, and the last chest is not opened yet.
struct LastChestEndToEnd : MissionsEndToEnd {
    LastChestEndToEnd() {
        const auto& stages = configuration::GameConfigProvider().CampaignsConfig().at(0).StagesConfig;
        EditProfile([&](networking::PlayerDTO& player) {
            player.CampaignProgress->CurrentStage = int(stages.size()) - 1;
            player.CampaignProgress->MissionId = stages.back().Missions.back();
            player.CampaignProgress->IsStageCompleted = true;
        });
        EXPECT_TRUE(LogsInAgain());
    }
    void GoToCampaign() {
        GoToMap();
        Tap(*ButtonsOf(MissionType::Campaign).front()->Touch);
        ASSERT_TRUE(Shows<CampaignScreen>());
    }
    static bool IsCongratulated() { return ui::PopupManager::IsPopupActive<PopupCampaignWon>(); }
};

TEST_F(LastChestEndToEnd, TheWonCampaignIsCelebratedOnceBeforeItsLastChest) {
    const auto setWon = [this](bool isWon) {
        EditProfile(
            [=](networking::PlayerDTO& player) { player.CampaignProgress->IsStageCompleted = isWon; });
        ASSERT_TRUE(RestartsInBase());
        GoToMap();
    };
    setWon(false);
    EXPECT_FALSE(IsCongratulated());
    for (int i = 0; i < 2; ++i) {
        setWon(true);
        ASSERT_TRUE(IsCongratulated()) << "the game was closed before the player went on";
    }
    ui::PopupManager::HideActivePopups();
    GoToCampaign();
    const auto popup = ui::PopupManager::GetPopup<PopupCampaignWon>();
    Input::Back.Raise();
    ASSERT_TRUE(popup->IsActive()) << "a quick back key must not end the celebration";
    EXPECT_EQ(popup->Squad->SoldierPivot->Children().size(), 6u) << "the whole squad cheers";
    ASSERT_TRUE(RunsUntil([&] { return popup->ContinueButton->Object().IsActive(); }));
    Tap(*popup->ContinueButton);
    The<CampaignScreen>().Back();
    GoToCampaign();
    EXPECT_FALSE(IsCongratulated()) << "once is enough";
    Tap(*The<CampaignScreen>().ChestButton);
    ASSERT_TRUE(Shows<shop::WorkbenchScreen>());
    ASSERT_TRUE(ThePlayer().Campaign.IsCompleted());
    ASSERT_TRUE(RestartsInBase());
    GoToMap();
    EXPECT_FALSE(IsCongratulated());
}

TEST_F(LastChestEndToEnd, ACampaignWonOnAnotherDeviceIsNotCelebratedAgain) {
    EditProfile([](networking::PlayerDTO& player) { player.CampaignProgress->IsCompleted = true; });
    ASSERT_TRUE(LogsInAgain());
    GoToCampaign();
    EXPECT_FALSE(IsCongratulated());
}

TEST_F(LastChestEndToEnd, AfterACutsceneTheCampaignOpensAtTheStageWithTheStories) {
    GoToCampaign();
    const auto areStoriesShown = [] { return The<CampaignScreen>().CampaignStoryButtons->IsActive(); };
    EXPECT_FALSE(areStoriesShown()) << "the screen shows the stage of the next battle";
    ui::ShowCampaignCutscene("CutsceneCommandoReturn");
    ASSERT_TRUE(Reaches(SceneName::CutsceneCommandoReturn));
    ASSERT_TRUE(RunsUntil([] { return !tutorial::SkipStory() && Screens::IsCurrent<CampaignScreen>(); }));
    EXPECT_TRUE(areStoriesShown());
    The<CampaignScreen>().Back();
    GoToCampaign();
    EXPECT_FALSE(areStoriesShown());
}

TEST_F(LastChestEndToEnd, TheHandLeadsToTheCampaignUntilItIsWon) {
    const auto isHandShown = [] { return bool(tutorial::TutorialScreen::Instance()->Hand->DueGesture()); };
    const auto isLed = [&] {
        Hand.Tap(
            ToWindowPixels({-620, 0}));  // a tap beside the map; advice appears after some time without taps
        Step(0.1);
        EXPECT_FALSE(isHandShown());
        return RunsUntil(isHandShown) || RunsUntil(isHandShown);
    };
    ThePlayer().CompleteTutorialPart("Story_Mission30");
    GoToMap();
    EXPECT_TRUE(isLed()) << "the hand points to the last chest";
    EditProfile([](networking::PlayerDTO& player) { player.CampaignProgress->IsCompleted = true; });
    ASSERT_TRUE(LogsInAgain());
    GoToMap();
    EXPECT_FALSE(isLed());
}

TEST_F(MissionsEndToEnd, AnalyticsHearWhichMissionAndWhichStageOfTheDailyBossWereWon) {
    std::vector<std::string> told;
    const AnalyticsListener service([&](const std::string& event, const auto& what) {
        if (event.starts_with("PvE_")) told.push_back(event);
        if (event == "daily_boss")
            told.push_back(Format("{0} {1}", what.At("boss_difficulty_level").template To<int>(),
                                  what.At("boss_battle_number").template To<int>()));
    });
    const auto& stage = configuration::GameConfigProvider().CampaignsConfig().at(0).StagesConfig.front();
    EditProfile([&](networking::PlayerDTO& player) {
        player.CampaignProgress->CurrentStage = 0;
        player.CampaignProgress->MissionId = stage.Missions.end()[-2];
    });
    BecomeInvincible();
    ASSERT_TRUE(LogsInAgain());
    for (const BattleType kind :
         {BattleType::CampaignMission, BattleType::CampaignMission, BattleType::DailyBossMission}) {
        const auto& bosses = ThePlayer().DailyBossProgress.ScheduledDailyBosses();
        const bool isBoss = kind == BattleType::DailyBossMission;
        BattleStart::Instance()->Begin(
            isBoss ? model::MissionKey{kind, bosses.front()->Id, 0}
                   : model::MissionKey{kind, ThePlayer().Campaign.CurrentMissionId()});
        FightToTheEnd(false);
        if (HasFatalFailure()) return;
    }
    EXPECT_THAT(told, testing::ElementsAre("PvE_C1M5_Passed", "PvE_C1M6_Passed", "0 1"));
}

TEST_F(MissionsEndToEnd, AReplayedStageOfADailyBossIsStillChosenAfterARestart) {
    const std::string boss = ThePlayer().DailyBossProgress.ScheduledDailyBosses().front()->Id;
    EditProfile([&](networking::PlayerDTO& player) {
        player.DailyBossProgress->ScheduledBosses.front()->ActiveStageIndex = 1;
        player.DailyBossProgress->BossStageResults = {
            New(networking::DailyBossStageResultDTO{.BossId = boss, .Rating = 2})};
    });
    ASSERT_TRUE(LogsInAgain());
    BattleStart::Instance()->Begin({BattleType::DailyBossMission, boss, 0});
    ASSERT_TRUE(Shows<battle::BattleSetupScreen>());
    Game.LoadScene("Start");
    Step();
    ASSERT_TRUE(Shows<battle::BattleSetupScreen>());
    EXPECT_EQ(ThePlayer().DailyBossProgress.SelectedMission().Stage, 0);
}

/// Starts a battle that the server refuses, and waits until the map is open again.
struct RefusedBattleEndToEnd : MissionsEndToEnd {
    void AttackInVain(MissionType type, Fault fault) {
        GoToMap();
        OpenBriefing(type);
        if (HasFatalFailure()) return;
        Server.AddFault(std::move(fault));
        Attack();
        ASSERT_TRUE(RunsUntil([&] {
            return !ui::LoadingScreen::Instance()->IsVisible() && !ButtonsOf(MissionType::Campaign).empty();
        })) << "no way back";
    }
};

TEST_F(RefusedBattleEndToEnd, AMissionThatIsGoneDisappearsFromTheMapWithAHint) {
    AttackInVain(MissionType::Farm,
                 {.Match = "POST /api/battles/farm/initiate", .Kind = FaultKind::Code, .Value = 148});
    EXPECT_EQ(ButtonsOf(MissionType::Farm).size(), 4u);
    const auto hints = Game.FindAll<ui::UIHint>();
    ASSERT_EQ(hints.size(), 1u);
    EXPECT_EQ(hints.front()->Message->Text, ui::Loc::GetTranslation("Hints", "MissionIsGone"));
}

TEST_F(RefusedBattleEndToEnd, AnOpponentWithAShieldMakesTheMapRequestNewOnes) {
    Http->RequestLog.clear();
    AttackInVain(MissionType::Pvp,
                 {.Match = "POST /api/battles/battle/initiate", .Kind = FaultKind::Code, .Value = 41});
    EXPECT_EQ(RequestCount("GET /api/players/opponents"), 2);
}

TEST_F(RefusedBattleEndToEnd, AfterAnExpiredSessionTheNextTryBeginsTheBattle) {
    AttackInVain(MissionType::Boss,
                 {.Match = "POST /api/battles/boss/initiate", .Kind = FaultKind::Status, .Value = 401});
    OpenBriefing(MissionType::Boss);
    Attack();
    EXPECT_TRUE(RunsUntil([&] { return Game.SceneName() != "MilitaryBase"; }));
}

}  // namespace
}  // namespace kestrova::missions
