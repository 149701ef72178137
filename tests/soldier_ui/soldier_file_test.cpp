#include "configuration/game_config_provider.h"
#include "engine/animation/animator.h"
#include "engine/render/renderers.h"
#include "foundation/battle/disposition.h"
#include "foundation/constants.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/soldier_classes.h"
#include "local_server/battle/fight.h"
#include "local_server/soldiers.h"
#include "model/army/army_news.h"
#include "model/player/authorized_player_prefs.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "scene/cameras/military_base_camera_manager.h"
#include "scene/scene_object_tag.h"
#include "scene/soldiers/soldier_assembler.h"
#include "soldier_ui/soldier_parameters_screen.h"
#include "base/slots/soldier_slots_navigation_controller.h"
#include "soldier_ui/evolution/popup_evolution_in_progress.h"
#include "soldier_ui/levels/popup_level_up.h"
#include "soldier_ui/training/popup_training.h"
#include "soldier_ui/troopers/troopers_list_screen.h"
#include "tests/base/base_scene_fixture.h"
#include "tests/engine/finger.h"
#include "tests/engine/screen_shapes.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/rewards/popup_confirm_action_for_reward.h"
#include "ui/show/attention.h"
#include "ui/show/skills.h"
#include "ui/show/soldiers.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

#include <set>

namespace kestrova::soldier_ui {
namespace {

using testing::ElementsAre;

TEST(TrainPointsDistribution, EachStepOfAParameterCostsOnePointMore) {
    using enum BaseParameter;
    TrainPointsDistribution points(10, {{HealthPoints, 2}, {Attack, 3}, {Defense, 0}, {Accuracy, 0}});
    EXPECT_EQ(points.TrainingPointsUsed(), 9);
    EXPECT_TRUE(points.CanIncreaseParameter(Defense));
    EXPECT_FALSE(points.CanIncreaseParameter(HealthPoints)) << "it would cost 3 more";
    points.IncrementParameterIncreaseValue(Defense);
    EXPECT_FALSE(points.CanIncreaseParameter(Accuracy)) << "all are spent";
    EXPECT_THROW(points.CanIncreaseParameter(Speed), ArgumentError);
    EXPECT_THROW(TrainPointsDistribution(9, points.GetParametersIncreaseDistribution()), ArgumentError);
    EXPECT_EQ(TrainPointsDistribution(9, {{Attack, 2}}).TrainingPointsUsed(), 3)
        << "the others stay as they are";
}

TEST(SkillsProgress, TheFirstRowHasAllSkillsThatTheSoldierCanFindNow) {
    configuration::ClientConfig::SetCurrent(New(FromJson<configuration::ClientConfig>(
        R"({"SoldierClassesConfig":[{"SoldierClass":6,"AvailableSkills":[
        {"Skill":208,"DropWeight":1,"SoldierLevelRequired":5},{"Skill":209,"DropWeight":1,"SoldierLevelRequired":7},
        {"Skill":203,"DropWeight":1,"SoldierLevelRequired":1},{"Skill":204,"DropWeight":0,"SoldierLevelRequired":1},
        {"Skill":210,"DropWeight":1,"SoldierLevelRequired":10}]}]})")));
    std::string text;
    for (const SkillsOfLevel& row : GetSkillsByLevel(SoldierClass::Trooper, 5)) {
        text += std::to_string(row.SoldierLevel) + ":";
        for (const auto& each : row.Skills) text += " " + EnumName(each.Skill);
        text += "; ";
    }
    EXPECT_EQ(text, "5: Rage Hardy; 7: Compass; 10: RevolutionaryBeret; ");
}

/// The base with soldiers that a test can change before they arrive.
class SoldierFileTest : public base::BaseSceneTest {
protected:
    using Soldiers = std::vector<Ref<networking::SoldierDTO>>;
    void Enter(int count, const std::function<void(const Soldiers&, networking::PlayerDTO&)>& prepare) {
        const auto dto = networking::WirePlayer();
        for (int id = 1; id <= count; ++id) {
            dto->Army->Soldiers.push_back(networking::WireSoldier(id));
            dto->Army->Soldiers.back()->IsFighter = id <= 6;
            dto->Army->Soldiers.back()->FightingSquadIndex = id - 1;
        }
        base::AddRooms(*dto);
        prepare(dto->Army->Soldiers, *dto);
        Receive(dto);
        Game.LoadScene("MilitaryBase");
        Settle();
    }
    /// As Enter, with the tutorial about trainings completed and enough money for everything.
    void EnterRich(int count, const std::function<void(const Soldiers&, networking::PlayerDTO&)>& prepare) {
        model::LoginSucceededEventArgs login;
        login.ProfileData = ToEntity(*networking::WirePlayer());
        Authorization.LoginSucceeded.Raise(login);
        Enter(count, [&](const Soldiers& soldiers, networking::PlayerDTO& player) {
            player.TutorialProgress = {"13_Builder"};
            player.Money->Virtual = player.SoldierXP = 1'000'000;
            prepare(soldiers, player);
        });
    }
    Finger Hand{Game};
    static void Click(const Component& part) { part.Object().Get<Button>()->Click.Raise(); }
    static glm::vec2 PlaceOf(const Component& part) {
        return Ui::Get().ToPixels(glm::vec2(part.Object().World().Position));
    }
    static SoldierParametersScreen& File() {
        return ui::MenuScreensController::GetScreen<SoldierParametersScreen>();
    }
    static Ref<QuickTimer> Running(int hours) {
        const Ref<QuickTimer> timer = New<QuickTimer>();
        timer->Start(TimeSpan::Hours(hours));
        return timer;
    }
    static void Hurt(networking::SoldierDTO& soldier) {
        soldier.Status = SoldierStatus::Healing;
        soldier.Wound->Name = WoundName::Serious;
        soldier.Wound->Timer = Running(48);
    }
};

TEST_F(SoldierFileTest, AWoundedSoldierIsHealedForGoldAfterAConfirmation) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.Money->Real = 5000;
        Hurt(*soldiers[0]);
    });
    ui::ShowSoldier(1);
    const SoldierStatsPresenter& stats = *File().StatsPresenter;
    EXPECT_FALSE(stats.Employment->Object().IsActive());
    EXPECT_FALSE(File().InfoPresenter->TrainingButton->Object().IsActive());
    stats.StateProgress->BuyoutButtonClick.Raise();
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(question->IsActive()) << "so much gold needs a second thought";
    EXPECT_THAT(question->Message->Text, testing::HasSubstr(" gold"));
    question->PriceButton->Get<Button>()->Click.Raise();
    networking::SoldierOperationDTO healed;
    healed.Soldier = networking::WireSoldier(1);
    EXPECT_EQ(Answer(healed), "PUT /api/soldiers/1/healing/complete");
    EXPECT_TRUE(stats.Employment->Object().IsActive());
}

/// The sum of a parameter's text: "322 [A6DE5A]+55[-]" is 377.
int Total(const ui::UISoldierParameterControl& row) {
    const std::string& text = row.Value->Text;
    const std::size_t gain = text.find('+');
    return std::stoi(text) + (gain == text.npos ? 0 : std::stoi(text.substr(gain)));
}

TEST_F(SoldierFileTest, ParametersWithACardAreThoseOfABattle) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    ui::ShowSoldier(1);
    const GameConfigProvider rules;
    const ui::SoldierStatsView& shown = *File().StatsPresenter->Stats;
    Random random(5);
    const auto soldier =
        local_server::MakeRandomSoldier(SoldierClass::Trooper, SoldierGrade::Legendary, 20, 1, random, rules);
    for (const SkillName card : GetWeaponsAndAbilities()) {
        SCOPED_TRACE(EnumName(card));
        soldier->SkillSlots = {{.Index = Constants::SoldierActiveSlotsStartIndex,
                                .Entity = local_server::MakeCard(card, rules.MaxLevel(), rules),
                                .State = SlotState::Unlocked,
                                .ForActive = true}};
        const auto fighter = local_server::ToSoldierInfo(*soldier, Camp::Attacker, rules);
        BattleInfo info;
        info.PlaceSquad(SquadInfo::Make("", Camp::Attacker, 0, 0), {fighter}, DefaultDispositionManager());
        local_server::Fight fight(info, rules, 1);
        local_server::Combatant& his = fight.Combatants.front();
        his.Cards.ForAllies.clear();  // cards for allies depend on the squad
        GiveBonuses(fight, his);
        File().StatsPresenter->ShowBattleSoldier(
            networking::CreateSoldierBattleResultData(*fighter, nullptr));
        EXPECT_EQ(Total(*shown.Health), his.Body.MaxHealth);
        EXPECT_EQ(Total(*shown.Attack), his.Body.Attack);
        EXPECT_EQ(Total(*shown.Defense), his.Body.Defense);
        EXPECT_EQ(Total(*shown.Accuracy), his.Body.Accuracy);
        EXPECT_EQ(Total(*shown.Speed), his.Body.Speed);
    }
}

TEST_F(SoldierFileTest, ReturningToASoldiersScreenShowsTheSameSoldier) {
    Enter(3, [](const Soldiers&, networking::PlayerDTO&) {});
    ui::ShowSoldier(2);
    const std::string title = File().FileTitle->Text;
    ui::ShowTroopersList();
    ui::MenuScreensController::Back();
    EXPECT_EQ(File().FileTitle->Text, title);
    Click(*File().InfoPresenter->LevelingButton);
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<PopupLevelUp>());
    ui::PopupManager::HideActivePopups();
    ui::ShowTroopersList();
    const auto army = networking::WirePlayer();
    army->Army->Soldiers = {networking::WireSoldier(1)};
    base::AddRooms(*army);
    Receive(army);
    ui::MenuScreensController::Back();
    Wait(2);
    EXPECT_EQ(Screen(), "RoomScreen") << "the soldier is no longer in the army";
}

TEST_F(SoldierFileTest, ADoubleTapDoesNotSellASoldier) {
    Enter(2, [](const Soldiers&, networking::PlayerDTO&) {});
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirmActionForReward>();
    for (const glm::vec2 pixels : ScreenShapes) {
        Ui::Get().SetScreen(pixels);
        ui::ShowSoldier(1);
        File().StatsTabs->SetActiveTab(int(StatsTab::Settings), true);
        Wait(0.6);
        const SceneObject& button = File().SettingsPresenter->SellSoldierButton->Object();
        const Box box = button.Get<Hitbox>()->LocalBox() + glm::vec2(button.World().Position);
        for (const glm::vec2 part : {glm::vec2(0.1f, 0.1f), {0.9f, 0.1f}, {0.1f, 0.9f}, {0.9f, 0.9f}}) {
            constexpr glm::vec2 strays{0, -40};  // units, towards the question's button
            const glm::vec2 place = glm::mix(box.Min, box.Max, part);
            Hand.Tap(Ui::Get().ToPixels(place));
            Wait(1.5);
            ASSERT_TRUE(question->IsActive()) << pixels.x;
            Hand.Tap(Ui::Get().ToPixels(place + strays));
            ASSERT_EQ(Http.Waiting(), 0u) << pixels.x << ", " << part.x << " " << part.y;
            question->Hide();
            Wait(0.6);
        }
    }
}

TEST_F(SoldierFileTest, ResettingTrainingsAsksWithThePriceFirst) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.Money->Real = 20;
        soldiers[0]->Training->Number = 3;
    });
    ui::ShowSoldier(1);
    File().StatsTabs->SetActiveTab(int(StatsTab::Settings));
    Click(*File().SettingsPresenter->ResetTrainingButton);
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(question->IsActive());
    EXPECT_TRUE(question->PriceButton->IsActive());
    EXPECT_EQ(question->Message->Text, ui::Loc::GetTranslation("MilitaryBase", "ResetTrainingPopupText"))
        << "the free reset was used on another device";
    question->Hide();
    Settle();
    EXPECT_EQ(Http.Waiting(), 0u);
}

TEST_F(SoldierFileTest, AfterAPaidResetTheSoldierCanTrainAnewAtOnce) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.Money->Real = 500;
        soldiers[0]->Training->Number = 3;
    });
    ui::ShowSoldier(1);
    File().StatsTabs->SetActiveTab(int(StatsTab::Settings));
    Click(*File().SettingsPresenter->ResetTrainingButton);
    const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>();
    ASSERT_TRUE(question->PriceButton->IsActive());
    question->PriceButton->Get<Button>()->Click.Raise();
    networking::ResetTrainingsResponseDTO answer;
    answer.Soldier = networking::WireSoldier(1);
    EXPECT_EQ(Answer(answer), "PUT /api/soldiers/1/training/reset");
    const auto training = ui::PopupManager::GetPopup<PopupTraining>();
    EXPECT_TRUE(training->IsActive());
    EXPECT_THAT(training->TrainingsCount->Text, testing::StartsWith("1/"));
}

TEST_F(SoldierFileTest, ASeventhSoldierCannotJoinTheSquad) {
    Enter(7, [](const Soldiers&, networking::PlayerDTO&) {});
    ui::ShowSoldier(7);
    File().StatsPresenter->Employment->ActionClick.Raise();
    Settle();
    EXPECT_EQ(Http.Waiting(), 0u);
    ui::ShowSoldier(2);
    File().StatsPresenter->Employment->ActionClick.Raise();
    Settle();
    EXPECT_EQ(Player->Army.GetSoldier(2)->State(), SoldierState::NotBusy) << "who is in may always leave";
}

TEST_F(SoldierFileTest, ATrainingStartsWhenItsPointsAreSpentAndTheGymHasRoom) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    const int capacity = Player->MilitaryBase.GetCapacity(RoomName::Gym);
    for (const int trainees : {capacity, capacity - 1}) {
        Enter(1 + trainees, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
            player.Money->Virtual = 100'000;
            for (const auto& each : soldiers | std::views::drop(1)) {
                each->Status = SoldierStatus::Training;
                each->Training->Timer = Running(1);
            }
        });
        ui::ShowTrainingPopup(1);
        const PopupTraining& popup = *ui::PopupManager::GetPopup<PopupTraining>();
        EXPECT_EQ(popup.Obstacle->Text == ui::Loc::GetTranslation("Hints", "Hint7"), trainees == capacity)
            << "the player reads it before spending points";
        Click(*popup.StartButton);
        Settle();
        EXPECT_EQ(Http.Waiting(), 0u) << "there are points left";
        const auto& start = *popup.StartButton->Object().Get<scene::SceneObjectTag>();
        while (!popup.PointsSpentLabel->IsActiveSelf()) {
            EXPECT_FALSE(start.FirstTap->Get<Sprite>()->IsGrey) << "there the hand points";
            for (const auto& row : popup.Parameters) Click(*row->IncreaseButton);
        }
        EXPECT_EQ(popup.StartButton->Object().Get<Sprite>()->IsGrey, trainees == capacity);
        Click(*popup.StartButton);
        Settle();
        EXPECT_EQ(Http.Waiting(), trainees == capacity ? 0u : 1u);
    }
}

TEST_F(SoldierFileTest, TheTutorialsHandDistributesAllTrainingPoints) {
    using enum BaseParameter;
    const std::map<int, std::vector<BaseParameter>> trainings{
        {1, {HealthPoints, Attack, Defense, Accuracy, HealthPoints}},
        {5, {Attack}},  // has two more points than the training before, which it repeats first
    };
    for (const auto& [number, way] : trainings) {
        Enter(1, [&](const Soldiers& soldiers, networking::PlayerDTO&) {
            soldiers[0]->Experience = GameConfigProvider().GetExperience(30);
            soldiers[0]->Training->Number = number - 1;
            if (number > 1)
                soldiers[0]->Training->ParametersDistribution = {
                    {HealthPoints, 2}, {Attack, 1}, {Defense, 1}, {Accuracy, 1}};
        });
        ui::ShowTrainingPopup(1);
        const PopupTraining& popup = *ui::PopupManager::GetPopup<PopupTraining>();
        std::vector<BaseParameter> taps;
        while (!popup.PointsSpentLabel->IsActiveSelf() && taps.size() < 10) {
            const auto hand = popup.StartButton->Object().Get<scene::SceneObjectTag>()->FirstTap;
            taps.push_back(hand->GetAbove<UISoldierParameterTrainView>()->TrainedParameter());
            hand->Get<Button>()->Click.Raise();
        }
        EXPECT_EQ(taps, way) << number;
    }
}

TEST_F(SoldierFileTest, ButtonsThatCannotBeUsedAreGreyAndHaveNoBadge) {
    const GameConfigProvider rules;
    const auto last = [&](networking::SoldierDTO& soldier, SoldierGrade grade) {
        soldier.Grade = grade;
        soldier.Experience = rules.GetExperience(rules.GetMaxLevelForGrade(grade));
    };
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    const int places = Player->MilitaryBase.GetCapacity(RoomName::Gym);
    struct Case {
        int Count;
        std::function<void(const Soldiers&, networking::PlayerDTO&)> Prepare;
        std::string Seen;  // buttons of the last soldier's screen: "!" is a badge, brackets mean grey
    };
    const Case cases[] = {
        {1, [](auto&, auto&) {}, "Train! Level up! Leave the squad"},
        {1, [&](auto& all, auto&) { last(*all[0], SoldierGrade::Common); },
         "Train! Promotion! Leave the squad"},
        {1, [&](auto& all, auto&) { last(*all[0], SoldierGrade::Legendary); },
         "Train! (Level up) Leave the squad"},
        {2,
         [&](auto& all, auto& player) {
             last(*all[1], SoldierGrade::Common);
             player.Army->Evolution = New<networking::SoldierEvolutionDTO>();
             player.Army->Evolution->Timer = Running(4);
         },
         "Train! Promotion Leave the squad"},
        {places + 1,
         [](auto& all, auto&) {
             for (const auto& each : all | std::views::take(all.size() - 1)) {
                 each->Status = SoldierStatus::Training;
                 each->Training->Timer = Running(1);
             }
         },
         "Train Level up! Leave the squad"},
        {7, [](auto&, auto&) {}, "Train! Level up! (To the squad)"},
    };
    for (const Case& each : cases) {
        EnterRich(each.Count, each.Prepare);
        ui::ShowSoldier(each.Count);
        const auto describe = [](const Button& button, const std::string& text) {
            return button.Object().Get<Sprite>()->IsGrey ? "(" + text + ")" : text;
        };
        const SoldierInfoPresenter& info = *File().InfoPresenter;
        const UISoldierEmploymentControl& employment = *File().StatsPresenter->Employment;
        EXPECT_EQ(info.CurrentLevel->Text, std::to_string(Player->Army.GetSoldier(each.Count)->Data().Level));
        EXPECT_EQ(describe(*info.TrainingButton, "Train") + (info.TrainingBadge->IsActive() ? "! " : " ") +
                      describe(*info.LevelingButton, info.LevelingCaption->Text) +
                      (info.LevelingBadge->IsActive() ? "! " : " ") +
                      describe(*employment.ActionButton, employment.ActionCaption->Text),
                  each.Seen);
    }
}

TEST_F(SoldierFileTest, ABossHasHisOwnName) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    ui::SoldierIdentityInfoView& identity = *File().InfoPresenter->Identity;
    model::AbstractSoldierData enemy;
    enemy.FullName = {.FirstName = "Hugo", .LastName = "Hale"};
    for (const auto& [soldierClass, name] :
         {std::pair(SoldierClass::BossMain, "Drovask"), std::pair(SoldierClass::EnemyNinja, "Hugo Hale")}) {
        enemy.Class = soldierClass;
        identity.Show(enemy);
        EXPECT_EQ(identity.SoldierName->Text, name);
        EXPECT_NE(identity.ClassName->Text, name);
    }
}

TEST_F(SoldierFileTest, ADoubleTapThatHealsASoldierKeepsHimInTheSquad) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.Money->Real = 100;
        Hurt(*soldiers[0]);
        soldiers[0]->Wound->Timer = Running(1);
    });
    ui::ShowTroopersList();
    Wait(0.5);
    const UISoldierStateControl& state =
        *ui::MenuScreensController::GetScreen<TroopersListScreen>().Rows->GetBelow<UISoldierStateControl>();
    const glm::vec2 place = PlaceOf(*state.BuyButton) - glm::vec2(90, 0);
    Hand.Tap(place);
    Settle();
    networking::SoldierOperationDTO healed;
    healed.Soldier = networking::WireSoldier(1);
    healed.Soldier->IsFighter = true;
    EXPECT_EQ(Answer(healed), "PUT /api/soldiers/1/healing/complete");
    for (const bool hasSeenIt : {false, true}) {
        Wait(hasSeenIt ? 3 : 0.6);
        Hand.Tap(place);
        EXPECT_EQ(state.ActionCaption->Object().Local().Scale.x > 1, !hasSeenIt)
            << "the caption jumps if a tap was ignored";
        Settle();
        EXPECT_EQ(Http.Waiting(), hasSeenIt ? 1u : 0u);
    }
}

TEST_F(SoldierFileTest, ATapToHealASoldierWhoRecoversJustThenKeepsHimInTheSquad) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO&) {
        Hurt(*soldiers[0]);
        soldiers[0]->Wound->Timer = Running(1);
    });
    ui::ShowTroopersList();
    Wait(1);
    const UISoldierStateControl& state =
        *ui::MenuScreensController::GetScreen<TroopersListScreen>().Rows->GetBelow<UISoldierStateControl>();
    const glm::vec2 place = PlaceOf(*state.BuyButton);
    Player->Army.GetSoldier(1)->SendCompleteHealingRequest();
    networking::SoldierOperationDTO healed;
    healed.Soldier = networking::WireSoldier(1);
    healed.Soldier->IsFighter = true;
    Answer(healed);
    Click(*state.BuyButton->Object().Get<Button>());
    EXPECT_EQ(Http.Waiting(), 0u) << "the finger came down before he recovered";
    for (const bool hasSeenIt : {false, true}) {
        Hand.Tap(place);
        Settle();
        EXPECT_EQ(Http.Waiting(), hasSeenIt ? 1u : 0u);
        Wait(0.7);
    }
}

TEST_F(SoldierFileTest, BusySoldiersHaveNoLevelUpBadgeInTheList) {
    EnterRich(3, [](const Soldiers& soldiers, networking::PlayerDTO&) {
        Hurt(*soldiers[0]);
        soldiers[1]->Status = SoldierStatus::Training;
        soldiers[1]->Training->Timer = Running(1);
    });
    ui::ShowTroopersList();
    Wait(0.1);
    std::vector<bool> invites;
    for (const auto& row :
         ui::MenuScreensController::GetScreen<TroopersListScreen>().Rows->GetAllBelow<TroopersListRow>())
        if (row->Soldier()) invites.push_back(row->LevelingBadge->IsActive());
    EXPECT_THAT(invites, ElementsAre(false, false, true));
}

TEST_F(SoldierFileTest, RepeatedTapsForLevelsDoNotStartAPromotion) {
    const GameConfigProvider rules;
    const int last = rules.GetMaxLevelForGrade(SoldierGrade::Common);
    Enter(1, [&](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.SoldierXP = 1'000'000;
        soldiers[0]->Experience = rules.GetExperience(last - 1);
    });
    ui::ShowLevelUpPopup(1);
    Wait(0.5);
    const glm::vec2 place =
        PlaceOf(*ui::PopupManager::GetPopup<PopupLevelUp>()->LevelUpButton) - glm::vec2(60, 0);
    const auto tap = [&] {
        Hand.Tap(place);
        Settle();
        return Http.Waiting();
    };
    EXPECT_EQ(tap(), 1u);
    networking::SoldierOperationDTO answer;
    answer.Soldier = networking::WireSoldier(1);
    answer.Soldier->Experience = rules.GetExperience(last);
    Answer(answer);
    ASSERT_TRUE(ui::PopupManager::IsPopupActive<PopupGradeUp>());
    for (int taps = 0; taps < 3; ++taps) {
        Wait(0.5);
        EXPECT_EQ(tap(), 0u);
    }
    Wait(2);
    EXPECT_EQ(tap(), 1u) << "the promotion's price has been visible long enough";
}

TEST_F(SoldierFileTest, LevelsCanBeBoughtUntilTheGradesLastOneAndThenThePromotionOpens) {
    const GameConfigProvider rules;
    const int last = rules.GetMaxLevelForGrade(SoldierGrade::Common);
    Enter(1, [&](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.SoldierXP = 1'000'000;
        player.Money->Real = 1'000;
        soldiers[0]->Experience = rules.GetExperience(last - 2);
    });
    ui::ShowLevelUpPopup(1);
    Wait(0.5);
    const glm::vec2 toTheRight{60, 0};  // on this side the price in gold appears afterwards
    const glm::vec2 place = PlaceOf(*ui::PopupManager::GetPopup<PopupLevelUp>()->LevelUpButton) + toTheRight;
    const auto rise = [&](int level) {
        Hand.Tap(place);
        Settle();
        networking::SoldierOperationDTO answer;
        answer.Soldier = networking::WireSoldier(1);
        answer.Soldier->Experience = rules.GetExperience(level);
        answer.SoldierXP = 1'000'000;
        return Answer(answer);
    };
    EXPECT_EQ(rise(last - 1), "POST /api/army/soldiers/1/levelup");
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<PopupLevelUp>());
    EXPECT_EQ(ui::PopupManager::GetPopup<PopupLevelUp>()->Caption->Text, Format("To level {0}", last))
        << "the one that the button sells now";
    rise(last);
    EXPECT_GT(ui::PopupManager::GetPopup<PopupGradeUp>()->Level->Object().Local().Scale.x, 1)
        << "the last one falls into its place, too";
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<PopupLevelUp>());
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<PopupGradeUp>());
    model::ThePlayer().Resources.Add({.Money = {1'000, 0}});
    for (const bool hasSeenIt : {false, true}) {
        Wait(hasSeenIt ? 2.6 : 1.2);
        Hand.Tap(place + toTheRight);  // the next tap never hits exactly the same point
        Settle();
        EXPECT_EQ(Http.Waiting(), hasSeenIt ? 1u : 0u) << "gold, no longer experience";
    }
    EXPECT_EQ(Http.Requests.back().Url, "http://game/api/army/soldiers/1/gradeup");
}

TEST_F(SoldierFileTest, ThreeTapsASecondBuyThreeLevels) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO& player) { player.SoldierXP = 1'000'000; });
    ui::ShowLevelUpPopup(1);
    Wait(0.5);
    const auto& button = ui::PopupManager::GetPopup<PopupLevelUp>()->LevelUpButton->Object().Get<Button>();
    int clicks = 0;
    const Connection connection = button->Click.Connect([&] { ++clicks; });
    for (int i = 0; i < 3; ++i) {
        Hand.Tap(PlaceOf(*button));
        Wait(0.25);
    }
    EXPECT_EQ(clicks, 3);
}

TEST_F(SoldierFileTest, RepeatedTapsThroughFreeTrainingsDoNotPayForOne) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.Money->Virtual = 100'000;
        soldiers[0]->Experience = GameConfigProvider().GetExperience(20);
        soldiers[0]->FreeTrainingsCount = 2;
        soldiers[0]->Training->Number = 1;
        soldiers[0]->Training->ParametersDistribution = {
            {BaseParameter::Attack, 3}};  // spends all points of the next trainings
    });
    ui::ShowTrainingPopup(1);
    const PopupTraining& popup = *ui::PopupManager::GetPopup<PopupTraining>();
    networking::SoldierOperationDTO trained;
    trained.Soldier = networking::WireSoldier(1);
    Wait(0.5);
    const auto start = [&] {
        Hand.Tap(PlaceOf(*popup.StartButton));
        Settle();
        return Http.Waiting();
    };
    for (int free = 0; free < 2; ++free) {
        EXPECT_EQ(popup.TrainingPrice->Amount->Text, "Free");
        ASSERT_EQ(start(), 1u);
        EXPECT_TRUE(Answer(trained).starts_with("PUT /api/soldiers/1/training/free"));
    }
    EXPECT_TRUE(popup.Paid->IsActiveSelf());
    Wait(1.2);
    EXPECT_EQ(start(), 0u) << "the price has just appeared";
    Wait(2);
    EXPECT_EQ(start(), 1u);
}

TEST_F(SoldierFileTest, TheTrainingPopupClosesWhenALoginBringsTheLastTraining) {
    const int last = GameConfigProvider().GetMaxTrainingNumber(1);
    for (const int trainings : {last - 1, last}) {
        Ref<networking::PlayerDTO> dto;
        Enter(1, [&](const Soldiers&, networking::PlayerDTO& player) { dto = New(player); });
        ui::ShowTrainingPopup(1);
        dto->Army->Soldiers[0]->Training->Number = trainings;
        Receive(dto);
        model::LoginSucceededEventArgs login;
        login.ProfileData = ToEntity(*dto);
        Authorization.LoginSucceeded.Raise(login);
        EXPECT_EQ(ui::PopupManager::IsPopupActive<PopupTraining>(), trainings < last);
    }
}

TEST_F(SoldierFileTest, ALoginUpdatesThePriceOfTheNextLevel) {
    const GameConfigProvider rules;
    Enter(1, [&](const Soldiers& soldiers, networking::PlayerDTO&) {
        soldiers[0]->Experience = rules.GetExperience(2);
    });
    const auto bring = [&](int level) {
        model::ArmyData army;
        army.Soldiers = {Player->Army.Soldiers()[0]->Data()};
        army.Soldiers[0].Level = level;
        army.Soldiers[0].Experience = rules.GetExperience(level);
        Player->Army.UpdateArmyData(army);
    };
    ui::ShowLevelUpPopup(1);
    const PopupLevelUp& popup = *ui::PopupManager::GetPopup<PopupLevelUp>();
    bring(4);
    EXPECT_EQ(popup.LevelUpButton->Amount->Text,
              std::to_string(rules.GetExperience(5) - rules.GetExperience(4)));
    EXPECT_EQ(popup.Experience->Level->Text, "4");
    bring(rules.GetMaxLevelForGrade(SoldierGrade::Common));
    EXPECT_FALSE(popup.IsActive()) << "the grade has no more levels";
}

TEST_F(SoldierFileTest, OnlyOneEvolutionCanRunAtATime) {
    Enter(2, [](const Soldiers&, networking::PlayerDTO& player) {
        player.Money->Real = 5000;
        const Ref<networking::SoldierEvolutionDTO> evolution = New<networking::SoldierEvolutionDTO>();
        evolution->SoldierId = 1;
        evolution->Timer = Running(4);
        player.Army->Evolution = evolution;
    });
    StartEvolution({.SoldierId = 2});
    const PopupEvolutionInProgress& popup = *ui::PopupManager::GetPopup<PopupEvolutionInProgress>();
    ASSERT_TRUE(popup.IsActive());
    Click(*popup.CurrentEvolution->BuyButton);
    EXPECT_FALSE(popup.IsActive());
    Settle();
    EXPECT_EQ(Http.Requests.back().Url, "http://game/api/army/evolution/complete");
    networking::ArmyOperationDTO risen;
    risen.Army = networking::WirePlayer()->Army;
    risen.Army->Soldiers = {networking::WireSoldier(1), networking::WireSoldier(2)};
    Answer(risen);
    EXPECT_EQ(Http.Requests.back().Url, "http://game/api/army/soldiers/2/gradeup/start");
}

TEST_F(SoldierFileTest, TwoTapsThatStartAPromotionDoNotPayForIt) {
    const GameConfigProvider rules;
    Enter(2, [&](const Soldiers& soldiers, networking::PlayerDTO& player) {
        player.Money->Real = 5000;
        const Ref<networking::SoldierEvolutionDTO> evolution = New<networking::SoldierEvolutionDTO>();
        evolution->SoldierId = 1;
        evolution->Timer = Running(4);
        player.Army->Evolution = evolution;
        soldiers[1]->Experience = rules.GetExperience(rules.GetMaxLevelForGrade(SoldierGrade::Common));
    });
    ui::ShowGradeUpPopup(2);
    Wait(0.5);
    const glm::vec2 toTheRight{100, 0};  // on this side a price appears afterwards
    const glm::vec2 place = PlaceOf(*ui::PopupManager::GetPopup<PopupGradeUp>()->RankUpButton) + toTheRight;
    const auto tap = [&](glm::vec2 at) {
        Hand.Tap(at);
        Settle();
        return Http.Waiting();
    };
    EXPECT_EQ(tap(place), 0u);
    const PopupEvolutionInProgress& popup = *ui::PopupManager::GetPopup<PopupEvolutionInProgress>();
    ASSERT_TRUE(popup.IsActive());
    for (const double pause : {0.5, 1.}) {
        Wait(pause);
        EXPECT_EQ(tap(place), 0u);
    }
    EXPECT_EQ(tap(PlaceOf(*popup.NewEvolution->BuyButton)), 1u);
}

TEST_F(SoldierFileTest, AWaitingEvolutionOfAFullyGrownCardShowsItsNextGrade) {
    const SkillGrade next = SkillGrade::Uncommon;
    Enter(2, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        const Ref<networking::SoldierEvolutionDTO> evolution = New<networking::SoldierEvolutionDTO>();
        evolution->SoldierId = 1;
        evolution->Timer = Running(4);
        player.Army->Evolution = evolution;
        soldiers[1]->SkillSlots.push_back(
            {.Index = 0,
             .Entity = SkillData{.Name = SkillName::Hardy,
                                 .Value = GameConfigProvider().GetMaxPointsForGrade(SkillGrade::Common)}});
    });
    StartEvolution({.SoldierId = 2, .SkillSlotId = 0});
    const auto popup = ui::PopupManager::GetPopup<PopupEvolutionInProgress>();
    ASSERT_TRUE(popup->IsActive());
    const model::Skill& after = *popup->NewEvolution->RightSkill->Skill();
    EXPECT_EQ(after.Grade(), next);
    EXPECT_EQ(after.LevelInGrade(), 1);
}

TEST_F(SoldierFileTest, TheListShowsARunningPromotionAndWhatCanBeEndedForFree) {
    Enter(3, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        const Ref<networking::SoldierEvolutionDTO> evolution = New<networking::SoldierEvolutionDTO>();
        evolution->SoldierId = 1;
        evolution->Timer = Running(4);
        player.Army->Evolution = evolution;
        soldiers[1]->Status = SoldierStatus::Training;
        soldiers[1]->Training->Timer->Start(TimeSpan::Seconds(1));
        soldiers[2]->Status = SoldierStatus::Training;
        soldiers[2]->Training->Timer = Running(10);
    });
    ui::ShowTroopersList();
    Wait(0.1);
    const auto rows =
        ui::MenuScreensController::GetScreen<TroopersListScreen>().Rows->GetAllBelow<TroopersListRow>();
    EXPECT_TRUE(rows[0]->EvolutionProgress->Object().IsActive());
    EXPECT_FALSE(rows[0]->StarsPlace->IsActive());
    EXPECT_TRUE(rows[1]->StarsPlace->IsActive());
    EXPECT_EQ(rows[1]->StateControl->BuyButton->Amount->Text,
              ui::Loc::GetTranslation("PopupShop", "FreeProductPrice"));
    const auto ground = [&](std::size_t row) {
        return rows[row]->StateControl->BuyButton->Object().Get<Sprite>()->Image;
    };
    EXPECT_EQ(ground(1), "button_green");
    EXPECT_EQ(ground(2), "button_steel") << "green would look like the button for the squad, and cost gold";
    const std::string& price = rows[2]->StateControl->BuyButton->Amount->Text;
    const std::string atFirst = price;
    const ManualClock later(UtcNow() + TimeSpan::Hours(9));
    Wait(0.1);
    EXPECT_NE(price, atFirst);
    EXPECT_EQ(price, Player->Army.GetSoldier(3)->Data().Training->PriceToComplete().Formatted);
}

TEST_F(SoldierFileTest, ThePromotionIsClosedIfTheSoldierHasLeftTheArmyOnAnotherDevice) {
    const auto hasLastLevel = [](const Soldiers& soldiers, networking::PlayerDTO&) {
        soldiers.back()->Experience = 1'000'000;
    };
    Enter(2, hasLastLevel);
    ui::ShowGradeUpPopup(2);
    const auto login = networking::WirePlayer();
    login->Army->Soldiers = {networking::WireSoldier(1), networking::WireSoldier(2)};
    hasLastLevel(login->Army->Soldiers, *login);
    for (const bool isHere : {true, false}) {
        if (!isHere) login->Army->Soldiers.pop_back();
        Receive(login);
        EXPECT_EQ(ui::PopupManager::IsPopupActive<PopupGradeUp>(), isHere);
    }
}

TEST_F(SoldierFileTest, APromotedSoldierChangesHisClothesWhileHisScreenIsHidden) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO& player) { player.Money->Real = 50'000; });
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(1);
    Wait(0.6);
    const auto slot = base::PlayerSoldierSlotsController::Instance()->GetSlotWithSoldier(1);
    const auto cloth = [&slot] { return slot->Avatar()->Get<SkinnedMeshRenderer>()->Materials.at(0); };
    const auto before = cloth();
    const glm::vec3 eye = Camera::Main()->Object().World().Position;
    ui::ShowGradeUpPopup(1);
    Click(*ui::PopupManager::GetPopup<PopupGradeUp>()->InstantRankUpButton);
    networking::SoldierOperationDTO answer;
    answer.Soldier = networking::WireSoldier(1);
    answer.Soldier->Grade = SoldierGrade::Uncommon;
    answer.Soldier->IsFighter = true;
    answer.Soldier->FightingSquadIndex = 0;
    EXPECT_EQ(Answer(answer), "POST /api/army/soldiers/1/gradeup");
    Player->Army.Updated.Raise();
    Wait(0.3);
    EXPECT_EQ(cloth(), before) << "the light is still to come";
    Wait(0.6);
    EXPECT_LT(RectOf(*File().Root)->Alpha, 0.1f) << "the file makes room";
    EXPECT_TRUE(ui::IsPlayerBusy());
    Wait(3);
    EXPECT_FALSE(ui::IsPlayerBusy());
    EXPECT_EQ(RectOf(*File().Root)->Alpha, 1);
    EXPECT_NE(cloth(), before);
    EXPECT_LT(glm::distance(Camera::Main()->Object().World().Position, eye), 0.01f);
}

TEST_F(SoldierFileTest, AWoundedSoldierIsPromotedLyingInBed) {
    Enter(1, [](const Soldiers& soldiers, networking::PlayerDTO&) { Hurt(*soldiers[0]); });
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(1);
    Wait(0.6);
    const auto headHeight = [] {
        const auto slot = base::PlayerSoldierSlotsController::Instance()->GetSlotWithSoldier(1);
        for (const auto& each : slot->Avatar()->GetAllBelow<MeshRenderer>())
            if (each->Object().Name == "Bandage") return each->Object().World().Position.y;
        return 0.f;
    };
    const float lying = headHeight();
    Player->Army.InstantlyGradeUpSoldier(1);
    networking::SoldierOperationDTO answer;
    answer.Soldier = networking::WireSoldier(1);
    answer.Soldier->Grade = SoldierGrade::Uncommon;
    Hurt(*answer.Soldier);
    Answer(answer);
    for (int tenths = 0; tenths < 40; ++tenths) {
        Wait(0.1);
        ASSERT_NEAR(headHeight(), lying, 0.1f) << tenths;
    }
    EXPECT_EQ(model::ArmyNews::GetSeenGrade(*Player->Army.GetSoldier(1)), SoldierGrade::Uncommon);
}

TEST_F(SoldierFileTest, ASoldiersScreenIsVisibleAgainAfterAnInterruptedPromotion) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(1);
    Wait(0.6);
    Player->Army.InstantlyGradeUpSoldier(1);
    networking::SoldierOperationDTO answer;
    answer.Soldier = networking::WireSoldier(1);
    answer.Soldier->Grade = SoldierGrade::Uncommon;
    Answer(answer);
    Wait(0.2);
    EXPECT_EQ(RectOf(*File().Root)->Alpha, 0);
    ui::ShowTroopersList();
    ui::MenuScreensController::Back();
    Wait(5);  // the promotion is shown now
    EXPECT_EQ(RectOf(*File().Root)->Alpha, 1);
}

TEST_F(SoldierFileTest, APromotionEndedElsewhereIsAnnouncedOnceAndShownWithTheSoldier) {
    const auto makeArmy = [&](SoldierGrade grade, bool isRising) {
        const auto player = networking::WirePlayer();
        for (const int id : {1, 2}) {
            const auto& soldier = player->Army->Soldiers.emplace_back(networking::WireSoldier(id));
            soldier->FullName.FirstName = id == 1 ? "Carl" : "Joe";
            soldier->IsFighter = true;
            soldier->FightingSquadIndex = id - 1;
        }
        player->Army->Soldiers[0]->Grade = grade;
        if (isRising) {
            const auto evolution = New<networking::SoldierEvolutionDTO>();
            evolution->SoldierId = 1;
            evolution->Timer = Running(8);
            player->Army->Evolution = evolution;
        }
        base::AddRooms(*player);
        return player;
    };
    const auto comeBack = [&](SoldierGrade grade, bool isRising = false) {
        Game.LoadScene("Empty");
        Settle();
        Receive(makeArmy(grade, isRising));
        Game.LoadScene("MilitaryBase");
        Settle();
    };
    const auto isTold = [&] {
        Wait(1);
        return IsHintShown("Carl has been promoted and would like you to notice.");
    };
    const auto rises = [&] {
        base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(1);
        Wait(0.8);
        const bool isFileGone = RectOf(*File().Root)->Alpha < 0.1f;
        Wait(5);
        EXPECT_EQ(RectOf(*File().Root)->Alpha, 1);
        File().Back();
        Wait(2);
        return isFileGone;
    };
    comeBack(SoldierGrade::Common, true);  // the promotion was started on another device or before an update
    EXPECT_FALSE(isTold());
    comeBack(SoldierGrade::Uncommon);
    EXPECT_TRUE(isTold() && rises());
    comeBack(SoldierGrade::Uncommon, true);
    EXPECT_FALSE(isTold() || rises());
    Player->Army.Synchronize();
    networking::ArmyOperationDTO answer;
    answer.Army = makeArmy(SoldierGrade::Rare, false)->Army;
    answer.Arsenal = networking::WirePlayer()->Arsenal;
    Answer(answer);
    EXPECT_TRUE(isTold());
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(2);
    Wait(0.6);
    EXPECT_TRUE(rises()) << "also when the player comes from the neighbouring soldier";
    EXPECT_FALSE(rises()) << "once";
    comeBack(SoldierGrade::Rare, true);
    EXPECT_FALSE(isTold() || rises());
    comeBack(SoldierGrade::Epic);  // the promotion has ended overnight
    EXPECT_TRUE(isTold());
    comeBack(SoldierGrade::Epic);
    EXPECT_FALSE(isTold()) << "each login would tell it again";
    EXPECT_TRUE(rises());
    comeBack(SoldierGrade::Epic);
    EXPECT_FALSE(isTold() || rises());
    Player->ResetGameProgress();
    EXPECT_EQ(Answer(), "POST /api/players/reset");
    comeBack(SoldierGrade::Legendary);
    EXPECT_FALSE(isTold() || rises()) << "after a reset, soldier 1 is another soldier";
    const std::string key = model::AuthorizedPlayerPrefs::Key(model::ArmyNews::SeenGradesKey);
    Platform::Get().Preferences->SetObject(key, Dictionary<int, int>{{1, -7}});
    comeBack(SoldierGrade::Legendary);
    EXPECT_FALSE(rises()) << "the stored grades are damaged";
}

TEST_F(SoldierFileTest, EachSoldierTakesTheWeaponThatHeIsGivenAndSleepsOn) {
    constexpr int slotIndex = Constants::SoldierActiveSlotsStartIndex, all = 12;  // they fill line and lounge
    Enter(all, [](const Soldiers& soldiers, networking::PlayerDTO&) {
        for (const auto& each : soldiers)
            each->SkillSlots = {{.Index = slotIndex,
                                 .Entity = SkillData{.Name = SkillName::WeaponKnife},
                                 .State = SlotState::Unlocked,
                                 .ForActive = true}};
    });
    const auto isAsleep = [](const base::SoldierSlot& slot) {
        return slot.Avatar()->Get<Animator>()->CurrentState(0) == NameHash("Stances.Sleep");
    };
    int sleepers = 0;
    for (int id = 1; id <= all; ++id) {
        const auto slot = base::PlayerSoldierSlotsController::Instance()->FindSlotWithSoldier(id);
        ASSERT_TRUE(slot) << id;
        const bool slept = isAsleep(*slot);
        sleepers += slept;
        model::SkillsCollection& cards = Player->Army.GetSoldier(id)->SkillsCollection;
        cards.GetSlot(slotIndex).SetSkill(
            std::make_shared<model::Skill>(SkillData{.Name = SkillName::WeaponMinigun1}));
        cards.Changed.Raise();
        Wait(0.3);
        const auto weapon = scene::SoldierAssembler::WeaponObject(*slot->Avatar());
        EXPECT_EQ(weapon->Get<MeshRenderer>()->Shape->Name, "Weapons/Minigun1") << id;
        EXPECT_EQ(isAsleep(*slot), slept) << id;
    }
    EXPECT_EQ(sleepers, 1);
}

TEST_F(SoldierFileTest, LeavingASoldierEndsTheAnimationOfHisPromotion) {
    Enter(2, [](const Soldiers&, networking::PlayerDTO&) {});
    auto& navigation = *base::SoldierSlotsNavigationController::Instance();
    navigation.FocusOnSoldier(1);
    Wait(0.6);
    const auto promote = [&](SoldierGrade grade) {
        Player->Army.InstantlyGradeUpSoldier(1);
        networking::SoldierOperationDTO answer;
        answer.Soldier = networking::WireSoldier(1);
        answer.Soldier->Grade = grade;
        answer.Soldier->IsFighter = true;
        Answer(answer);
    };
    // When a promotion ends by itself, the whole army is updated and the camera moves to the soldier again.
    const Connection army = Player->Army.GradeUpSucceded.Connect([&] { Player->Army.Updated.Raise(); });
    promote(SoldierGrade::Uncommon);
    Wait(4);
    EXPECT_FALSE(IsCameraUnderWay());

    promote(SoldierGrade::Rare);
    Wait(0.3);
    navigation.FocusOnSoldier(2);
    Wait(4);
    const auto squad = base::PlayerSoldierSlotsController::Instance()->GetSlotsInRoom(RoomName::Headquarters);
    for (const int id : {1, 2})
        EXPECT_EQ(std::ranges::count_if(squad, [id](const auto& slot) { return slot->Holds(id); }), 1) << id;
}

TEST_F(SoldierFileTest, TheListShowsSoldiersFreeBedsAndLockedBeds) {
    Enter(2, [](const Soldiers&, networking::PlayerDTO&) {});
    ui::ShowTroopersList();
    const auto& screen = ui::MenuScreensController::GetScreen<TroopersListScreen>();
    Wait(0.1);
    const std::size_t seenAtFirst = screen.Rows->GetAllBelow<TroopersListRow>(Inactive::Included).size();
    for (int tenths = 0; tenths <= 10; ++tenths) {
        screen.List->JumpTo(float(tenths) / 10);
        Wait(0.1);
    }
    std::string rows;
    std::set<std::string> required;
    for (const auto& line : screen.Rows->GetAllBelow<TroopersListRow>(Inactive::Included)) {
        rows += line->Soldier() ? 's' : line->IsLocked() ? 'l' : 'f';
        if (line->IsLocked()) required.insert(line->LevelRequired->Text);
    }
    EXPECT_LT(seenAtFirst, rows.size()) << "only what is seen is made";
    const int capacity = Player->MilitaryBase.GetCapacity(RoomName::Warehouse);
    EXPECT_EQ(rows, "ss" + std::string(std::size_t(capacity - 2), 'f') +
                        std::string(std::size_t(18 - capacity), 'l'));
    EXPECT_THAT(required, ElementsAre("Quarters, level 2")) << "a new player has level 1";
    screen.List->JumpTo(0);
    Wait(0.1);
    Click(*screen.Rows->Child(1).GetBelow<TroopersListRow>());
    EXPECT_EQ(Screen(), "SoldierParametersScreen");
}

TEST_F(SoldierFileTest, ReturningFromASoldiersPresentationOpensThePopupAgain) {
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    ui::ShowTrainingPopup(1);
    ui::ShowSoldierPresentation(Player->Army.GetSoldier(1)->Data());
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<PopupTraining>());
    EXPECT_EQ(Screen(), "SoldierPresentationScreen");
    ui::ShowTroopersList();
    EXPECT_FALSE(ui::PopupManager::IsPopupActive<PopupTraining>()) << "only on the way back";
    ui::MenuScreensController::CurrentScreen()->Back();
    ui::MenuScreensController::CurrentScreen()->Back();
    EXPECT_TRUE(ui::PopupManager::IsPopupActive<PopupTraining>());
}

TEST_F(SoldierFileTest, ASoldiersScreenCanBeLeftAfterAPromotionEndedByItself) {
    const auto risen = [](SoldierGrade grade) {
        networking::ArmyOperationDTO answer;
        answer.Army = networking::WirePlayer()->Army;
        answer.Army->Soldiers = {networking::WireSoldier(1)};
        answer.Army->Soldiers[0]->Grade = grade;
        answer.Army->Soldiers[0]->IsFighter = true;
        answer.Army->Soldiers[0]->FightingSquadIndex = 0;
        return answer;
    };
    Enter(1, [](const Soldiers&, networking::PlayerDTO&) {});
    auto& navigation = *base::SoldierSlotsNavigationController::Instance();
    navigation.FocusOnSoldier(1);
    Wait(0.6);
    Player->Army.Synchronize();
    Answer(risen(SoldierGrade::Uncommon));
    Wait(5);
    EXPECT_FALSE(IsCameraUnderWay());
    File().Back();
    Wait(2);
    EXPECT_EQ(Screen(), "RoomScreen");
}

TEST_F(SoldierFileTest, ASoldierWhoIsHealedAndPromotedAtOnceStandsInOneSlotOnly) {
    Enter(2, [](const Soldiers& soldiers, networking::PlayerDTO&) { Hurt(*soldiers[0]); });
    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(1);
    Wait(0.6);
    networking::ArmyOperationDTO risen;  // the server has completed both
    risen.Army = networking::WirePlayer()->Army;
    for (const int id : {1, 2}) {
        risen.Army->Soldiers.push_back(networking::WireSoldier(id));
        risen.Army->Soldiers.back()->IsFighter = true;
        risen.Army->Soldiers.back()->FightingSquadIndex = id - 1;
    }
    risen.Army->Soldiers[0]->Grade = SoldierGrade::Uncommon;
    networking::SoldierOperationDTO healed;
    healed.Soldier = risen.Army->Soldiers[0];
    Player->Army.GetSoldier(1)->SendCompleteHealingRequest();
    Player->Army.Synchronize();
    Answer(healed);
    Answer(risen);
    for (int tenths = 0; tenths < 60; ++tenths) {
        Wait(0.1);
        int places = 0;
        for (const RoomName room : EnumValues<RoomName>())
            places += int(base::PlayerSoldierSlotsController::Instance()
                              ->GetSlotsInRoom(room, [](const auto& slot) { return slot.Holds(1); })
                              .size());
        ASSERT_EQ(places, 1) << tenths;
    }
    EXPECT_EQ(RectOf(*File().Root)->Alpha, 1);
}

TEST_F(SoldierFileTest, TheScreenDoesNotStayDarkWhenAHealedSoldierIsSold) {
    Enter(2, [](const Soldiers& soldiers, networking::PlayerDTO&) { Hurt(*soldiers[1]); });
    auto& navigation = *base::SoldierSlotsNavigationController::Instance();
    navigation.FocusOnSoldier(2);
    Wait(0.6);
    Player->Army.GetSoldier(2)->SendCompleteHealingRequest();
    networking::SoldierOperationDTO healed;
    healed.Soldier = networking::WireSoldier(2);
    Answer(healed);
    Wait(0.3);
    Player->Army.SellSoldier(2);
    networking::ArmyOperationDTO sold;
    sold.Army = networking::WirePlayer()->Army;
    sold.Army->Soldiers = {networking::WireSoldier(1)};
    EXPECT_EQ(Answer(sold), "POST /api/army/soldiers/2/sell");
    Wait(6);
    EXPECT_EQ(Screen(), "RoomScreen");
    EXPECT_FALSE(IsCameraUnderWay());
    EXPECT_FALSE(navigation.SoldierCamera->FadePanel->Object().IsActive()) << "it stays dark";
}

TEST_F(SoldierFileTest, APromotionWhileASoldierLeavesTheHospitalIsShownInHisNewRoom) {
    Enter(2, [](const Soldiers& both, networking::PlayerDTO&) {
        for (const auto& each : both) Hurt(*each);
    });
    const auto promote = [&](int id, bool isHurt) {
        Player->Army.InstantlyGradeUpSoldier(id);
        networking::SoldierOperationDTO answer;
        answer.Soldier = networking::WireSoldier(id);
        answer.Soldier->Grade = SoldierGrade::Uncommon;
        if (isHurt) Hurt(*answer.Soldier);
        Answer(answer);
    };
    auto& soldiers = *base::PlayerSoldierSlotsController::Instance();
    for (const int id : {1, 2}) {
        const bool isFirstPromoted = id == 2;
        base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(id);
        Wait(0.6);
        if (isFirstPromoted) promote(id, true);
        Player->Army.GetSoldier(id)->SendCompleteHealingRequest();
        networking::SoldierOperationDTO healed;
        healed.Soldier = networking::WireSoldier(id);
        if (isFirstPromoted) healed.Soldier->Grade = SoldierGrade::Uncommon;
        Answer(healed);
        Wait(0.5);
        if (!isFirstPromoted) promote(id, false);
        Wait(8);
        int places = 0;
        for (const RoomName room : EnumValues<RoomName>())
            for (const auto& slot : soldiers.GetSlotsInRoom(room)) places += slot->Holds(id);
        EXPECT_EQ(places, 1) << id;
        const glm::vec3 camera =
            scene::MilitaryBaseCameraManager::Instance()->CameraRig->Object().World().Position;
        EXPECT_LT(glm::distance(camera, soldiers.GetSlotWithSoldier(id)->CameraPivot->World().Position),
                  0.01f)
            << id;
    }
}

TEST_F(SoldierFileTest, ASoldierCelebratesTheEndOfHisTrainingBeforeHeLeavesTheGym) {
    Enter(3, [](const Soldiers& soldiers, networking::PlayerDTO&) {
        for (const auto& each : soldiers) {
            each->Status = SoldierStatus::Training;
            each->Training->Timer = Running(1);
        }
    });
    auto& soldiers = *base::PlayerSoldierSlotsController::Instance();
    for (const int id : {1, 2, 3}) {
        const bool isInHisFile = id == 1, isUnderWindow = id == 3;
        if (isInHisFile) base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(id);
        else scene::MilitaryBaseCameraManager::Instance()->TravelTo(scene::MilitaryBaseCameraAnchorId::Gym);
        Wait(2);
        if (isUnderWindow) ui::ShowSoldierTrainingDescription();
        Player->Army.GetSoldier(id)->SendCompleteTrainingRequest();
        networking::SoldierOperationDTO trained;
        trained.Soldier = networking::WireSoldier(id);
        Answer(trained);
        if (isUnderWindow) {
            Wait(3);
            ui::PopupManager::HideActivePopups();
        }
        Wait(1);
        const auto slot = soldiers.GetSlotWithSoldier(id);
        EXPECT_EQ(slot->Room, RoomName::Gym) << id;
        const Transform body = slot->Avatar()->World();
        const glm::vec3 toPlayer = Camera::Main()->Object().World().Position - body.Position;
        EXPECT_GT(glm::dot(body.Rotation * glm::vec3(0, 0, 1), glm::normalize(toPlayer)), 0.8f) << id;
        Wait(2);
        EXPECT_NE(soldiers.GetSlotWithSoldier(id)->Room, RoomName::Gym) << id;
    }
}

TEST_F(SoldierFileTest, TwoSoldiersWhoEndTheirTrainingsTogetherBothCelebrate) {
    Enter(2, [](const Soldiers& soldiers, networking::PlayerDTO& player) {
        for (const auto& each : soldiers) {
            each->Status = SoldierStatus::Training;
            each->Training->Timer = Running(1);
        }
        player.Money->Real = 1'000;
    });
    scene::MilitaryBaseCameraManager::Instance()->TravelTo(scene::MilitaryBaseCameraAnchorId::Gym);
    Wait(2);
    const auto inGym = [] {
        return base::PlayerSoldierSlotsController::Instance()
            ->GetSlotsInRoom(RoomName::Gym, [](const auto& slot) { return !slot.IsEmpty(); })
            .size();
    };
    const std::size_t all = inGym();
    for (const int id : {1, 2}) {
        Player->Army.GetSoldier(id)->SendCompleteTrainingRequest();
        networking::SoldierOperationDTO trained;
        trained.Soldier = networking::WireSoldier(id);
        Answer(trained);
        Wait(1);
    }
    EXPECT_EQ(inGym(), all) << "the second one is still proud";
    Wait(2);
    EXPECT_EQ(inGym(), 0u);
}

TEST_F(SoldierFileTest, UpdatesOfTheArmyDoNotInterruptACelebration) {
    Enter(3, [](const Soldiers& soldiers, networking::PlayerDTO&) {
        soldiers[0]->Status = SoldierStatus::Training;
        soldiers[0]->Training->Timer = Running(1);
        Hurt(*soldiers[1]);
    });
    auto& soldiers = *base::PlayerSoldierSlotsController::Instance();
    const auto outlives = [&](int id, const std::function<void(model::Soldier&)>& change) {
        const Handle<SceneObject> figure = soldiers.GetSlotWithSoldier(id)->Avatar();
        change(*Player->Army.GetSoldier(2));
        networking::SoldierOperationDTO answer;
        answer.Soldier = networking::WireSoldier(2);
        Answer(answer);
        Player->Army.Updated.Raise();  // as when a card's evolution ends
        Wait(0.3);
        return bool(figure);
    };
    scene::MilitaryBaseCameraManager::Instance()->TravelTo(scene::MilitaryBaseCameraAnchorId::Gym);
    Wait(2);
    networking::SoldierOperationDTO answer;
    answer.Soldier = networking::WireSoldier(1);
    Player->Army.GetSoldier(1)->SendCompleteTrainingRequest();
    Answer(answer);
    Wait(0.5);
    EXPECT_TRUE(outlives(1, [](model::Soldier& other) { other.SendCompleteHealingRequest(); }));
    Wait(2);
    for (const int id : {1, 2}) EXPECT_EQ(soldiers.FindSlotWithSoldier(id)->Room, RoomName::Warehouse) << id;

    base::SoldierSlotsNavigationController::Instance()->FocusOnSoldier(3);
    Wait(1);
    answer.Soldier = networking::WireSoldier(3);
    answer.Soldier->IsFighter = true;
    answer.Soldier->Grade = SoldierGrade::Uncommon;
    Player->Army.InstantlyGradeUpSoldier(3);
    Answer(answer);
    Wait(1.5);  // soldier 3 is wearing his new clothes now
    EXPECT_TRUE(outlives(3, [](model::Soldier& other) { other.SendChangeFighterStatusRequest(true); }));
    Wait(4);
    EXPECT_EQ(soldiers.FindSlotWithSoldier(2)->Room, RoomName::Headquarters);
}

}  // namespace
}  // namespace kestrova::soldier_ui
