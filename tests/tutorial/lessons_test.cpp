#include "base/recruitment/soldier_recruitment_controller.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "battle/battle_location.h"
#include "battle/screens/preparation_modes.h"
#include "configuration/authored_document.h"
#include "configuration/authored_file.h"
#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "engine/animation/animator.h"
#include "engine/ui/world_mark.h"
#include "foundation/constants.h"
#include "foundation/json/json.h"
#include "model/player/authorized_player_prefs.h"
#include "platform/emulated.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/scene_object_tag.h"
#include "scene/touch/composite_input_manager.h"
#include "soldier_ui/skills/popup_skill_info.h"
#include "soldier_ui/skills/skill_slot_view.h"
#include "soldier_ui/troopers/troopers_list_row.h"
#include "startup/examples.h"
#include "tests/analytics/analytics_listener.h"
#include "tests/engine/screen_shapes.h"
#include "tests/startup/battle_fixture.h"
#include "tutorial/shown_objects.h"
#include "tutorial/skill_pairs.h"
#include "tutorial/spot.h"
#include "tutorial/tutorial_condition.h"
#include "tutorial/tutorial_location.h"
#include "tutorial/tutorial_screen.h"
#include "ui/controls/timer_view.h"
#include "ui/popups/open_popups.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/attention.h"
#include "ui/show/dialogs.h"
#include "ui/show/places.h"
#include "ui/show/shop.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

#include <set>

namespace kestrova::tutorial {
namespace {

using scene::SceneObjectTagName;

/// The names of all tutorial parts except these.
std::vector<std::string> AllBut(std::initializer_list<const char*> left) {
    auto learnt = configuration::GameConfigProvider::GetTutorialParts(
        configuration::GameConfigProvider().GetTutorialConfig());
    for (const char* each : left) std::erase(learnt, each);
    return learnt;
}

/// Checks the position of each tutorial message.
class ListeningTest : public startup::StartupTest {
protected:
    using StartupTest::StartupTest;

    /// On three screen sizes, the current message must not cover the object that it is about, a button, a text or a
    /// standing soldier's face.
    void CheckWords() {
        const TutorialMessageView& speaker = Speaker();
        if (!heard_.insert(speaker.Message->Text).second) return;
        EXPECT_FALSE(Game.Find<soldier_ui::SkillMergeFX>()) << "a message must not cover the new card";
        Step(0.2);  // the message comes to rest
        for (const glm::vec2 pixels : ScreenShapes) {
            Screen.SetScreen(pixels);
            Step(0);
            Step(0);
            for (const std::string& covered : CoveredBy(speaker.Object()))
                ADD_FAILURE() << pixels.x << " x " << pixels.y << ": \"" << speaker.Message->Text
                              << "\" lies on " << covered;
        }
    }
    static TutorialMessageView& Speaker() {
        const TutorialScreen& screen = *TutorialScreen::Instance();
        return screen.LeftMessage->Object().IsActive() ? *screen.LeftMessage : *screen.RightMessage;
    }
    static bool IsSaid(const std::string& key) {
        return TutorialScreen::Instance()->IsMessageVisible() &&
               Speaker().Message->Text == ui::Loc::GetTranslation("Tutorial", key);
    }
    bool HasHeard(const char* key) const { return heard_.contains(ui::Loc::GetTranslation("Tutorial", key)); }
    std::set<std::string> CoveredBy(const SceneObject& words) {
        const Spot box = Spot::Of(words);
        std::set<std::string> covered;
        if (const auto shown = TutorialScreen::Instance()->Hand->DueGesture())
            for (const glm::vec2 place : {shown->From, shown->To})
                if (box.Touches({place})) covered.insert("what the hand points at");
        for (const Handle<Button>& button : Game.FindAll<Button>())
            if (button->Object().Get<Sprite>() && IsSeen(button->Object()) &&
                box.Touches(Spot::Of(button->Object())))
                covered.insert(button->Object().Path());
        for (const Handle<Label>& label : Game.FindAll<Label>())
            if (IsSeen(label->Object()) && !label->Text.empty() &&
                box.Touches({label->Object().World().Position, label->PrintedSize() * 0.5f}))
                covered.insert(label->Object().Path() + ": " + label->Text);
        for (const Handle<Animator>& figure : Game.FindAll<Animator>())
            if (const auto head = HeadOf(figure->Object());
                head && head->World().Position.y > lying && box.Touches({Spot::Above(*head, face)}))
                covered.insert("the face of " + figure->Object().Path());
        return covered;
    }
    static bool IsSeen(SceneObject& widget) {
        for (Handle<SceneObject> each = widget; each; each = each->Parent())
            if (each->Get<TutorialScreen>() || (RectOf(*each) && RectOf(*each)->Alpha == 0)) return false;
        return true;
    }
    static Handle<SceneObject> HeadOf(const SceneObject& figure) {
        for (SceneObject* each : figure.Children()) {
            if (each->Name == "Trooper_Head") return *each;
            if (const auto below = HeadOf(*each)) return below;
        }
        return {};
    }

private:
    static constexpr float face = 0.08f;  // units above the neck
    static constexpr float lying = 0.3f;  // units above the ground; lower heads are lying
    std::set<std::string> heard_;
};

/// A new player who does what the tutorial's hand shows, and acts alone when it shows nothing.
class LessonsEndToEnd : public ListeningTest {
protected:
    LessonsEndToEnd() { ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files); }
    void Act() {
        const TutorialScreen& screen = *TutorialScreen::Instance();
        if (screen.IsMessageVisible()) CheckWords();
        const auto shown = screen.Hand->DueGesture();
        if (shown || screen.IsInputBlocked()) idleSteps_ = 0;
        if (screen.IsInputBlocked()) Hand.Tap(ToWindowPixels({0, 0}));
        else if (!shown) ActAlone();
        else if (shown->From != shown->To)
            Hand.Drag(ToWindowPixels(shown->From), ToWindowPixels(shown->To), 0.6);
        else if (++shownTaps_ % 2 == 0) Hand.TapSlowly(ToWindowPixels(shown->To));
        else Hand.Tap(ToWindowPixels(shown->To));
    }
    /// Acts without help. After a while time passes, because the soldiers may be in hospital; later the player taps a
    /// button. On the way to a battle the clock must stand still, or the preparation would be over.
    void ActAlone() {
        if (ui::IsPlayerBusy()) return;
        const int waitingSteps = ui::IsAnyPopupOpen() ? 10 : 80;
        ++idleSteps_;
        if (idleSteps_ % waitingSteps == waitingSteps / 2) Clock.Now = Clock.Now + TimeSpan::Minutes(30);
        if (idleSteps_ % waitingSteps == 0) TapNextButton();
    }
    /// Taps the first visible button of this list.
    void TapNextButton() {
        if (IsAt("MapMainOverview"))
            return Hand.Tap(ToWindowPixels(
                Spot::Of(*scene::SceneObjectTag::GetObject(SceneObjectTagName::CampaignButton)).Center));
        const char* const train = ++attempts_ % 5 == 0 ? "TrainingPrice" : "IncreaseButton";
        for (const char* name : {"Options0", "YesButton", train, "BattleButton", "AttackButton",
                                 "FightButton", "BaseButton", "ContinueButton", "BackButton", "HomeButton"})
            for (const Handle<Button>& button : Game.FindAll<Button>()) {
                const glm::vec2 place(button->Object().World().Position);
                if (button->Object().Name == name && button->IsInteractable &&
                    Screen.Pick(place) == Handle<SceneObject>(button->Object()))
                    return Hand.Tap(ToWindowPixels(place));
            }
    }
    static std::vector<std::string> LessonsLeft() {
        std::vector<std::string> left = model::ThePlayer().GetTutorialPartsLeft();
        std::erase_if(left, [](const std::string& part) { return part.starts_with("Story_"); });
        return left;
    }
    void StartAgain() {
        Game.LoadScene("Start");
        Step();
        EXPECT_TRUE(RunsUntil(startup::IsReadyForInput));
        idleSteps_ = 0;
    }

    /// Completes the next tutorial part and restarts the game.
    void LearnNext() {
        const auto left = LessonsLeft();
        const auto hasLearnt = [&] {
            Act();
            return LessonsLeft().size() < left.size();
        };
        ASSERT_TRUE(RunsUntil(hasLearnt) || RunsUntil(hasLearnt) || RunsUntil(hasLearnt)) << left.front();
        EXPECT_TRUE(RunsUntil(startup::IsReadyForInput));
        StartAgain();
    }

    /// The message of the first lesson's last step but `before`. The last one asks for a recruit, all others for a tap.
    static std::string MessageOfWelcome(int before) {
        const auto steps = configuration::GameConfigProvider().GetTutorialConfig().front().Steps;
        return steps.at(steps.size() - 1 - std::size_t(before)).Message.MessageKey;
    }
    /// Taps beside the recruits until the last message that waits for a tap can be read.
    bool ReadsTheWelcome() {
        return RunsUntil([this] {
            if (!startup::IsReadyForInput() || !TutorialScreen::Instance()->IsReadable()) return false;
            if (IsSaid(MessageOfWelcome(1))) return true;
            Hand.Tap(ToWindowPixels({-500, 0}));
            return false;
        });
    }

    /// True after the analytics event for the completed tutorial was sent.
    bool IsToldToHaveLearnt() const { return ThisPlatform.Preferences->HasKey(LearntKey()); }
    static std::string LearntKey() { return "TutorialCompeted_" + model::ThePlayer().Name.Value(); }

    ManualClock Clock{UtcNow()};
    int attempts_ = 0;
    int idleSteps_ = 0;  // steps in which the hand has shown nothing
    int shownTaps_ = 0;  // taps where the hand has pointed
};

TEST_F(LessonsEndToEnd, ABeginnerCompletesTheTutorialByTapsEvenWithARestartAfterEachPart) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    // This part starts only when a soldier's training takes time, which the first trainings do not.
    const auto isAnyLeft = [] {
        return std::ranges::any_of(LessonsLeft(),
                                   [](const auto& each) { return each != "15_SpeedUpTraining"; });
    };
    const auto isOffered = [&] {
        return ThisPlatform.Preferences->HasKey(
            model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::WAS_OFFER_SHOW));
    };
    while (isAnyLeft() && !HasFatalFailure()) {
        EXPECT_FALSE(isOffered() && model::ThePlayer().IsTutorialPartLeft("16_Conclusion"))
            << "no offers during the tutorial";
        LearnNext();
    }
    EXPECT_TRUE(RunsUntil(isOffered)) << "the first offer follows the tutorial";
    EXPECT_TRUE(IsToldToHaveLearnt());
}

TEST_F(LessonsEndToEnd, NoMessageAppearsWhileTheFirstSoldierIntroducesHimself) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    Http->Delay = 3;  // the player sees the empty base meanwhile
    ASSERT_TRUE(RunsUntil([this] {
        if (model::ThePlayer().IsTutorialPartLeft("1_1stRecruit")) Act();
        return !model::ThePlayer().Army.IsEmpty();
    }));
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<ui::EmptyScreen>(); }));
    ASSERT_TRUE(RunsUntil([] {
        const bool isIntroduced = IsAt("HQRoom");
        EXPECT_TRUE(isIntroduced || !TutorialScreen::Instance()->IsMessageVisible());
        return isIntroduced;
    }));
    EXPECT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->IsMessageVisible(); }));
}

/// The touch had started before the first message appeared.
TEST_F(LessonsEndToEnd, ChoosingTheFirstSoldierClosesTheFirstMessage) {
    Open();
    ASSERT_TRUE(RunsUntil(
        [] { return startup::IsReadyForInput() && TutorialScreen::Instance()->IsMessageVisible(); }));
    base::SoldierCreationSlotView& chosen =
        *base::SoldierRecruitmentController::Instance()->OccupiedSlots().front();
    chosen.Selected.Raise(chosen);
    ASSERT_TRUE(RunsUntil([] { return ui::MenuScreensController::IsCurrent<ui::EmptyScreen>(); }));
    Step();
    EXPECT_FALSE(TutorialScreen::Instance()->IsMessageVisible())
        << "the message would cover the soldier's greeting";
    EXPECT_TRUE(RunsUntil([] { return IsAt("HQRoom") && TutorialScreen::Instance()->Hand->DueGesture(); }));
}

TEST_F(LessonsEndToEnd, AfterLostFirstBattlesThePlayerIsNotPraisedButLedToTheNext) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    const auto actsUntil = [this](auto isSo) {
        return RunsUntil([&] {
            const bool isOver = isSo();
            if (!isOver) Act();
            return isOver;
        });
    };
    for (int battles = 1; battles <= 3; ++battles) {
        const bool isLost = battles < 3;
        SCOPED_TRACE(battles);
        ASSERT_TRUE(actsUntil([] { return IsAt("BattlePreparation"); }));
        EditProfile([=](networking::PlayerDTO& player) {
            for (const auto& each : player.BattlePreparingState->BattleInfo->DefenderSquad().AllSoldiers)
                if (isLost) each->Health = each->MaxHealth = 30'000, each->Attack = 250;
        });
        ASSERT_TRUE(actsUntil([=] { return model::ThePlayer().Profile().AttacksCount == battles; }));
        ASSERT_EQ(model::ThePlayer().Campaign.CurrentMissionIndex(), isLost ? 0 : 1);
        ASSERT_TRUE(actsUntil([] { return IsAt("HQRoom"); }));
        EXPECT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->Hand->DueGesture().has_value(); }));
    }
    for (const char* praise : {"4_AfterBattle_0", "8_AfterBattle_0"}) EXPECT_FALSE(HasHeard(praise));
}

TEST_F(LessonsEndToEnd, ThePartAboutCardsWaitsForSoldiersInHospital) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    while (model::ThePlayer().IsTutorialPartLeft("8_AfterBattle") && !HasFatalFailure()) LearnNext();
    EditProfile([](networking::PlayerDTO& player) {
        for (const auto& each : player.Army->Soldiers) local_server::Wound(*each, TimeSpan::Minutes(20));
    });
    StartAgain();
    LearnNext();
    EXPECT_TRUE(IsToldToHaveLearnt());
}

TEST_F(LessonsEndToEnd, HoweverAWeaponIsMergedThePlayerPaysOnceAndGoesToBattleArmed) {
    const auto carriesTwins = [] {
        const auto soldier = FindShownSoldier();
        return soldier && FindCardsToMerge(*soldier);
    };
    std::optional<TutorialHand::Gesture> way;
    const auto isShownHow = [&] {
        way = TutorialScreen::Instance()->Hand->DueGesture();
        return way && way->From != way->To;
    };
    const auto actsUntil = [this](auto isSo) {
        return RunsUntil([&] {
            const bool isOver = isSo();
            if (!isOver) Act();
            return isOver;
        });
    };
    const auto isBeforeBattle = [&] {
        if (IsSaid("9-2_Items_0")) EXPECT_TRUE(carriesTwins()) << "the message speaks of two equal cards";
        return std::ranges::any_of(Http->RequestLog,
                                   [](const auto& asked) { return asked.ends_with("/initiate"); });
    };
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    while (model::ThePlayer().IsTutorialPartLeft("8_AfterBattle") && !HasFatalFailure()) LearnNext();
    // Enough for more than one card.
    EditProfile([](networking::PlayerDTO& player) { player.SkillPoints = 100; });
    const std::string before = Server.Handle({.Verb = "GET", .Path = "/local/profile"}).Body;
    glm::vec2 twin, weapon;
    enum class Moment : std::uint8_t { WhenShown, AfterMovingIt, AfterReading, AfterRaisingIt, AtOnce };
    using enum Moment;
    const struct {
        Moment When;
        bool IsWeaponDragged;
    } cases[] = {{WhenShown, true},       {AfterMovingIt, false}, {AfterReading, false}, {AfterReading, true},
                 {AfterRaisingIt, false}, {AtOnce, false},        {AtOnce, true}};
    for (const auto& each : cases) {
        SCOPED_TRACE(testing::Message() << int(each.When) << (each.IsWeaponDragged ? " weapon" : " twin"));
        Server.Handle({.Verb = "PUT", .Path = "/local/profile", .Body = before});
        StartAgain();
        Http->RequestLog.clear();
        ThisPlatform.Preferences->DeleteKey(LearntKey());
        if (each.When == AtOnce) {
            ASSERT_TRUE(actsUntil(carriesTwins));
            // The doors open, and the next message has not appeared yet.
            for (int i = 0; i < 20; ++i) Step(0.05);
            ASSERT_FALSE(isShownHow());
        } else {
            ASSERT_TRUE(actsUntil(isShownHow));
            twin = ToWindowPixels(way->From), weapon = ToWindowPixels(way->To);
        }
        if (each.When == AfterMovingIt) {  // the hand then starts at the new slot
            const int free = EmptyPassiveSlots(*FindShownSoldier()).back();
            for (const auto& slot : Game.FindAll<soldier_ui::SkillSlotView>())
                if (slot->SlotIndex == free)
                    Hand.Drag(twin, ToWindowPixels(glm::vec2(slot->Object().World().Position)), 0.6);
            for (int i = 0; i < 20; ++i) Step(0.05);  // the card comes to rest
            ASSERT_TRUE(isShownHow());
            EXPECT_NE(ToWindowPixels(way->From), twin);
            twin = ToWindowPixels(way->From);
        }
        if (each.When == AfterReading || each.When == AfterRaisingIt) {
            Hand.Tap(twin);
            ASSERT_TRUE(RunsUntil([] { return IsAt("SkillInfo"); }));
            const auto info = ui::PopupManager::GetPopup<soldier_ui::PopupSkillInfo>();
            if (each.When == AfterRaisingIt) {
                const int level = info->SkillCard->Skill()->Level();
                info->LevelUpButton->Object().Get<Button>()->Click.Raise();
                ASSERT_TRUE(RunsUntil([&] { return info->SkillCard->Skill()->Level() > level; }));
            }
            Input::QueueEvent({.What = InputEvent::Kind::Back});
            ASSERT_TRUE(RunsUntil([] { return IsAt("SoldierInfo"); }));
            EXPECT_TRUE(RunsUntil(isShownHow)) << "in the same file";
        }
        if (each.IsWeaponDragged) Hand.Drag(weapon, twin, 0.6);
        else Hand.Drag(twin, weapon, 0.6);
        EXPECT_FALSE(carriesTwins());
        ASSERT_TRUE(
            RunsUntil([&, idleSteps = 0]() mutable {  // returns to the base when the hand shows nothing
                isBeforeBattle();
                if (TutorialScreen::Instance()->Hand->DueGesture()) Act(), idleSteps = 0;
                else if (++idleSteps % 80 == 0) Input::QueueEvent({.What = InputEvent::Kind::Back});
                return IsAt("HQRoom");
            }));
        ASSERT_TRUE(actsUntil(isBeforeBattle) || actsUntil(isBeforeBattle));
        ASSERT_TRUE(RunsUntil([] { return IsAt("BattlePreparation"); }));
        for (const auto& soldier : model::ThePlayer().Army.Soldiers())
            EXPECT_FALSE(soldier->SkillsCollection.IsSlotEmpty(Constants::SoldierActiveSlotsStartIndex));
        const auto isPurchase = [](const std::string& asked) { return asked.ends_with("/buyskill"); };
        EXPECT_EQ(std::ranges::count_if(Http->RequestLog, isPurchase), 1);
        EXPECT_TRUE(IsToldToHaveLearnt());
    }
}

TEST_F(LessonsEndToEnd, APlayerWithoutStarsIsNotAskedToBuyACard) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    while (model::ThePlayer().IsTutorialPartLeft("8_AfterBattle") && !HasFatalFailure()) LearnNext();
    EditProfile([](networking::PlayerDTO& player) { player.SkillPoints = 0; });
    StartAgain();
    ASSERT_EQ(model::ThePlayer().Resources.SkillPoints(), 0);
    ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
    Step(0.5);
    EXPECT_FALSE(TutorialScreen::Instance()->Hand->DueGesture())
        << "the lesson would trap a player who cannot pay for the card";
}

TEST_F(LessonsEndToEnd, ALessonWaitsUntilThePlayerCanPayForIt) {
    Open();
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    LearnNext();
    const configuration::GameConfigProvider rules;
    constexpr auto beds = RoomImprovementName::LivingSpace;
    const std::tuple<std::vector<std::string>, Price> lessons[] = {
        {AllBut({"13-1_Builder", "13_Builder", "16_Conclusion"}),
         Price::FromMoney(rules.GetImprovementUpgradeCost(beds, rules.GetImprovementInitialLevel(beds)))},
        {AllBut({"14_Training", "15_SpeedUpTraining", "16_Conclusion"}), rules.GetTrainingPrice(1)}};
    for (const auto& [learnt, price] : lessons)
        for (const int missing : {1, 0}) {
            SCOPED_TRACE(testing::Message() << ToText(price.Amount) << " - " << missing);
            EditProfile([&](networking::PlayerDTO& player) {
                player.TutorialProgress = learnt;
                player.Money->Virtual = price.Amount.ToInt32() - missing;
            });
            StartAgain();
            ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
            Step(0.5);
            EXPECT_EQ(TutorialScreen::Instance()->Hand->DueGesture().has_value(), missing == 0);
        }
}

TEST_F(LessonsEndToEnd, AMessageIgnoresATapThatCameTooEarlyToReadIt) {
    Open();
    const TutorialScreen* screen = nullptr;
    ASSERT_TRUE(RunsUntil([&] {
        Hand.Tap(ToWindowPixels({0, 0}));
        screen = TutorialScreen::Instance().Get();
        return screen && screen->IsInputBlocked();
    }));
    const std::string words = Speaker().Message->Text;
    Hand.Tap(ToWindowPixels({0, 0}));
    Step();
    EXPECT_TRUE(screen->IsMessageVisible() && Speaker().Message->Text == words);
    ASSERT_TRUE(RunsUntil([&] { return screen->IsReadable(); }));
    Hand.Tap(ToWindowPixels({0, 0}));
    Step();
    EXPECT_FALSE(screen->IsMessageVisible() && Speaker().Message->Text == words);
}

/// The recruits stand in the middle of the screen, where players tap to go on.
TEST_F(LessonsEndToEnd, ATouchThatEndsTheWelcomeHiresNobodyButTheNextTapHires) {
    Open();
    const auto recruit = [] {
        return base::SoldierRecruitmentController::Instance()->OccupiedSlots().back();
    };
    const auto place = [&] { return ToWindowPixels(Spot::Of(recruit()->Object()).Center); };
    Finger thumb{Game, 1};
    const std::pair<const char*, std::function<void()>> touches[] = {
        {"tap", [&] { Hand.Tap(place()); }},
        {"slow tap", [&] { Hand.TapSlowly(place()); }},
        {"hold", [&] { Hand.Hold(place(), 0.8); }},
        {"two thumbs",
         [&] {
             Hand.Press(place());
             thumb.Tap(place() + glm::vec2(100, 0));
             Hand.Lift(place());
         }},
        {"double tap",
         [&] {
             Hand.Tap(place());
             Step(0.2);
             Hand.Tap(place());
         }},
        {"taps that go on",
         [&] {
             for (int i = 0; i < 6; ++i) {
                 Hand.Tap(place());
                 Step(0.25);
             }
         }},
        {"taps that go on during long frames", [&] {
             GameClock().LongestFrame = 0.1f;
             for (int i = 0; i < 6; ++i) {
                 Hand.Tap(place());
                 Step(0.7);
             }
             GameClock().LongestFrame = std::numeric_limits<float>::infinity();
         }}};
    for (const auto& [name, touch] : touches) {
        SCOPED_TRACE(name);
        StartAgain();
        ASSERT_TRUE(ReadsTheWelcome());
        Hand.Drag(place(), place() - glm::vec2(200, 0), 0.2);
        Step(0.5);
        EXPECT_TRUE(TutorialScreen::Instance()->IsInputBlocked()) << "a swipe ends no words";
        touch();
        Step(0.6);
        EXPECT_TRUE(IsSaid(MessageOfWelcome(0)));
        const auto isHiring = [](const std::string& asked) {
            return asked.starts_with("POST /api/army/recruit");
        };
        EXPECT_EQ(std::ranges::count_if(Http->RequestLog, isHiring), 0);
    }
    const std::string name = ToText(recruit()->Data()->Rookie.FullName);
    Hand.Tap(place());
    ASSERT_TRUE(RunsUntil([] { return !model::ThePlayer().Army.IsEmpty(); }));
    EXPECT_EQ(ToText(model::ThePlayer().Army.Soldiers().front()->Data().FullName), name);
}

TEST_F(LessonsEndToEnd, AQuestionCanBeAnsweredWhileTheTutorialLocksTheScreen) {
    Open();
    ASSERT_TRUE(ReadsTheWelcome());
    Hand.Tap(ToWindowPixels({-500, 0}));
    ASSERT_TRUE(RunsUntil([] { return scene::CompositeInputManager::Instance()->IsDisabled(); }));
    bool isAnswered = false;
    ui::ShowActionConfirmationDialog({.Title = "?", .Message = "?", .ButtonText = "Yes"},
                                     [&](ui::DialogResult) { isAnswered = true; });
    EXPECT_TRUE(RunsUntil([&] {
        TapNextButton();
        return isAnswered;
    }));
    EXPECT_TRUE(RunsUntil([] { return scene::CompositeInputManager::Instance()->IsDisabled(); }))
        << "the lesson goes on";
    EXPECT_FALSE(TutorialScreen::Instance()->IsInputBlocked()) << "it must not begin anew";
}

/// A player in the headquarters with six soldiers and a completed tutorial.
class TaughtPlayerEndToEnd : public ListeningTest {
protected:
    TaughtPlayerEndToEnd() : ListeningTest(local_server::StartPreset::Army) {
        Open();
        EXPECT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
    }
};

TEST_F(TaughtPlayerEndToEnd, ConditionsDependOnTheStateOfTheGame) {
    const std::pair<const char*, bool> cases[] = {
        {R"({})", true},
        {R"({"Name":1})", true},
        {R"({"Name":7})", false},
        {R"({"Name":11})", false},
        {R"({"Name":1,"InnerConditions":[{"Name":7},{"Name":0}]})", true},
        {R"({"InnerConditions":[{"Name":7},{"Name":0}]})", false},
        {R"({"Name":2,"Parameters":[{"Name":12,"ValueInteger":6}]})", true},
        {R"({"Name":2,"Parameters":[{"Name":12,"ValueInteger":7}]})", false},
        {R"({"Name":2,"Parameters":[{"Name":30,"ValueBoolean":true},{"Name":32}]})", true},
        {R"({"Name":2,"Parameters":[{"Name":34,"ValueBoolean":false}]})",
         false},  // also needs a wounded soldier, and there is none
        // No soldier's screen is open.
        {R"({"Name":2,"Parameters":[{"Name":35,"ValueBoolean":true}]})", false},
        {R"({"Name":3})", false},
        {R"({"Name":4,"Parameters":[{"Name":0,"ValueString":"HQRoom"}]})", true},
        {R"({"Name":4,"Parameters":[{"Name":0,"ValueString":"HospitalRoom"}]})", false},
        {R"({"Name":4,"Parameters":[{"Name":0,"ValueString":"Atlantis"}]})", true},
        {R"({"Name":5,"Parameters":[{"Name":13,"ValueInteger":150}]})", true},
        {R"({"Name":5,"Parameters":[{"Name":13,"ValueInteger":999999999}]})", false},
        {R"({"Name":8,"Parameters":[{"Name":36,"ValueString":"2_Map"},{"Name":37,"ValueBoolean":true}]})",
         true},
        {R"({"Name":8,"Parameters":[{"Name":36,"ValueString":"2_Map"}]})", false},
        {R"({"Name":10})", false}};
    for (const auto& [condition, holds] : cases)
        EXPECT_EQ(IsMet(FromJson<TutorialActionCondition>(condition)), holds) << condition;
    EXPECT_EQ(
        Describe(FromJson<TutorialActionCondition>(
            R"({"InnerConditions":[{"Name":2,"Parameters":[{"Name":12,"ValueInteger":3},{"Name":30}]},{"Name":7}]})")),
        "And: ArmyStateCondition (HasFighters=False, SoldiersNotLessThan=3, ),AlwaysFalseCondition ()");
}

TEST_F(TaughtPlayerEndToEnd, TapsThatGoOnAreCaughtAfterTheLastOfSeveralMessages) {
    TutorialScreen& screen = *TutorialScreen::Instance();
    const Connection next = screen.ScreenClick.Connect([&] { screen.SetInputBlocked(false); });
    for (int message = 1; message <= 2; ++message) {
        screen.SetInputBlocked(true);
        for (int i = 0; i < 8; ++i) {
            Hand.Tap({640, 300});
            Step(0.25);
        }
    }
    EXPECT_TRUE(screen.TapCatcher->IsEnabled());
}

TEST_F(TaughtPlayerEndToEnd, TheHandGivesAdviceAfterAWhileUntilTheNextTouch) {
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    EXPECT_FALSE(hand.DueGesture());
    Hand.Tap({640, 500});
    for (int i = 0; i < 18; ++i) Step(0.5);
    EXPECT_FALSE(hand.DueGesture());
    for (int i = 0; i < 4; ++i) Step(0.5);
    EXPECT_TRUE(hand.DueGesture());
    Hand.Tap({640, 500});
    EXPECT_FALSE(hand.DueGesture());
}

/// After a first defeat both soldiers may be in hospital. Without cash, recruits can be paid with gold.
TEST_F(TaughtPlayerEndToEnd, WithoutReadySoldiersTheHandLeadsToTheRecruits) {
    EditProfile([](networking::PlayerDTO& player) {
        player.Money->Virtual = 0;
        player.Army->Soldiers.resize(2);
        for (const auto& each : player.Army->Soldiers) local_server::Wound(*each, TimeSpan::Hours(1));
    });
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([] { return !model::ThePlayer().Army.HasFighters(); }));
    ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    Hand.Tap({640, 500});
    ASSERT_TRUE(RunsUntil([&] { return hand.DueGesture().has_value(); }));
    Hand.Tap(ToWindowPixels(hand.DueGesture()->To));
    EXPECT_TRUE(RunsUntil([] { return IsAt("RecruitmentField"); }));
}

TEST_F(TaughtPlayerEndToEnd, WithOneReadySoldierTheHandLeadsToTheWoundedOnes) {
    EditProfile([](networking::PlayerDTO& player) {
        player.SoldierXP = 0;  // no soldier can level up
        for (const auto& each : player.Army->Soldiers | std::views::drop(1))
            local_server::Wound(*each, TimeSpan::Hours(1));
    });
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([] { return model::ThePlayer().Army.ReadyFighters().size() == 1; }));
    ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    Hand.Tap({640, 500});
    ASSERT_TRUE(RunsUntil([&] { return hand.DueGesture().has_value(); }));
    Hand.Tap(ToWindowPixels(hand.DueGesture()->To));
    EXPECT_TRUE(RunsUntil([&] { return bool(Game.Find<soldier_ui::TroopersListRow>()); }));
}

TEST_F(TaughtPlayerEndToEnd, WhenSoldiersCanLevelUpTheHandLeadsToTheirList) {
    model::ThePlayer().Resources.Add({.SoldierExperience = 1'000'000});
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    Hand.Tap({640, 500});
    ASSERT_TRUE(RunsUntil([&] { return hand.DueGesture().has_value(); }));
    Hand.Tap(ToWindowPixels(hand.DueGesture()->To));
    ASSERT_TRUE(RunsUntil([&] { return Game.Find<soldier_ui::TroopersListRow>(); }));
    EXPECT_TRUE(Game.Find<soldier_ui::TroopersListRow>()->LevelingBadge->IsActive());
}

TEST_F(TaughtPlayerEndToEnd, ARestingSoldierWhoCouldLevelUpIsNoReasonForAdvice) {
    const configuration::GameConfigProvider rules;
    EditProfile([&](networking::PlayerDTO& player) {
        for (const auto& each : player.Army->Soldiers) {
            const bool rests = each == player.Army->Soldiers.back();
            each->IsFighter = !rests;
            each->Level = rests ? 1 : 8;
            each->Experience = rules.GetExperience(each->Level);
        }
        player.SoldierXP = rules.GetExperience(2);
    });
    ASSERT_TRUE(LogsInAgain());
    const auto canRise = FromJson<TutorialActionCondition>(
        R"({"Name":2,"Parameters":[{"Name":"HasSoldiersToRaise","ValueBoolean":true}]})");
    EXPECT_FALSE(IsMet(canRise));
    model::ThePlayer().Resources.Add({.SoldierExperience = 1'000'000});
    EXPECT_TRUE(IsMet(canRise));
}

TEST_F(TaughtPlayerEndToEnd, OnASoldiersScreenTheHandOnlyShowsALevelThatHeCanReach) {
    const configuration::GameConfigProvider rules;
    EditProfile([&](networking::PlayerDTO& player) {
        for (const auto& each : player.Army->Soldiers) {
            each->Level = each->Id == 1 ? 1 : 8;
            each->Experience = rules.GetExperience(each->Level);
        }
        player.SoldierXP = rules.GetExperience(2);
    });
    ASSERT_TRUE(LogsInAgain());
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    for (const int soldier : {2, 1}) {
        base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(soldier);
        ASSERT_TRUE(RunsUntil([] { return IsAt("SoldierInfo") && !ui::IsPlayerBusy(); }));
        ASSERT_EQ(FindShownSoldier()->Id(), soldier);
        Hand.Tap(ToWindowPixels({0, 250}));  // above the soldier's head
        EXPECT_EQ(RunsUntil([&] { return hand.DueGesture().has_value(); }), soldier == 1);
    }
}

/// The game would refuse the card, and the player would be stuck because everything else is locked.
TEST_F(TaughtPlayerEndToEnd, TheHandOnlyShowsCardsThatTheSoldiersClassCanUse) {
    const configuration::GameConfigProvider rules;
    EditProfile([&](networking::PlayerDTO& player) {
        networking::SoldierDTO& soldier = *player.Army->Soldiers.front();
        const SkillName own = rules.GetSoldierClassConfig(soldier.Class).AvailableSkills.front().Skill;
        const auto others = EnumValues<SkillName>();
        const SkillName foreign = *std::ranges::find_if(others, [&](SkillName each) {
            return !rules.CanAssignSkill(soldier.Class, rules.MaxSoldierLevel(), each);
        });
        player.Arsenal->OccupiedSlots = {{.Index = 200, .Entity = SkillData{.Name = foreign}},
                                         {.Index = 201, .Entity = SkillData{.Name = own}}};
        for (auto& slot : soldier.SkillSlots) slot.Entity.reset();
        soldier.SkillSlots.at(0).Entity = SkillData{.Name = foreign};
        soldier.SkillSlots.at(1).Entity = SkillData{.Name = own};
    });
    ASSERT_TRUE(LogsInAgain());
    const model::Soldier& soldier = *model::ThePlayer().Army.Soldiers().front();
    ASSERT_TRUE(FindPairFromArsenal(soldier) && FindPairToEquip(soldier));
    EXPECT_EQ(FindPairFromArsenal(soldier)->From, 201);
    EXPECT_EQ(FindPairToEquip(soldier)->From, soldier.SkillsCollection.SkillSlots().at(1)->Index);
}

TEST_F(TaughtPlayerEndToEnd, MessagesCoverNothingImportantOnAnyScreen) {
    const auto hear = [this](const char* place, const TutorialTextMessage& message) {
        SCOPED_TRACE(place);
        ASSERT_TRUE(RunsUntil([place] { return IsAt(place) && !ui::IsPlayerBusy(); }));
        TutorialScreen::Instance()->ShowMessage(message);
        CheckWords();
        TutorialScreen::Instance()->HideMessage();
    };
    const auto below = [](const char* key) {
        return TutorialTextMessage{.MessageKey = key,
                                   .MessagePosition = configuration::TutorialTextMessagePosition::Bottom};
    };
    hear("HQRoom", below("9_Items_0"));
    ui::GoToMap();
    hear("MapMainOverview", below("16_Conclusion_0"));
    ui::ShowSoldier(model::ThePlayer().Army.Soldiers().front()->Id());
    hear("SoldierInfoParameters",
         configuration::GameConfigProvider().GetContextTutorialConfig().front().Steps.front().Message);
}

TEST_F(TaughtPlayerEndToEnd, TheHandDoesNotPointAtAGreyButton) {
    TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    SceneObject& button = *scene::SceneObjectTag::GetObject(SceneObjectTagName::ShopButton);
    hand.ShowFlashing(button);
    for (const bool isGrey : {false, true, false}) {
        button.Get<Sprite>()->IsGrey = isGrey;
        Step();
        EXPECT_EQ(hand.PointsAt(button), !isGrey);
    }
}

TEST_F(TaughtPlayerEndToEnd, TheHandShowsWhereToSpendPointsBeforeItShowsTheTrainingsStart) {
    const auto& soldiers = model::ThePlayer().Army.Soldiers();
    const auto trainee =
        std::ranges::find_if(soldiers, [](const auto& each) { return !each->IsTrainingMaxLevel(); });
    ui::ShowTrainingPopup((*trainee)->Id());
    const TutorialScreen& screen = *TutorialScreen::Instance();
    SceneObject& start =
        *scene::SceneObjectTag::GetObject(SceneObjectTagName::TrainingPopupStartTrainingButton);
    screen.Hand->ShowFlashing(start);
    for (int taps = 0; start.Get<Sprite>()->IsGrey; ++taps) {
        ASSERT_LT(taps, 20);
        ASSERT_TRUE(screen.Hand->DueGesture());
        EXPECT_FALSE(screen.Hand->PointsAt(start));
        Hand.Tap(ToWindowPixels(screen.Hand->DueGesture()->To));
        Step(0.3);
    }
    EXPECT_TRUE(screen.Hand->PointsAt(start));
    ui::ShowShop();
    Step();
    EXPECT_FALSE(screen.Hand->PointsAt(start)) << "it would lie on the goods";
}

/// The game itself has led the player to the arsenal and to a second weapon card.
TEST_F(TaughtPlayerEndToEnd, PartsAreSkippedIfThePlayerHasDoneThemAlready) {
    EditProfile([](networking::PlayerDTO& player) {
        player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission4_1";
    });
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([] { return model::ThePlayer().Campaign.CurrentMissionIndex() == 3; }));
    int known = 0;
    for (const auto& lesson : configuration::GameConfigProvider().GetTutorialConfig())
        if (std::set<std::string>{"9-2_Items", "13-1_Builder", "13_Builder"}.contains(lesson.Name))
            known += IsMet(lesson.SkipCondition);
    EXPECT_EQ(known, 3);
}

TEST_F(TaughtPlayerEndToEnd, TheHandTouchesAWideButtonBesideItsTitle) {
    const TutorialScreen& screen = *TutorialScreen::Instance();
    SceneObject& button = *scene::SceneObjectTag::GetObject(SceneObjectTagName::RoomScreenAttackButton);
    screen.Hand->ShowFlashing(button);
    Step();
    Label& title = *button.GetBelow<Label>();
    const Spot words{title.Object().World().Position, title.PrintedSize() * 0.5f};
    EXPECT_FALSE(Spot::Of(screen.Hand->Picture->Object()).Touches(words));
}

TEST_F(TaughtPlayerEndToEnd, TheHandStaysInPlaceWhileThePlayerPressesItsButton) {
    TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    hand.ShowFlashing(*scene::SceneObjectTag::GetObject(SceneObjectTagName::ShopButton));
    ASSERT_TRUE(RunsUntil(startup::IsReadyForInput));
    const glm::vec3 place = hand.Picture->Object().World().Position;
    const glm::vec2 button = ToWindowPixels(hand.DueGesture()->To);
    Hand.Press(button);
    Hand.Move(button);
    EXPECT_EQ(hand.Picture->Object().World().Position, place);
    Hand.Lift(button);
}

TEST_F(TaughtPlayerEndToEnd, TheTutorialOnlyWaitsForObjectsThatAreButtons) {
    using enum configuration::TutorialParameterName;
    for (const auto& lesson : configuration::GameConfigProvider().GetTutorialConfig())
        for (const auto& step : lesson.Steps) {
            const auto& wait = step.WaitUserAction;
            if (!wait.HasParameter(ButtonTag)) continue;
            const auto object =
                scene::SceneObjectTag::GetObject(SceneObjectTagName(wait.GetIntegerParameter(ButtonTag)));
            EXPECT_TRUE(!object || object->Get<Button>())  // null for buttons of a battle
                << lesson.Name << ": " << object->Path();
        }
}

/// A player with an army who has completed only some parts of the tutorial and is in the first mission of the campaign.
class PupilEndToEnd : public startup::BattleEndToEnd {
protected:
    template <class Edit>
    void Begin(const std::vector<std::string>& learnt, Edit edit) {
        EditProfile([&](networking::PlayerDTO& player) {
            player.TutorialProgress = learnt;
            player.CampaignProgress->CurrentStage = 0;
            player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission1_1";
            edit(player);
        });
        Game.LoadScene("Start");
        Step();
        ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom") && !ui::IsPlayerBusy(); }));
    }
    void DoAsShown() {
        const TutorialScreen& screen = *TutorialScreen::Instance();
        const auto shown = screen.Hand->DueGesture();
        if (screen.IsInputBlocked()) Hand.Tap(ToWindowPixels({0, 0}));
        else if (shown && shown->From != shown->To)
            Hand.Drag(ToWindowPixels(shown->From), ToWindowPixels(shown->To), 0.6);
        else if (shown) Hand.Tap(ToWindowPixels(shown->To));
    }
};

/// Gives each soldier one weapon card and, if asked, a second one of the same kind.
void TakeCards(networking::PlayerDTO& player, bool hasTwins) {
    player.SkillPoints = 100;
    for (const auto& soldier : player.Army->Soldiers) {
        auto& slots = soldier->SkillSlots;
        const auto weapon = std::ranges::find(slots, true, &networking::SkillSlotDTO::ForActive);
        weapon->Entity->Value = 1;
        for (auto& slot : slots)
            if (&slot != &*weapon) slot.Entity.reset();
        if (hasTwins) slots.front().Entity = weapon->Entity;
    }
}

TEST_F(PupilEndToEnd, EachStepIsLoggedInAnalyticsWhenItIsDone) {
    const auto takeCards = [](networking::PlayerDTO& player) { TakeCards(player, false); };
    const auto learn = [this](const char* lesson, const std::function<std::string()>& deed) {
        std::vector<std::string> told;  // the logged steps, each with the result of `deed` at that time
        const AnalyticsListener analytics(
            [&](const std::string& event, const AnalyticLogger::Parameters& parameters) {
                if (event == "tutorial") told.push_back(ToJson(parameters.At("step")) + " " + deed());
            });
        EXPECT_TRUE(RunsUntil([&] {
            DoAsShown();
            return !model::ThePlayer().IsTutorialPartLeft(lesson);
        })) << lesson;
        EXPECT_TRUE(RunsUntil([&] {  // otherwise the server would hear of it after the next Begin
            bool isStored = false;
            EditProfile([&](const networking::PlayerDTO& player) {
                isStored = std::ranges::count(*player.TutorialProgress, lesson) > 0;
            });
            return isStored;
        }));
        return told;
    };
    const auto cards = [] { return HasMergedCards() ? "merged" : "not merged"; };
    Begin(AllBut({"9_Items"}), takeCards);
    EXPECT_THAT(learn("9_Items", cards),
                testing::ElementsAre("\"30_SelectTrooper\" not merged", "\"31_MoveItem\" merged"));

    // This part is for players who go to a soldier before the lesson on cards begins.
    Begin(AllBut({"9_Items", "9-2_Items"}), [](networking::PlayerDTO& player) {
        TakeCards(player, true);
        player.SkillPoints = 0;
        for (const auto& soldier : player.Army->Soldiers)
            if (soldier == player.Army->Soldiers.front()) soldier->IsFighter = false;
            else soldier->SkillSlots.front().Entity.reset();
    });
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(
        model::ThePlayer().Army.Soldiers().front()->Id());
    EXPECT_THAT(learn("9-2_Items", cards),
                testing::ElementsAre("\"34_GetItems\" not merged", "\"35_MoveItem\" merged",
                                     "\"36_CloseWindow\" merged",
                                     // of the lesson on cards, which is skipped now
                                     "\"30_SelectTrooper\" merged", "\"31_MoveItem\" merged"));

    Begin(AllBut({"7_2ndBattle"}), takeCards);
    model::ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    // All soldiers are wounded, the last one most: the hand must give the only aid kit to him.
    static constexpr int hurt = 5;
    EditProfile([](networking::PlayerDTO& player) {
        const auto& squad = player.BattlePreparingState->BattleInfo->AttackerSquad().AllSoldiers;
        for (const auto& each : squad) each->Health = each == squad.back() ? hurt : each->MaxHealth - 1;
    });
    const auto& squad = TheBattle().PlayerSquad().AllSoldiers();
    const auto soldier = squad.back();
    for (const auto& each : squad) each->SetHealth(each == soldier ? hurt : each->MaxHealth() - 1);
    const auto help = [soldier] {
        const auto mode = battle::PreparationModes::Instance()->CurrentMode();
        return soldier->Health() > hurt                         ? "healed"
               : mode == battle::BattlePreparationMode::Healing ? "has aid kits"
                                                                : "hurt";
    };
    EXPECT_THAT(learn("7_2ndBattle", help),
                testing::ElementsAre("\"26_FirstWave\" hurt", "\"27_FirstAidKit\" has aid kits",
                                     "\"28_Heal\" healed"));
}

/// With three equal cards, two can still be merged after the lesson.
TEST_F(PupilEndToEnd, AfterTheLessonOnCardsThePlayerIsNotAskedToMergeAgain) {
    Begin(AllBut({"9-2_Items"}), [](networking::PlayerDTO& player) { TakeCards(player, true); });
    EXPECT_TRUE(RunsUntil([] { return !model::ThePlayer().IsTutorialPartLeft("9-2_Items"); }));
}

/// The game may have been closed between the purchase of a card and its merge.
TEST_F(PupilEndToEnd, WithoutStarsTheHandLeadsToTheSoldierWhoCarriesTwoEqualCards) {
    Begin(AllBut({"9_Items"}), [](networking::PlayerDTO& player) {
        TakeCards(player, true);
        player.SkillPoints = 0;
        for (const auto& soldier : player.Army->Soldiers)
            if (soldier != player.Army->Soldiers[1]) soldier->SkillSlots.front().Entity.reset();
    });
    const int soldier = model::ThePlayer().Army.Soldiers()[1]->Id();
    EXPECT_TRUE(RunsUntil([&] {
        DoAsShown();
        return HasMergedCards();
    }));
    ASSERT_TRUE(FindShownSoldier());
    EXPECT_EQ(FindShownSoldier()->Id(), soldier);
}

TEST_F(PupilEndToEnd, TheHandFollowsTheCardToReadAndNeverPointsAtAnEmptySlot) {
    Begin(AllBut({"9-1_Items"}), [](networking::PlayerDTO& player) { TakeCards(player, false); });
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(
        model::ThePlayer().Army.Soldiers().front()->Id());
    const TutorialHand& hand = *TutorialScreen::Instance()->Hand;
    ASSERT_TRUE(RunsUntil([&] { return IsAt("SoldierInfo") && hand.DueGesture(); }));
    const auto soldier = FindShownSoldier();
    const int free = EmptyPassiveSlots(*soldier).back();
    for (const auto& slot : Game.FindAll<soldier_ui::SkillSlotView>())
        if (slot->SlotIndex == free)
            Hand.Drag(ToWindowPixels(hand.DueGesture()->To),
                      ToWindowPixels(glm::vec2(slot->Object().World().Position)), 0.6);
    ASSERT_FALSE(soldier->SkillsCollection.IsSlotEmpty(free));
    const int stars = model::ThePlayer().Resources.SkillPoints();
    EXPECT_TRUE(RunsUntil([&] {
        DoAsShown();
        return IsAt("SkillInfo");
    }));
    EXPECT_EQ(model::ThePlayer().Resources.SkillPoints(), stars);
}

TEST_F(PupilEndToEnd, ATapThatEndsTheWordsAfterAVictoryStartsNoVideo) {
    model::ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    const battle::BattleEndScreen& end = Screens::GetScreen<battle::BattleEndScreen>();
    ASSERT_TRUE(RunsUntil([&] { return end.VideoButton->Object().IsActive(); }));
    TutorialScreen& screen = *TutorialScreen::Instance();
    screen.SetInputBlocked(true);
    screen.ShowMessage({.MessageKey = "4_AfterBattle_0"});
    ASSERT_TRUE(RunsUntil([&] { return screen.IsReadable(); }));
    std::optional<bool> isForVideo;
    const Connection taps = screen.ScreenClick.Connect([&](bool isForOther) { isForVideo = isForOther; });
    Hand.Tap(ToWindowPixels(glm::vec2(end.VideoButton->Object().World().Position)));
    EXPECT_EQ(isForVideo, false);
    Input::QueueEvent({.What = InputEvent::Kind::Back});
    Step();
    EXPECT_TRUE(end.RewardPart->IsActiveSelf()) << "the back key ends the words, not the screen below";
    screen.HideMessage();
    screen.SetInputBlocked(false);
}

TEST_F(PupilEndToEnd, ThePartAboutCardsComesAgainIfThePlayerFightsFirst) {
    Begin(AllBut({"9_Items", "9-1_Items"}), [](networking::PlayerDTO& player) {
        TakeCards(player, false);
        // The third mission is won.
        player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission4_1";
    });
    EXPECT_TRUE(RunsUntil([this] {
        DoAsShown();
        return HasMergedCards();
    }));
    EXPECT_TRUE(RunsUntil([this] {
        DoAsShown();
        return IsAt("SkillInfo");
    })) << "the player reads what a card does";
}

TEST_F(PupilEndToEnd, ThePlayerCanReturnFromARecruitToTheOthers) {
    Begin({"1_1stRecruit", "2_Map", "3_1stBattle", "4_AfterBattle"},
          [](networking::PlayerDTO& player) { player.Army->Soldiers.resize(1); });
    const auto isShownHowToHire = [this] {
        const auto hire = scene::SceneObjectTag::GetObject(SceneObjectTagName::RecruitSoldierButton);
        if (TutorialScreen::Instance()->Hand->PointsAt(*hire)) return true;
        DoAsShown();
        return false;
    };
    ASSERT_TRUE(RunsUntil(isShownHowToHire));
    ui::ShowShop();
    Step();
    EXPECT_EQ(TutorialScreen::Instance()->Hand->Picture->Alpha, 0) << "it would lie on the goods";
    ui::PopupManager::HideActivePopups();
    for (int visit = 0; visit < 2; ++visit) {
        ASSERT_TRUE(RunsUntil(isShownHowToHire));
        EXPECT_FALSE(scene::CompositeInputManager::Instance()->IsDisabled());
        Input::QueueEvent({.What = InputEvent::Kind::Back});
        ASSERT_TRUE(RunsUntil([] { return IsAt("RecruitmentField"); }));
    }
    EXPECT_TRUE(RunsUntil([this] {
        DoAsShown();
        return !model::ThePlayer().IsTutorialPartLeft("5_2ndRecruit");
    }));
}

/// The lesson about training needs a healthy squad.
TEST_F(PupilEndToEnd, TheConclusionDoesNotComeWhileTheLessonAboutTrainingMustWait) {
    Begin(AllBut({"14_Training", "15_SpeedUpTraining", "16_Conclusion", "16-1_Conclusion"}),
          [](networking::PlayerDTO& player) {
              player.CampaignProgress->MissionId = "CampaignMission_Campaign1_Mission1_1";
              player.Army->Soldiers.resize(2);
              for (const auto& soldier : player.Army->Soldiers) soldier->IsFighter = false;
          });
    EXPECT_FALSE(RunsUntil([] { return TutorialScreen::Instance()->IsMessageVisible(); }));
}

TEST_F(PupilEndToEnd, TheLastStepIsLoggedWhenThePlayerHasReadIt) {
    std::vector<std::string> told;
    const AnalyticsListener analytics(
        [&](const std::string& event, const AnalyticLogger::Parameters& parameters) {
            if (event == "tutorial") told.push_back(ToJson(parameters.At("step")));
        });
    Begin(AllBut({"16_Conclusion", "16-1_Conclusion"}), [](networking::PlayerDTO& player) {
        player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission4_1";
        player.Army->Soldiers.resize(2);
    });
    ASSERT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->IsMessageVisible(); }));
    EXPECT_THAT(told, testing::IsEmpty());
    EXPECT_TRUE(RunsUntil([&] {
        DoAsShown();
        return !model::ThePlayer().IsTutorialPartLeft("16-1_Conclusion");
    }));
    EXPECT_THAT(told, testing::ElementsAre("\"48_SkipDialog\""));
}

TEST_F(PupilEndToEnd, WithTheWordsAboutRecruitsTheirButtonAppearsPulsesAndCanBeTapped) {
    Begin(AllBut({"16_Conclusion", "16-1_Conclusion"}), [](networking::PlayerDTO& player) {
        player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission4_1";
        player.Army->Soldiers.resize(2);
        player.Money->Virtual = 7000;
    });
    ASSERT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->IsReadable(); }));
    const SceneObject& button = *scene::SceneObjectTag::GetObject(SceneObjectTagName::RecruitButton);
    ASSERT_TRUE(button.IsActive());
    EXPECT_TRUE(button.Get<ui::UIPeriodicalScaling>()->IsEnabled());
    Hand.Tap(ToWindowPixels(glm::vec2(button.World().Position)));
    EXPECT_TRUE(RunsUntil([] { return IsAt("RecruitmentField"); }));
}

TEST_F(PupilEndToEnd, NoOfferOpensInTheSessionThatCompletesTheTutorial) {
    ThisPlatform.Store = platform::MakeEmulatedStore(*ThisPlatform.Files);
    const auto isOffered = [&] {
        return ThisPlatform.Preferences->HasKey(
            model::AuthorizedPlayerPrefs::Key(Constants::PlayerPrefsKeys::WAS_OFFER_SHOW));
    };
    Begin(AllBut({"16_Conclusion", "16-1_Conclusion"}), [](networking::PlayerDTO& player) {
        player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission5_1";
        player.Army->Soldiers.resize(2);
    });
    ASSERT_TRUE(RunsUntil([this] {
        DoAsShown();
        return !model::ThePlayer().IsTutorialPartLeft("16-1_Conclusion");
    }));
    EXPECT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->Hand->DueGesture().has_value(); }))
        << "the hand appears when the player has not tapped for a while";
    Game.LoadScene("MilitaryBase");  // as after the next battle
    Step();
    EXPECT_FALSE(RunsUntil(isOffered));
    Game.LoadScene("Start");
    Step();
    EXPECT_TRUE(RunsUntil(isOffered));
}

TEST_F(PupilEndToEnd, ThePlayerIsLedToTheFirstBattleEvenOnASlowNetwork) {
    Begin({"1_1stRecruit"}, [](auto&) {});
    Http->Delay = 8;
    const auto hasLearnt = [&] {
        DoAsShown();
        return !model::ThePlayer().IsTutorialPartLeft("2_Map");
    };
    EXPECT_TRUE(RunsUntil(hasLearnt) || RunsUntil(hasLearnt));
}

TEST_F(PupilEndToEnd, APlayerWhoReturnsFromABriefingIsLedThereAgain) {
    Begin({"1_1stRecruit", "2_Map", "3_1stBattle", "3-1_1stBattle", "4_AfterBattle", "5_2ndRecruit"},
          [](networking::PlayerDTO& player) {
              player.CampaignProgress->MissionId = "CampaignMission_Campaign0_Mission2_1";
          });
    const auto isAtBriefing = [&] {
        DoAsShown();
        return IsAt("AnyBriefing");
    };
    ASSERT_TRUE(RunsUntil(isAtBriefing));
    EXPECT_FALSE(model::ThePlayer().IsTutorialPartLeft("6_Map"));
    Input::QueueEvent({.What = InputEvent::Kind::Back});
    ASSERT_TRUE(RunsUntil([] { return IsAt("MapMainOverview"); }));
    EXPECT_TRUE(RunsUntil(isAtBriefing));
}

TEST_F(PupilEndToEnd, OnTheScreenOfASoldierWithoutCardsTheHandShowsTheWayBack) {
    Begin(AllBut({"9-3_Items", "9-4_Items", "10_Map"}), [](networking::PlayerDTO& player) {
        for (const auto& soldier : player.Army->Soldiers)
            for (auto& slot : soldier->SkillSlots) slot.Entity.reset();
    });
    const int soldier = model::ThePlayer().Army.Soldiers().front()->Id();
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(soldier);
    ASSERT_TRUE(RunsUntil([] { return IsAt("SoldierInfo"); }));
    const auto back = scene::SceneObjectTag::GetObject(SceneObjectTagName::SoldierParametersScreenBackButton);
    EXPECT_TRUE(RunsUntil([&] { return TutorialScreen::Instance()->Hand->PointsAt(*back); }));
}

TEST_F(PupilEndToEnd, ThePartAboutTrainingGoesOnAfterAPopupAndComesAgainUntilTheNextBattleBegins) {
    Begin(AllBut({"14_Training"}), [](networking::PlayerDTO& player) {
        for (const auto& soldier : player.Army->Soldiers) soldier->Training->Number = 0;
    });
    const auto isAsked = [] { return TutorialScreen::Instance()->IsMessageVisible(); };
    const auto isShownHow = [] {
        const auto train = scene::SceneObjectTag::GetObject(SceneObjectTagName::SoldierTrainButton);
        return TutorialScreen::Instance()->Hand->PointsAt(*train);
    };
    ASSERT_TRUE(RunsUntil(isAsked));
    for (int i = 0; i < 8; ++i) Step(0.5);  // time to read the message
    DoAsShown();
    ASSERT_TRUE(RunsUntil(isShownHow));
    EXPECT_FALSE(scene::CompositeInputManager::Instance()->IsDisabled());
    ui::ShowShop();
    for (int i = 0; i < 8; ++i) Step(0.5);
    EXPECT_FALSE(isShownHow());
    ui::PopupManager::HideActivePopups();
    EXPECT_TRUE(RunsUntil(isShownHow));
    Input::QueueEvent({.What = InputEvent::Kind::Back});
    ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
    EXPECT_TRUE(RunsUntil(isAsked));
    model::ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(RunsUntil([] { return GameContext::Find<battle::BattleLocation>() != nullptr; }));
    GameContext::Get<battle::BattleLocation>().LeaveBattle();
    ASSERT_TRUE(RunsUntil([] { return IsAt("HQRoom"); }));
    EXPECT_FALSE(RunsUntil(isAsked));
}

/// One rocket is enough for the two enemies of the second wave. In the first wave it would be wasted.
TEST_F(PupilEndToEnd, ThePartAboutAirStrikesWaitsForTheSecondWave) {
    Begin(AllBut({"3-1_1stBattle"}), [](auto&) {});
    model::ThePlayer().Campaign.InitiateBattle();
    const auto isAsked = [] { return TutorialScreen::Instance()->IsMessageVisible(); };
    ASSERT_TRUE(IsPrepared());
    for (int i = 0; i < 4; ++i) Step(0.5);
    EXPECT_FALSE(isAsked());
    ui::MenuScreensController::GetScreen<battle::BattleSetupScreen>().Fight();
    EXPECT_TRUE(RunsUntil(isAsked));
    EXPECT_TRUE(IsPrepared());
}

/// The player may buy another improvement than the one that the tutorial points at.
TEST_F(PupilEndToEnd, AfterTheFirstImprovementThePlayerIsCalledBackFromEveryRoom) {
    using enum scene::MilitaryBaseCameraAnchorId;
    for (const auto room : {Warehouse, Hospital, Gym}) {
        Begin(AllBut({"13-2_Builder", "14_Training"}), [](auto&) {});
        scene::MilitaryBaseCameraManager::Instance()->TravelTo(room);
        EXPECT_TRUE(RunsUntil([] {
            return TutorialScreen::Instance()->IsMessageVisible() && !IsAt("HQRoom");
        })) << EnumName(room);
    }
}

TEST_F(PupilEndToEnd, InTheThirdBattleThePlayerMayChooseTargetsDuringTheMessage) {
    Begin(AllBut({"11_3rdBattle"}), [](auto&) {});
    model::ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    ASSERT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->IsMessageVisible(); }));
    EXPECT_FALSE(scene::CompositeInputManager::Instance()->IsDisabled());
    const auto hasPointedAfter = [this](int halfSeconds) {
        for (; halfSeconds > 0; --halfSeconds) Step(0.5);
        return TutorialScreen::Instance()->Hand->Picture->Alpha > 0;
    };
    EXPECT_FALSE(hasPointedAfter(12));
    Hand.Tap({640, 100});
    EXPECT_FALSE(hasPointedAfter(12)) << "the player still decides";
    EXPECT_TRUE(hasPointedAfter(8));
    Hand.Tap({640, 100});
    EXPECT_FALSE(hasPointedAfter(1));
    ui::MenuScreensController::GetScreen<battle::BattleSetupScreen>().FightButton->Click.Raise();
    Step();
    EXPECT_FALSE(model::ThePlayer().IsTutorialPartLeft("11_3rdBattle")) << "he need not wait for the hand";
}

TEST_F(PupilEndToEnd, AfterARestartDuringTheFirstTrainingTheHandStillGivesAdvice) {
    Begin(AllBut({"15_SpeedUpTraining"}), [](auto&) {});
    Hand.Tap({640, 500});
    EXPECT_TRUE(RunsUntil([] { return TutorialScreen::Instance()->Hand->DueGesture().has_value(); }));
    EXPECT_TRUE(model::ThePlayer().IsTutorialPartLeft("15_SpeedUpTraining"));
}

/// Only the first trainings can be ended for free.
TEST_F(PupilEndToEnd, TheTutorialDoesNotForceThePlayerToEndATrainingForGold) {
    const auto learnt = AllBut({"15_SpeedUpTraining", "16_Conclusion", "16-1_Conclusion", "9-1_Items"});
    Begin(learnt, [](networking::PlayerDTO& player) {
        player.Army->Soldiers.resize(2);
        TakeCards(player, false);
        networking::SoldierDTO& soldier = *player.Army->Soldiers.front();
        soldier.Status = SoldierStatus::Training;
        soldier.Training->Timer = New<QuickTimer>();
        soldier.Training->Timer->Start(TimeSpan::Hours(5), UtcNow());
    });
    for (int n = 0; n < 4; ++n) Step(0.5);
    EXPECT_FALSE(TutorialScreen::Instance()->IsMessageVisible()) << "the conclusion comes after this lesson";
    scene::MilitaryBaseCameraManager::Instance()->TravelTo(scene::MilitaryBaseCameraAnchorId::Gym);
    ASSERT_TRUE(RunsUntil([] { return IsAt("GYMOverview"); }));
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(
        model::ThePlayer().Army.Soldiers().front()->Id());
    ASSERT_TRUE(
        RunsUntil([] { return IsAt("GymSoldierInfo") && TutorialScreen::Instance()->Hand->DueGesture(); }));
    EXPECT_FALSE(scene::CompositeInputManager::Instance()->IsDisabled());
    for (int i = 0; i < 8; ++i) Step(0.5);  // time to read the message
    Input::QueueEvent({.What = InputEvent::Kind::Back});
    EXPECT_TRUE(RunsUntil([] { return !model::ThePlayer().IsTutorialPartLeft("15_SpeedUpTraining"); }));
}

TEST(AuthoredLessons, UseOnlyExistingLocationsMissionsAndTexts) {
    const Ref<configuration::ClientConfig> document = configuration::ReadAuthoredDocument();
    const configuration::GameConfigProvider rules(document);
    const std::vector<std::string_view> places = AllLocations();
    const auto expectPlace = [&](const std::string& place) {
        EXPECT_TRUE(std::ranges::count(places, place) > 0) << "There is no location " << place;
    };
    const auto checkParameters = [&](const std::vector<configuration::TutorialParameter>& parameters) {
        for (const auto& each : parameters) {
            if (each.Name == configuration::TutorialParameterName::LocationName)
                expectPlace(each.ValueString);
            if (each.Name == configuration::TutorialParameterName::CampaignMissionId)
                EXPECT_GE(rules.GetMissionIndex(each.ValueString), 0) << each.ValueString;
        }
    };
    const std::function<void(const TutorialActionCondition&)> check =
        [&](const TutorialActionCondition& condition) {
            for (const auto& each : condition.InnerConditions) check(each);
            checkParameters(condition.Parameters);
        };
    auto opening = configuration::ReadAuthored<std::vector<configuration::TutorialPartConfig>>("GameOpening");
    for (const auto& [file, lessons] : {std::pair("TutorialConfig", &document->TutorialConfig),
                                        {"ContextTutorialConfig", &document->ContextTutorialConfig},
                                        {"GameOpening", &opening}})
        for (const auto& lesson : *lessons) {
            SCOPED_TRACE(std::string(file) + ".json: " + lesson.Name);
            check(lesson.StartCondition);
            check(lesson.SkipCondition);
            for (const auto& step : lesson.Steps) {
                checkParameters(step.WaitUserAction.Parameters);
                for (const std::string& place : step.WaitUserAction.RequiredLocations) expectPlace(place);
                const std::string& key = step.Message.MessageKey;
                EXPECT_TRUE(key.empty() || ui::Loc::IsKeyExists("Tutorial", key))
                    << "texts/en/Tutorial.json lacks " << key;
            }
        }
    for (const auto& advice : document->ContextAdvicesConfig->ContextAdvices) {
        SCOPED_TRACE("ContextAdvicesConfig.json");
        check(advice.ShowCondition);
    }
}

}  // namespace
}  // namespace kestrova::tutorial
