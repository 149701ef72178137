#include "base/recruitment/popup_rare_recruit_warning.h"
#include "base/recruitment/recruitment_field_screen.h"
#include "base/recruitment/soldier_recruitment_controller.h"
#include "configuration/document/client_config.h"
#include "foundation/constants.h"
#include "foundation/game/chest_qualities.h"
#include "local_server/call.h"
#include "model/missions/battles_history.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/emulated.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "shop/chests/popup_chest_reward.h"
#include "shop/screens/popup_buy_resource.h"
#include "shop/screens/popup_shop.h"
#include "shop/screens/product_card.h"
#include "soldier_ui/levels/popup_level_up.h"
#include "soldier_ui/skills/popup_arsenal.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/skills/popup_temporary_storage.h"
#include "soldier_ui/skills/skills_grid_view.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "soldier_ui/training/popup_training.h"
#include "tests/networking/wire_player.h"
#include "tests/startup/startup_fixture.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/popup_confirm_action_for_reward.h"
#include "ui/screens/menu_screens_controller.h"
#include "ui/show/chests.h"
#include "ui/show/payment.h"
#include "ui/show/places.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

namespace kestrova::startup {
namespace {

using model::ThePlayer;
using shop::PopupBuyResource;
constexpr int idler = 9;  // a soldier of the preset who is not busy

/// Checks the balances that the game shows while answers are on their way.
class BalancesEndToEnd : public StartupTest {
protected:
    BalancesEndToEnd() : StartupTest(local_server::StartPreset::Late) {
        ThisPlatform.Adverts = platform::MakeEmulatedAdverts();
        Open();
        EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
    }
    networking::PlayerDTO Stored() {
        networking::PlayerDTO stored;
        EditProfile([&](const networking::PlayerDTO& player) { stored = player; });
        return stored;
    }
    /// Lets the first card of the arsenal evolve for an hour.
    void EvolveFirstCard() {
        EditProfile([](networking::PlayerDTO& player) {
            SkillData& card = *player.Arsenal->OccupiedSlots.at(0).Entity;
            card.Grade = SkillGrade::Common;
            card.Value = GameConfigProvider().GetMaxPointsForGrade(card.Grade);
            card.IsInEvolution = true;
            const auto evolution = New<networking::SkillEvolutionDTO>();
            evolution->Timer = New<QuickTimer>();
            evolution->Timer->Start(TimeSpan::Hours(1));
            player.Army->Evolution = evolution;
        });
        EXPECT_TRUE(LogsInAgain());
    }
    /// Lets the answer to the request that `ask` sends arrive after a login.
    template <class Ask>
    void LogInBeforeTheAnswerTo(Ask ask) {
        Http->Delay = 1000;
        ask();
        for (int i = 0; i < 3; ++i) Step(0.01);
        Http->Delay = 0;
        GameContext::Get<model::IGame>().RefreshState();
        EXPECT_TRUE(
            RunsUntil([] {  // the late answer keeps Runs from waiting for the thread that parses answers
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                return IsInputFree();
            }));
    }
    bool IsAnswered() {
        return RunsUntil([&] { return !Services->RestClient.IsWaiting(); });
    }
};

TEST_F(BalancesEndToEnd, RepeatedTapsOnAVideoButtonDoNotHitTheGoldButton) {
    const auto rising =
        std::dynamic_pointer_cast<const model::SoldierGradeEvolution>(ThePlayer().Army.Evolution());
    ASSERT_TRUE(rising);
    ui::ShowSoldier(rising->EvolvingSoldierId);
    const auto& file = ui::MenuScreensController::GetScreen<soldier_ui::SoldierParametersScreen>();
    const ui::UICompletableProgressControl& offers = *file.StatsPresenter->EvolutionProgress;
    SceneObject& video = offers.VideoAdButton->Object();
    const auto pick = [&] { return Ui::Get().Pick(glm::vec2(video.World().Position)); };
    ASSERT_TRUE(RunsUntil([&] { return video.IsActive() && IsInputFree(); }));
    Step(1);
    ASSERT_EQ(pick()->Parent(), Handle<SceneObject>(video));
    offers.VideoAdButtonClick.Raise();
    ASSERT_TRUE(RunsUntil([&] { return !video.IsActive() && IsInputFree(); }))
        << "the next one is still to come";
    Step(0.1);
    EXPECT_NE(pick(), Handle<SceneObject>(offers.BuyoutButton->Object()));
}

/// A tap on an empty slot buys a card without a question.
TEST_F(BalancesEndToEnd, ALoginWithNewRulesShowsTheNewPriceOfACard) {
    const int price = GameConfigProvider().NewSkillPrice();
    const auto earlier = New(*configuration::ClientConfig::Current());
    earlier->Version = "earlier";
    earlier->GameConfig = New(*earlier->GameConfig);
    earlier->GameConfig->SkillPointsToBuySkill = price + 5;
    Services->GameConfiguration.TakeConfiguration(earlier);
    ui::ShowSoldier(idler);
    ASSERT_TRUE(RunsUntil([] { return IsInputFree(); }));
    const auto grids = Engine::Get().FindAll<soldier_ui::SkillsGridView>();
    ASSERT_EQ(grids.size(), 1u);
    ASSERT_EQ(grids[0]->NewSkill->Shown().Formatted, std::to_string(price + 5));
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(grids[0]->NewSkill->Shown().Formatted, std::to_string(price));
}

TEST_F(BalancesEndToEnd, AVideoThatOnlyShortensAPromotionDoesNotPromiseToEndIt) {
    struct Case {
        int Minutes;  // until the promotion ends; a video shortens it by an hour
        std::string OverVideo, OnVideo;
    };
    for (const Case& each : {Case{300, "Watch a video", "-1 hour"}, Case{50, "Promote now", ""}}) {
        SCOPED_TRACE(each.Minutes);
        int soldier = 0;
        EditProfile([&](networking::PlayerDTO& player) {
            soldier = player.Army->Evolution.As<networking::SoldierEvolutionDTO>()->SoldierId;
            player.Army->Evolution->Timer = New<QuickTimer>();
            player.Army->Evolution->Timer->Start(TimeSpan::Minutes(each.Minutes));
        });
        ASSERT_TRUE(LogsInAgain());
        ui::ShowSoldier(soldier);
        const ui::UICompletableProgressControl& offers =
            *ui::MenuScreensController::GetScreen<soldier_ui::SoldierParametersScreen>()
                 .StatsPresenter->EvolutionProgress;
        ASSERT_TRUE(RunsUntil([&] { return offers.VideoAdButton->Object().IsActive() && IsInputFree(); }));
        Step();
        const auto captionOver = [&](const Component& button) {
            std::string caption;
            for (const auto& label : {offers.VideoAdDescription, offers.BuyoutDescription}) {
                const float away = label->Object().World().Position.x - button.Object().World().Position.x;
                if (label->Object().IsActive() && std::abs(away) < label->Width / 2) caption += label->Text;
            }
            return caption;
        };
        EXPECT_EQ(captionOver(*offers.VideoAdButton), each.OverVideo);
        EXPECT_EQ(captionOver(*offers.BuyoutButton), "Promote now");
        EXPECT_EQ(offers.VideoAdButton->Text->Text, each.OnVideo);
    }
}

/// A new popup is filled before its parts are created.
TEST_F(BalancesEndToEnd, AnEvolvingCardOffersAVideoBesideTheGoldButton) {
    EvolveFirstCard();
    for (const bool isVideoLoaded : {true, false}) {
        SCOPED_TRACE(isVideoLoaded);
        ASSERT_TRUE(RestartsInBase());
        if (!isVideoLoaded) ThisPlatform.Adverts->Show({}, {}, {});  // watches the loaded video elsewhere
        ui::ShowArsenal();
        soldier_ui::ShowSkillInfo(*ui::PopupManager::GetPopup<soldier_ui::PopupArsenal>()->Grids,
                                  Stored().Arsenal->OccupiedSlots.at(0).Index);
        const ui::UICompletableProgressControl& offers =
            *ui::PopupManager::GetPopup<soldier_ui::PopupSkillInfo>()->EvolutionInProgress;
        const SceneObject& video = offers.VideoAdButton->Object();
        EXPECT_EQ(video.IsActive(), isVideoLoaded);
        ASSERT_TRUE(RunsUntil([&] { return video.IsActive() && IsInputFree(); }));
        Step(1);
        EXPECT_EQ(Ui::Get().Pick(glm::vec2(video.World().Position)),
                  Handle<SceneObject>(offers.VideoAdButton->WatchButton->Object()));
        EXPECT_GT(offers.BuyoutButton->Object().Get<Widget>()->Width, 200);
    }
}

TEST_F(BalancesEndToEnd, AVideoThatLoadsLateIsOfferedOnASoldiersScreenOpenedBefore) {
    const auto rising =
        std::dynamic_pointer_cast<const model::SoldierGradeEvolution>(ThePlayer().Army.Evolution());
    ASSERT_TRUE(rising);
    const auto& file = ui::MenuScreensController::GetScreen<soldier_ui::SoldierParametersScreen>();
    const auto isOffered = [&] {
        return file.StatsPresenter->EvolutionProgress->VideoAdButton->Object().IsActive();
    };
    ui::ShowSoldier(rising->EvolvingSoldierId);
    ASSERT_TRUE(RunsUntil(isOffered));
    ui::MenuScreensController::HideCurrentScreen();
    ThisPlatform.Adverts->Show({}, {}, {});  // watches the loaded video elsewhere
    ui::ShowSoldier(rising->EvolvingSoldierId);
    ASSERT_FALSE(isOffered());
    EXPECT_TRUE(RunsUntil(isOffered));
}

TEST_F(BalancesEndToEnd, ALoginThatOvertakesAnAnswerCountsNothingTwice) {
    Server.AdvanceClock(TimeSpan::Hours(3));
    ASSERT_TRUE(LogsInAgain());
    LogInBeforeTheAnswerTo([] { ThePlayer().StrongBox.Collect(); });
    EXPECT_EQ(ThePlayer().Resources.Money().Virtual, Stored().Money->Virtual);
    LogInBeforeTheAnswerTo([] { ThePlayer().Army.GetSoldier(idler)->TrySendBuySkillRequest(0); });
    EXPECT_EQ(ThePlayer().Resources.SkillPoints(), Stored().SkillPoints);
}

/// A reward that the player gets at once, and the request that collects it.
struct Gain {
    const char* Name;
    std::function<void()> Take;
    const char* Request;
    friend void PrintTo(const Gain& gain, std::ostream* out) { *out << gain.Name; }
};
class GainsEndToEnd : public BalancesEndToEnd, public testing::WithParamInterface<Gain> {
protected:
    GainsEndToEnd() {
        local_server::EditProfile(Server, [](auto& profile) {
            profile.Reports.at(0).DefenseReward = {5, 0};
            profile.Player->IngameTimeProgress->OverallTime = TimeSpan::Hours(10);
            profile.Player->CampaignProgress->IsStageCompleted = true;
        });
        Server.AdvanceClock(TimeSpan::Hours(3));
        EXPECT_TRUE(LogsInAgain());
        ThePlayer().Inbox.LoadMessages();
        GameContext::Get<model::BattlesHistory>().LoadHistory();
        EXPECT_TRUE(IsAnswered());
    }
    static std::string Owned() {
        const model::PlayerResources& all = ThePlayer().Resources;
        return Format("gold {0} cash {1} stars {2} experience {3} chests {4} letters {5} stage {6}",
                      all.Money().Real, all.Money().Virtual, all.SkillPoints(), all.SoldierExperience(),
                      ThePlayer().Inventory.GetItemsCount(), ThePlayer().Inbox.NewMessagesCount(),
                      ThePlayer().Campaign.CurrentStage());
    }
};

/// The server has given the reward, the login brings it, and then the request is repeated.
TEST_P(GainsEndToEnd, CountOnceIfTheAnswerIsLostAndTheRepeatedRequestMeetsAnExpiredSession) {
    const std::string before = Owned();
    Server.AddFault({.Match = GetParam().Request, .Kind = local_server::FaultKind::Drop});
    Server.AddFault({.Match = GetParam().Request, .Kind = local_server::FaultKind::Status, .Value = 401});
    const int logins = RequestCount(Login);
    GetParam().Take();
    ASSERT_TRUE(ConfirmsMessagesUntil(
        [&] { return RequestCount(Login) > logins && !Services->RestClient.IsWaiting(); }));
    Step(1);
    ASSERT_TRUE(ConfirmsMessagesUntil([&] { return !Services->RestClient.IsWaiting(); }));
    const std::string shown = Owned();
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(shown, Owned());
    EXPECT_NE(shown, before);
    EXPECT_EQ(ThePlayer().Army.Soldiers().size(), Stored().Army->Soldiers.size());
}

/// Collects the first reward of this kind; the first of all if there is none this week.
void CollectForPlaying(bool (*isMeant)(const PlayerReward&)) {
    model::IngameTimeTracking& tracking = ThePlayer().IngameTimeTracking;
    const std::vector<IngameTimeReward> gifts = tracking.PossibleRewards();
    const auto found = std::ranges::find_if(gifts, isMeant, &IngameTimeReward::Reward);
    tracking.CollectIngameTimeReward(found == gifts.end() ? gifts.front().Id : found->Id);
}

INSTANTIATE_TEST_SUITE_P(
    All, GainsEndToEnd,
    testing::Values(
        Gain{"Cash", [] { ThePlayer().StrongBox.Collect(); }, "PUT /api/players/strongbox"},
        Gain{"Chest", [] { ThePlayer().Workbench.OpenChest(ChestQuality::Elite); }, "POST /api/chests/open"},
        Gain{"ChestOfAStage", [] { ThePlayer().Campaign.CollectStageReward(); },
             "PUT /api/battles/campaign/stagereward"},
        Gain{"Recruit", [] { ThePlayer().RecruitmentField.RecruitForMoney(1); }, "POST /api/army/recruit"},
        Gain{"ForPlaying",
             [] { CollectForPlaying([](const PlayerReward& reward) { return IsResourceReward(reward); }); },
             "GET /api/ingameTime/rewards"},
        Gain{"ChestForPlaying",
             [] { CollectForPlaying([](const PlayerReward& reward) { return !reward.Chests.empty(); }); },
             "GET /api/ingameTime/rewards"},
        Gain{"Letter",
             [] {
                 for (const model::AnyInboxItemData& each : ThePlayer().Inbox.Messages())
                     if (std::holds_alternative<model::SupplyPackPartInboxItemData>(each)) {
                         ThePlayer().Inbox.ApplyAction(std::string(GetNotificationId(each)));
                         return;
                     }
             },
             "PUT /api/notifications"},
        Gain{"ForDefence",
             [] {
                 auto& history = GameContext::Get<model::BattlesHistory>();
                 history.CollectDefenseReward(std::string(history.BattleReports().front().BattleId));
             },
             "PUT /api/battles/defensereward"}),
    [](const auto& info) { return std::string(info.param.Name); });

/// The game has not noticed yet that the card's evolution is over.
TEST_F(BalancesEndToEnd, SellingASoldierAlsoBringsTheEndOfACardsEvolution) {
    EvolveFirstCard();
    Server.AdvanceClock(TimeSpan::Hours(2));
    ThePlayer().Army.SellSoldier(idler);
    ASSERT_TRUE(ConfirmsMessagesUntil([&] { return !ThePlayer().Army.GetSoldier(idler); }));
    const networking::SkillSlotDTO told = Stored().Arsenal->OccupiedSlots.at(0);
    const auto& shown = ThePlayer().Army.Arsenal.SkillsCollection.GetSlot(told.Index);
    EXPECT_FALSE(shown.Skill()->IsInEvolution());
    EXPECT_EQ(shown.Skill()->Grade(), told.Entity->Grade);
}

TEST_F(BalancesEndToEnd, StarsFromAChestCanPayForTheNextChest) {
    constexpr int price = 20;
    int won = 0;
    const Connection opened =
        ThePlayer().Workbench.ChestOpened.Connect([&](const model::ApplicableRewards& rewards) {
            for (const auto& each : rewards) won += each->Value.SkillPoints;
        });
    for (int i = 0; i < 12 && won == 0; ++i) {  // some chests hold no stars
        ui::PopupManager::HideActivePopups();
        EditProfile([&](networking::PlayerDTO& player) {
            player.SkillPoints = price - 5;
            for (const auto& each : player.ChestProgress->ChestProviders)
                if (const auto free = each.As<networking::LimitedFreeChestProviderDTO>())
                    free->LastFreeCollectedAt = UtcNow();
            for (const auto& each : player.Inventory->SlotItems)
                if (const auto chests = each.As<networking::ChestSlotItemDTO>()) chests->ItemsCount = 20;
        });
        ASSERT_TRUE(LogsInAgain());
        ui::ShowWorkbench(ChestQuality::Basic);
        ASSERT_TRUE(RunsUntil([] { return ui::PopupManager::IsPopupActive<shop::PopupChestReward>(); }));
    }
    ASSERT_GE(won, 5);
    Step(1);
    const ui::PriceView& next = *ui::PopupManager::GetPopup<shop::PopupChestReward>()->BuyButton;
    EXPECT_EQ(next.Amount->Text, std::to_string(price));
    next.Object().Get<Button>()->Click.Raise();
    EXPECT_EQ(ThePlayer().Resources.SkillPoints(), price - 5 + won);
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<PopupBuyResource>()) << "the player has enough stars";
}

TEST_F(BalancesEndToEnd, AVideoWatchedForOnePurchaseDoesNotPayForAnother) {
    const Price card{PriceType::Stars, 20};
    EditProfile([](networking::PlayerDTO& player) { player.SkillPoints = 5; });
    ASSERT_TRUE(LogsInAgain());
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::BattleRewardBonus); }));
    const int logins = RequestCount(Login);
    const auto buy = [&](int slot) {
        ui::RunIfAffordable(card,
                            [slot] { ThePlayer().Army.GetSoldier(idler)->TrySendBuySkillRequest(slot); });
    };
    buy(0);
    const auto& popup = *ui::PopupManager::GetPopup<PopupBuyResource>();
    popup.VideoButton->Click.Raise();
    popup.YesButton->Object().Get<Button>()->Click.Raise();
    ASSERT_TRUE(RunsUntil([] { return ThePlayer().Resources.SkillPoints() == 0; }));
    buy(1);
    ASSERT_TRUE(popup.IsActive());
    ASSERT_TRUE(RunsUntil([] { return ThePlayer().Resources.SkillPoints() > 0; })) << "the video is over";
    ASSERT_TRUE(IsAnswered());
    EXPECT_TRUE(popup.IsActive()) << "the player still lacks stars";
    EXPECT_EQ(RequestCount(Login), logins) << "nothing was refused";
}

/// The question appears beside the tapped button and answers that tap, so it must accept the next one.
TEST_F(BalancesEndToEnd, MissingExperienceCanBeBoughtWithTheFirstTapOnTheQuestion) {
    EditProfile([](networking::PlayerDTO& player) {
        player.SoldierXP = 0;
        player.Money->Real = 10'000;
    });
    ASSERT_TRUE(LogsInAgain());
    ui::ShowLevelUpPopup(idler);
    Step(1);
    const auto tap = [this](const Component& button) {
        Hand.Tap(ToWindowPixels(button.Object().World().Position));
    };
    tap(*ui::PopupManager::GetPopup<soldier_ui::PopupLevelUp>()->LevelUpButton);
    const auto& question = *ui::PopupManager::GetPopup<PopupBuyResource>();
    ASSERT_TRUE(Shows(question));
    Step(1);
    tap(*question.YesButton);
    EXPECT_FALSE(question.IsActive());
}

/// These buttons keep their place and their price after a payment.
TEST_F(BalancesEndToEnd, ASecondTapOfHastyHandsDoesNotPayAgain) {
    EditProfile([](networking::PlayerDTO& player) {
        *player.Money = {10'000, 10'000'000};
        player.RecruitingField->FreeGenerationsLeft = 100;
    });
    ASSERT_TRUE(LogsInAgain());
    for (const SoldierGrade each : EnumValues<SoldierGrade>())
        ThisPlatform.Preferences->SetBool(
            model::AuthorizedPlayerPrefs::Key(
                Format(Constants::PlayerPrefsKeys::DISMISS_RARE_RECRUIT_WARNING_FORMAT, int(each))),
            true);
    const auto& recruits = ui::MenuScreensController::GetScreen<base::RecruitmentFieldScreen>();
    const auto packet = [] {
        const auto cards = ui::PopupManager::GetPopup<shop::PopupShop>()->Cards->Cards();
        return (*std::ranges::find(cards, PriceType::Gold,
                                   [](const auto& card) { return card->Product()->Price().Type; }))
            ->BuyButton->Object()
            .Get<Button>();
    };
    const struct {
        const char* Request;
        std::function<void()> Open;
        std::function<Handle<Button>()> FindButton;
    } purchases[] = {
        {"/generate/DailyFreeLimited", ui::GoToRecruits, [&] { return recruits.FreeButton; }},
        {"/generate/Paid", ui::GoToRecruits, [&] { return recruits.PaidButton; }},
        {"/shop/buy/resource/", [] { ui::ShowShop(ui::ShopProductType::Resource); }, packet},
    };
    const auto pass = [this](double seconds) {
        const double end = GameClock().RealNow + seconds;
        RunsUntil([&] { return GameClock().RealNow >= end; });
    };
    for (const auto& each : purchases) {
        each.Open();
        for (const double answer : {0., 0.3, 1.})
            for (const double pause : {0.15, 0.3, 0.6, 1.}) {
                pass(4);  // after a purchase, a new price can't be paid at once
                Http->RequestLog.clear();
                Http->Delay = answer;
                const glm::vec2 place = ToWindowPixels(each.FindButton()->Object().World().Position);
                Hand.Tap(place);
                pass(pause - 0.06);
                Hand.Tap(place);
                pass(2);
                Http->Delay = 0;
                EXPECT_EQ(std::ranges::count_if(
                              Http->RequestLog,
                              [&](const std::string& sent) { return sent.find(each.Request) != sent.npos; }),
                          1)
                    << each.Request << " answered after " << answer << " s, tapped after " << pause << " s";
            }
    }
}

TEST_F(BalancesEndToEnd, EachButtonTakesThePriceThatItShows) {
    using namespace soldier_ui;
    using ui::PopupManager;
    const GameConfigProvider rules;
    int ripe = 0;  // a soldier who can be promoted
    std::vector<int> cards;
    EditProfile([&](networking::PlayerDTO& player) {
        *player.Money = {10'000, 10'000'000};
        player.SkillPoints = player.SoldierXP = 1'000'000;
        *player.Army->Evolution = *networking::WirePlayer()->Army->Evolution;
        networking::SoldierDTO& soldier = *player.Army->Soldiers.at(1);
        ripe = soldier.Id;
        soldier.Grade = SoldierGrade::Uncommon;
        soldier.Level = rules.GetMaxLevelForGrade(soldier.Grade);
        player.RecruitingField->Rookies.at(0)->InitialProfile.InitialStats.Grade = SoldierGrade::Rare;
        for (const bool isRipe : {false, true}) {
            networking::SkillSlotDTO& slot = player.Arsenal->OccupiedSlots.at(isRipe);
            cards.push_back(slot.Index);
            slot.Entity->Grade = SkillGrade::Common;
            slot.Entity->Value = isRipe ? rules.GetMaxPointsForGrade(slot.Entity->Grade) : 1;
        }
    });
    const auto showCard = [&](int slot) {
        ui::ShowArsenal();
        ShowSkillInfo(*PopupManager::GetPopup<PopupArsenal>()->Grids, slot);
        return PopupManager::GetPopup<PopupSkillInfo>();
    };
    const auto callRecruits = [&](Handle<Button> base::RecruitmentFieldScreen::* button) {
        ui::GoToRecruits();
        const auto& screen = ui::MenuScreensController::GetScreen<base::RecruitmentFieldScreen>();
        EXPECT_TRUE(RunsUntil([&] { return screen.IsActive(); }));
        Tap(*(screen.*button));
        const auto& warning = *PopupManager::GetPopup<base::PopupRareRecruitWarning>();
        EXPECT_EQ(warning.GoldButton->Object().Get<ui::PriceView>()->Amount->Text,
                  (screen.*button)->Object().Get<ui::PriceView>()->Amount->Text);
        return Handle(warning.GoldButton->Object());
    };
    const std::pair<const char*, std::function<Handle<SceneObject>()>> buttons[] = {
        {"a soldier's level",
         [&] {
             ui::ShowLevelUpPopup(idler);
             return Handle(PopupManager::GetPopup<PopupLevelUp>()->LevelUpButton->Object());
         }},
        {"his promotion",
         [&] {
             ui::ShowGradeUpPopup(ripe);
             return Handle(PopupManager::GetPopup<PopupGradeUp>()->InstantRankUpButton->Object());
         }},
        {"a card's level", [&] { return Handle(showCard(cards[0])->LevelUpButton->Object()); }},
        {"its evolution", [&] { return Handle(showCard(cards[1])->EvolutionButton->Object()); }},
        {"a training",
         [&] {
             ui::ShowTrainingPopup(idler);
             const auto& popup = *PopupManager::GetPopup<PopupTraining>();
             for (int point = 0; point < 4; ++point)
                 for (const auto& row : popup.Parameters) Tap(*row->IncreaseButton);
             return Handle(popup.StartButton->Object());
         }},
        {"other recruits", [&] { return callRecruits(&base::RecruitmentFieldScreen::PaidButton); }},
        {"better recruits", [&] { return callRecruits(&base::RecruitmentFieldScreen::AdvancedButton); }},
        {"an improvement",
         [&] {
             ui::BuyImprovement(RoomImprovementName::LivingSpace);
             return PopupManager::GetPopup<ui::PopupConfirm>()->PriceButton;
         }},
    };
    const auto owned = [&] {
        const networking::PlayerDTO player = Stored();
        return player.Money->Real + player.Money->Virtual + player.SkillPoints + player.SoldierXP;
    };
    for (const auto& [name, show] : buttons) {
        SCOPED_TRACE(name);
        ASSERT_TRUE(LogsInAgain());
        const Handle<SceneObject> button = show();
        const int before = owned();
        const std::string price = button->GetBelow<ui::PriceView>()->Amount->Text;
        Tap(*button->GetBelow<Button>());
        Step();
        ASSERT_TRUE(IsAnswered());
        EXPECT_EQ(InGroupsOfThree(before - owned()), price);
    }
}

TEST_F(BalancesEndToEnd, ABiggerArsenalTakesTheLostCardForWhichItWasBought) {
    EditProfile([](networking::PlayerDTO& player) {
        *player.Money = {10'000, 10'000'000};
        player.Arsenal->FreeSlotsCount = 0;
    });
    ASSERT_TRUE(LogsInAgain());
    const auto& lost = ThePlayer().Army.SkillTemporaryStorage.Skills();
    ASSERT_EQ(lost.size(), 1u);
    ui::ShowTemporaryStorage();
    const auto popup = ui::PopupManager::GetPopup<soldier_ui::PopupTemporaryStorage>();
    Tap(*popup->Rows->GetAllBelow<soldier_ui::TemporaryStorageItemView>().front()->TakeButton);
    Tap(*ui::PopupManager::GetPopup<ui::PopupConfirm>()->PriceButton->Get<Button>());
    EXPECT_TRUE(RunsUntil([&] { return lost.empty(); }));
    ASSERT_TRUE(IsAnswered());
    EXPECT_TRUE(Stored().Arsenal->TemporarySkills.empty());
}

TEST_F(BalancesEndToEnd, ADismissedSoldierBringsTheCashThatTheQuestionShows) {
    ui::ShowSoldier(idler);
    const auto& file = ui::MenuScreensController::GetScreen<soldier_ui::SoldierParametersScreen>();
    file.StatsTabs->SetActiveTab(int(soldier_ui::StatsTab::Settings));
    Tap(*file.SettingsPresenter->SellSoldierButton);
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirmActionForReward>();
    const int before = Stored().Money->Virtual;
    Tap(*question->YesButton);
    ASSERT_TRUE(IsAnswered());
    std::vector<std::string> texts;
    for (const Handle<Label>& each : question->Reward->Object().GetAllBelow<Label>(Inactive::Included))
        texts.push_back(each->Text);
    const int gain = Stored().Money->Virtual - before;
    EXPECT_THAT(texts, testing::Contains("+" + InGroupsOfThree(gain)));
}

TEST_F(BalancesEndToEnd, BuyingAMissingAmountCostsTheShownPrice) {
    for (const PriceType type : {PriceType::Cash, PriceType::Stars, PriceType::SoldierExperience}) {
        SCOPED_TRACE(EnumName(type));
        const int gold = ThePlayer().Resources.Money().Real;
        ui::RunIfAffordable({type, ThePlayer().Resources.BalanceOf(type) + 20'000}, [] {});
        const auto& question = *ui::PopupManager::GetPopup<PopupBuyResource>();
        ASSERT_TRUE(question.IsActive());
        const std::string read = question.YesButton->Amount->Text, promised = question.ResourceAmount->Text;
        const int before = ThePlayer().Resources.BalanceOf(type);
        question.YesButton->Object().Get<Button>()->Click.Raise();
        ASSERT_TRUE(IsAnswered());
        EXPECT_EQ(Price(PriceType::Gold, gold - ThePlayer().Resources.Money().Real).Formatted, read);
        EXPECT_EQ(InGroupsOfThree(ThePlayer().Resources.BalanceOf(type) - before), promised);
    }
}

TEST_F(BalancesEndToEnd, WhileCardsAreLostTheQuestionForStarsSaysThatCardsCanBeSold) {
    const auto message = [] {
        ui::RunIfAffordable({PriceType::Stars, ThePlayer().Resources.SkillPoints() + 1}, [] {});
        return ui::PopupManager::GetPopup<PopupBuyResource>()->Message->Text;
    };
    ASSERT_FALSE(ThePlayer().Army.SkillTemporaryStorage.Skills().empty());
    EXPECT_EQ(message(), ui::Loc::GetTranslation("PopupConfirm", "SellCardsOrRefillMessage"));
    EditProfile([](networking::PlayerDTO& player) { player.Arsenal->TemporarySkills.clear(); });
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(message(), ui::Loc::GetTranslation("PopupConfirm", "RefillSkillPointsMessage"));
}

TEST_F(BalancesEndToEnd, AVideoBringsWhatItsButtonSaysAndNotTheWholeMissingAmount) {
    for (const PriceType type : {PriceType::Cash, PriceType::Stars, PriceType::SoldierExperience}) {
        SCOPED_TRACE(EnumName(type));
        ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::BattleRewardBonus); }));
        constexpr int missing = 1'000'000;
        const int before = ThePlayer().Resources.BalanceOf(type);
        ui::RunIfAffordable({type, before + missing}, [] {});
        auto& question = *ui::PopupManager::GetPopup<PopupBuyResource>();
        const std::string promised = question.VideoButton->Text->Text;
        question.VideoButton->Click.Raise();
        ASSERT_TRUE(RunsUntil([&] { return ThePlayer().Resources.BalanceOf(type) > before; }));
        const int gained = ThePlayer().Resources.BalanceOf(type) - before;
        EXPECT_EQ("+" + InGroupsOfThree(gained), promised);
        EXPECT_LT(gained, missing);
        question.Hide();
    }
}

/// The session has expired and the game has not logged in again.
TEST_F(BalancesEndToEnd, AnOrderAfterANightWithTheGameOpenIsStillCarriedOut) {
    const auto level = [] { return ThePlayer().Army.GetSoldier(idler)->Data().Level; };
    const int before = level();
    Server.AdvanceClock(TimeSpan::Days(2));
    ThePlayer().Army.LevelUpSoldier(idler);
    EXPECT_TRUE(ConfirmsMessagesUntil([&] { return level() == before + 1; }));
}

TEST_F(BalancesEndToEnd, ARepeatedRequestForACollectedRewardIsNotRefused) {
    EditProfile([](networking::PlayerDTO& player) {
        player.IngameTimeProgress->OverallTime = TimeSpan::Minutes(20);
    });
    ASSERT_TRUE(LogsInAgain());
    const int logins = RequestCount(Login);
    Server.AddFault({.Match = "GET /api/ingameTime/rewards", .Kind = local_server::FaultKind::Drop});
    CollectForPlaying([](const PlayerReward&) { return true; });
    ASSERT_TRUE(RunsUntil([] { return Popups().Notification->IsActive(); }));
    Tap(*Popups().Notification->AcceptButton);
    Step();
    ASSERT_TRUE(IsAnswered());
    Step();
    EXPECT_EQ(RequestCount(Login), logins);
}

/// Rewards given by the server at the end of the day would only appear with a login.
TEST_F(BalancesEndToEnd, PlayTimeRewardsStayCollectableWhileThePlayerGoesOn) {
    const std::vector<IngameTimeReward> gifts = ThePlayer().IngameTimeTracking.PossibleRewards();
    EditProfile([&](networking::PlayerDTO& player) {
        player.IngameTimeProgress->OverallTime = gifts.back().TimeSpent;
        player.IngameTimeProgress->RenewalTimer = local_server::StartedTimer(TimeSpan::Minutes(10), UtcNow());
    });
    ASSERT_TRUE(LogsInAgain());
    int stars = ThePlayer().Resources.SkillPoints(), chests = ThePlayer().Inventory.GetItemsCount();
    for (const IngameTimeReward& each : gifts) {
        stars += each.Reward.SkillPoints;
        chests += int(each.Reward.Chests.size());
    }
    Server.AdvanceClock(TimeSpan::Minutes(11));
    ThePlayer().RevenueMultiplier.Updated.Raise();  // requests the same as the end of the day does
    Step();
    ASSERT_TRUE(IsAnswered());
    EXPECT_TRUE(ThePlayer().IngameTimeTracking.CanCollect(gifts.back().Id));
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(ThePlayer().Resources.SkillPoints(), stars);
    EXPECT_EQ(ThePlayer().Inventory.GetItemsCount(), chests);
}

TEST_F(BalancesEndToEnd, ATrainingThatEndsWithoutAConnectionIsCompletedLater) {
    ManualClock clock(UtcNow());
    const model::Soldier& soldier = *ThePlayer().Army.GetSoldier(idler);
    ThePlayer().Army.GetSoldier(idler)->TrainSoldier({{BaseParameter::Attack, 1},
                                                      {BaseParameter::Accuracy, 0},
                                                      {BaseParameter::Defense, 0},
                                                      {BaseParameter::HealthPoints, 0}});
    ASSERT_TRUE(RunsUntil([&] { return soldier.State() == SoldierState::Training; }));
    Http->IsCutOff = true;
    ThePlayer().Offers.Synchronize();
    ASSERT_TRUE(Shows(*Popups().Notification));
    for (int second = 0; second < 25 * 60; ++second) Step(1.1);  // the player does not touch the device
    clock.Now = clock.Now + soldier.Data().Training->TimeRemaining();
    Step(1.1);
    Http->IsCutOff = false;
    ASSERT_TRUE(ConfirmsMessagesUntil());
    EXPECT_TRUE(RunsUntil([&] { return soldier.State() != SoldierState::Training; }));
}

TEST_F(BalancesEndToEnd, NoSecondSoldierCanBeRecruitedWhileTheFirstIsOnHisWay) {
    EditProfile([](networking::PlayerDTO& player) { player.Army->Soldiers.clear(); });
    ASSERT_TRUE(LogsInAgain());
    scene::MilitaryBaseCameraManager::Instance()->TravelTo(
        scene::MilitaryBaseCameraAnchorId::RecruitmentField);
    ASSERT_TRUE(
        RunsUntil([] { return ui::MenuScreensController::IsCurrent<base::RecruitmentFieldScreen>(); }));
    Http->Delay = 3;
    const auto recruits = base::SoldierRecruitmentController::Instance()->OccupiedSlots();
    recruits.back()->Selected.Raise(*recruits.back());  // the first one belongs to an offer
    Step(1);
    EXPECT_FALSE(IsInputFree());
    EXPECT_TRUE(RunsUntil([] { return IsInputFree(); }));
    EXPECT_FALSE(ThePlayer().Army.IsEmpty());
}

TEST_F(BalancesEndToEnd, AfterAFailedFirstRecruitmentThePlayerCanChooseAgain) {
    EditProfile([](networking::PlayerDTO& player) { player.Army->Soldiers.clear(); });
    ASSERT_TRUE(LogsInAgain());
    ui::GoToRecruits();
    const auto choice = [] { return ui::MenuScreensController::IsCurrent<base::RecruitmentFieldScreen>(); };
    ASSERT_TRUE(RunsUntil(choice));
    Server.AddFault(
        {.Match = "POST /api/army/recruit", .Kind = local_server::FaultKind::Status, .Value = 500});
    const auto recruits = base::SoldierRecruitmentController::Instance()->OccupiedSlots();
    recruits.back()->Selected.Raise(*recruits.back());  // the first one belongs to an offer
    const int logins = RequestCount(Login);
    ASSERT_TRUE(ConfirmsMessagesUntil([&] { return RequestCount(Login) > logins; }));
    EXPECT_TRUE(RunsUntil(choice)) << "the recruits must be offered again";
}

}  // namespace
}  // namespace kestrova::startup
