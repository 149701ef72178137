#include "battle/battle_location.h"
#include "battle/camera/battle_camera_manager.h"
#include "battle/field/multiwave_environment.h"
#include "battle/field/victory_line.h"
#include "battle/shots/battle_pools.h"
#include "battle/taunt/taunt_screen.h"
#include "engine/audio/audio.h"
#include "foundation/collections.h"
#include "foundation/game/conversions.h"
#include "foundation/game/skill_names.h"
#include "foundation/game/taunt_names.h"
#include "missions/battle_start.h"
#include "missions/map/opponent_selection_screen.h"
#include "networking/mapping/entities_dto_mapper.h"
#include "shop/adverts/forcible_advertisement.h"
#include "shop/promotions/popup_join_vip.h"
#include "soldier_ui/battle_end_soldier_details.h"
#include "tests/engine/finger.h"
#include "tests/engine/screen_shapes.h"
#include "tests/scene/clothes.h"
#include "tests/startup/battle_fixture.h"
#include "ui/controls/video_ads_button.h"
#include "ui/hints/ui_hint.h"
#include "ui/popups/popup_confirm.h"
#include "ui/popups/popup_manager.h"
#include "ui/show/attention.h"
#include "ui/show/places.h"
#include "ui/show/videos.h"
#include "ui/text/loc.h"

#include <gmock/gmock.h>

namespace kestrova::startup {
namespace {

using namespace battle;
using local_server::FaultKind;

void TapAidKits() {
    for (const auto& each : Engine::Get().FindAll<BattleSetupButton>())
        if (each->Mode == BattlePreparationMode::Healing) each->Tapped.Raise(each->Mode);
}
/// Uses all aid kits, also those for gold. Only videos bring more.
void UseAidKits() {
    constexpr auto kits = BattleConsumableName::Healing;
    BattleSquad& squad = BattleEndToEnd::TheBattle().PlayerSquad();
    while (squad.Consumable(kits).CanConsume() || squad.Consumable(kits).CanRefill()) {
        if (squad.Consumable(kits).CanConsume()) squad.Consume(kits);
        else squad.Refill(kits);
    }
}

TEST_F(BattleEndToEnd, LeadsFromTheBaseThroughAllWavesAndBack) {
    const Audio sounds{LoadAudio()};
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    for (int wave = 1; !Screens::IsCurrent<BattleEndScreen>(); ++wave) {
        ASSERT_TRUE(IsPrepared());
        EXPECT_EQ(TheBattle().CurrentWave(), wave);
        EXPECT_THAT(TheBattle().Preparation()->AttackerVictimPairs(), testing::IsEmpty())
            << "orders were for the enemies of the last wave";
        TheBattle().Preparation()->SetTarget(TheBattle().PlayerSquad().AliveSoldiers()[0]->Identity,
                                             TheBattle().OpponentSquad().AliveSoldiers()[0]->Identity);
        Fight();
        ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
        EXPECT_TRUE(RunsUntil([&] { return sounds.CurrentClip(0) == "Battle"; }));
        ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<BattleVisualizationScreen>(); }));
    }
    EXPECT_EQ(TheBattle().Result.PlayerBattleResult, BattleResult::Win);
    EXPECT_EQ(sounds.CurrentClip(0), "") << "the battle's music would clash with the fanfare";
    EXPECT_TRUE(RunsUntil([&] { return sounds.CurrentClip(0) == "MilitaryBaseIndoor"; }));
    LeaveEndScreen();
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(BattleEndToEnd, AfterALongPauseABattleOnAPhoneWaitsForThePlayer) {
    ThisPlatform.Kind = PlatformKind::Android;
    ManualClock clock(UtcNow());
    const auto pauseInBattle = [&] {
        ASSERT_TRUE(IsPrepared());
        Fight();
        ASSERT_TRUE(RunsUntil(
            [] { return Screens::IsCurrent<BattleVisualizationScreen>() && TheBattle().IsRunning; }));
        Http->RequestLog.clear();
        Game.FocusChanged.Raise(false);
        clock.Now = clock.Now + TimeSpan::Seconds(200);
        Game.FocusChanged.Raise(true);
        ASSERT_TRUE(Popups().ResumeGame->IsActive());
        Game.FocusChanged.Raise(false);
        Game.FocusChanged.Raise(true);  // without a tap on the button
        EXPECT_EQ(GameClock().Scale, 0);
    };
    ThePlayer().Campaign.InitiateBattle();
    pauseInBattle();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1 && IsInputFree(); }));
    Tap(*Popups().ResumeGame->AcceptButton);
    ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<BattleVisualizationScreen>(); })) << "it goes on";

    // Makes the game restart and log in again.
    Server.AddFault({.Match = Login, .Kind = FaultKind::Code, .Value = 103});
    pauseInBattle();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 2; }));
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase)) << "that was the last wave";
    EXPECT_FALSE(Popups().ResumeGame->IsActive());
    EXPECT_EQ(GameClock().Scale, 1);
}

TEST_F(BattleEndToEnd, CanBePlayedWithWeaponsLooksPlacesAndTauntsOfANewerServer) {
    BecomeInvincible();
    Server.Handle(
        {.Verb = "POST", .Path = "/api/battles/campaign/initiate", .Token = Services->Server.AuthToken});
    std::size_t soldiers = 0;
    EditProfile([&](networking::PlayerDTO& player) {
        networking::BattlePreparingStateDTO& battle = *player.BattlePreparingState;
        battle.WavesCount = 1;
        battle.LocationBack = {.LocationName = BattleLocationName(99), .Segments = {99, 99}};
        for (const Ref<SquadInfo>& squad : battle.BattleInfo->Squads) {
            SoldierInfo& soldier = *squad->AllSoldiers.front();
            soldier.StartWeapon = WeaponName(1999);
            soldier.Grade = SoldierGrade(99);
            soldier.Genome.FaceIdentity.Race = Race(99);
            soldiers += squad->AllSoldiers.size();
        }
    });
    Http->DamageAnswer = [](std::string& answer) {
        const std::string none = R"("Taunt":null)";
        if (const auto at = answer.find(none); at != answer.npos)
            answer.replace(at, none.size(), R"("Taunt":99)");
        return false;
    };
    GameContext::Get<model::IGame>().RefreshState();
    Step(0.1);
    ASSERT_TRUE(IsPrepared());
    EXPECT_EQ(BattleGrid::Instance()->AliveSoldiers().size(), soldiers);
    Fight();
    ASSERT_TRUE(ReachesScreen<TauntScreen>());
    ASSERT_TRUE(ReachesScreen<BattleEndScreen>());
    EXPECT_EQ(TheBattle().Result.PlayerBattleResult, BattleResult::Win);
    for (const std::string& each : Log) EXPECT_EQ(each.find("There is no"), each.npos) << each;
}

TEST_F(BattleEndToEnd, EffectsAfterTheEndOfABattleCauseNoErrors) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto fighters = BattleGrid::Instance()->AliveSoldiers();
    VictoryLine::Instance()->Show({}, BattleResult::Win);
    using enum EffectType;
    for (const EffectType each : {Regeneration, Poison, Burning, Sleep, ReflectDamage, InstantKarma, Disarm})
        for (const auto& man : {fighters.front(), fighters.back()}) {
            EXPECT_NO_THROW(man->Effects.Apply(each)) << EnumName(each);
            EXPECT_NO_THROW(man->Effects.Discard(each)) << EnumName(each);
        }
}

TEST_F(BattleEndToEnd, AVideoAddsItsBonusToTheRewardOnce) {
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    const BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    const auto isCounted = [&] { return end.ContinueButton->Object().IsActive(); };
    EXPECT_TRUE(ui::IsPlayerBusy()) << "the rewards are being shown";
    ASSERT_TRUE(RunsUntil(isCounted));
    EXPECT_FALSE(ui::IsPlayerBusy());
    ASSERT_TRUE(end.VideoButton->Object().IsActive());
    const auto amounts = [&] {
        std::vector<std::string> texts;
        for (const auto& each : end.Reward->NumericRewards) texts.push_back(each->RewardValue->Text);
        return texts;
    };
    const auto amountsWithoutBonuses = amounts();
    const auto rank = New<PlayerRankRewardBonus>();
    rank->BonusAmount =
        New(PlayerReward{.GameRating = 1, .Money = {20, 300}, .SkillPoints = 4, .SoldierXP = 5});
    TheBattle().Result.Reward.Metadata.RewardBonuses.push_back(rank);
    AddReward(TheBattle().Result.Reward, *rank->BonusAmount);
    const PlayerReward before = TheBattle().Result.Reward;
    const Money owned = ThePlayer().Resources.Money();
    const PlayerReward bonus =
        ThePlayer().AdRewards.GetRewardData(configuration::AdRewardName::BattleBonus)->BonusReward;
    for (const glm::vec2 beside : {glm::vec2(0, -45), {0, 45}, {-110, 0}, {125, -10}}) {
        Hand.Tap(ToWindowPixels(glm::vec2(end.VideoButton->Object().World().Position) + beside));
        Step(0.5);
    }
    ASSERT_TRUE(end.VideoButton->Object().IsActive()) << "a tap beside the button must not lose the bonus";
    end.VideoButton->Click.Raise();
    end.VideoButton->Click.Raise();  // a double tap
    ASSERT_TRUE(RunsUntil([&] { return TheBattle().Result.Reward.Money != before.Money; }));
    ASSERT_TRUE(RunsUntil(isCounted));
    const PlayerReward& after = TheBattle().Result.Reward;
    EXPECT_EQ(after.Money, before.Money + bonus.Money);
    EXPECT_EQ(after.SkillPoints, before.SkillPoints + bonus.SkillPoints);
    EXPECT_EQ(after.Metadata.RewardBonuses.size(), before.Metadata.RewardBonuses.size() + 1);
    EXPECT_EQ(ThePlayer().Resources.Money(), owned + bonus.Money);
    EXPECT_EQ(amounts(), amountsWithoutBonuses) << "the screen lists the bonuses separately";
    EXPECT_FALSE(end.VideoButton->Object().IsActive());
}

TEST_F(BattleEndToEnd, TheCardOfASoldierAfterABattleOpensHisDetails) {
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    end.ShowSoldiers();
    ASSERT_TRUE(RunsUntil([] { return !ui::IsPlayerBusy(); })) << "all is counted";
    const auto cards = end.Soldiers->GetAllBelow<SoldierBattleResultItem>();
    ASSERT_EQ(cards.size(), TheBattle().Result.PlayerSoldiersStateAfterBattle.size());
    for (const auto& each : cards)
        EXPECT_EQ(each->LevelNumber->Text,
                  std::to_string(ThePlayer().Army.GetSoldier(each->SoldierId())->Data().Level));
    Tap(*cards.front()->Touch);
    const auto& details = *Engine::Get().Find<soldier_ui::BattleEndSoldierDetails>();
    ASSERT_TRUE(details.IsOpen());
    Tap(*details.Switcher->RightArrow);
    EXPECT_EQ(details.Switcher->CurrentObject(), std::to_string(cards[1]->SoldierId()));
    const auto health = [&] { return details.Stats->Stats->Health->Value->Text; };
    const std::string alone = health();
    end.Back();
    EXPECT_FALSE(details.IsOpen());
    EXPECT_TRUE(Screens::IsCurrent<BattleEndScreen>()) << "back to the squad, not to the base";

    // This card helps all allies of a class. Its bearer may be in hospital after the battle.
    const auto slot = std::make_shared<model::ActiveSkillSlot>(Constants::SoldierActiveSlotsStartIndex);
    slot->SetSkill(std::make_shared<model::Skill>(SkillData{.Name = SkillName::Orvelle, .Value = 1}));
    TheBattle().Result.PlayerSoldiersStateAfterBattle.front().SkillSlots.push_back(slot);
    Tap(*cards[1]->Touch);
    EXPECT_NE(health(), alone) << "her soup does all commandos good";
    end.Back();

    constexpr glm::vec3 chest(0, 0.6f, 0);
    const AnimatedSoldier& man = *VictoryLine::Instance()->Soldiers()[1];
    Hand.Tap(glm::vec2(Camera::Main()->WorldToScreen(man.Object().World().Position + chest)));
    ASSERT_TRUE(details.IsOpen()) << "a tap on the soldier counts like one on his card below";
    EXPECT_EQ(details.Switcher->CurrentObject(), std::to_string(cards[1]->SoldierId()));
}

TEST_F(BattleEndToEnd, AfterAVictoryTheWayOnIsOpenAtOnceButNotForADoubleTap) {
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    std::vector<EndStep> ends;
    const Connection seen = end.Finished.Connect([&](EndStep wish) { ends.push_back(wish); });
    const auto tap = [&](const SceneObject& place) {
        Hand.Tap(ToWindowPixels(glm::vec2(place.World().Position)));
    };
    const auto wait = [&](double seconds) {
        for (; seconds > 0; seconds -= 0.02) Step(0.02);
    };
    wait(0.6);
    tap(*end.Header);
    wait(0.1);
    ASSERT_TRUE(end.ContinueButton->Object().IsActive()) << "the first tap shows the whole reward";
    wait(0.2);
    tap(end.ContinueButton->Object());
    wait(0.1);
    tap(end.ContinueButton->Object());
    EXPECT_TRUE(end.SoldiersPart->IsActive());
    EXPECT_TRUE(end.ContinueButton->Object().IsActive());
    EXPECT_THAT(ends, testing::SizeIs(1));
    wait(0.3);
    tap(end.ContinueButton->Object());
    EXPECT_EQ(ends, std::vector(2, EndStep::Map));
}

/// The map heals for free, so that the player can fight there.
TEST_F(BattleEndToEnd, WithTheWholeSquadWoundedTheMapIsSuggestedOnlyIfHealingIsFree) {
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    for (const int minutes : {1, 60}) {
        EditProfile([=](networking::PlayerDTO& player) {
            for (const auto& each : player.Army->Soldiers)
                local_server::Wound(*each, TimeSpan::Minutes(minutes));
        });
        ASSERT_TRUE(LogsInAgain());
        end.ShowSoldiers();
        const Button& suggested = minutes == 1 ? *end.ContinueButton : *end.BaseButton;
        EXPECT_EQ(suggested.Object().Get<Sprite>()->Image, "button_green") << minutes;
    }
}

TEST_F(BattleEndToEnd, ASecondTapOnASoldiersCardLeadsToTheMap) {
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    end.ShowSoldiers();
    Step(0.5);
    std::vector<EndStep> ends;
    const Connection seen = end.Finished.Connect([&](EndStep wish) { ends.push_back(wish); });
    const SoldierBattleResultItem& card = *end.Soldiers->GetBelow<SoldierBattleResultItem>();
    Tap(*card.Touch);
    ASSERT_TRUE(RunsUntil([] { return !ui::IsPlayerBusy(); })) << "all is counted";
    Step(0.2);
    EXPECT_THAT(ends, testing::IsEmpty()) << "the first tap only shows all results";
    Tap(*card.Touch);
    card.VideoButton->Click.Raise();  // heals the soldier
    end.ReplayButton->Click.Raise();  // lies where the button for the battle's speed was
    Tap(*end.ContinueButton);
    EXPECT_EQ(ends, std::vector(4, EndStep::Map));
    EXPECT_FALSE(Engine::Get().Find<soldier_ui::BattleEndSoldierDetails>()->IsOpen());
}

TEST_F(BattleEndToEnd, ASoldierCanBeChosenRightAfterTheCountingWasSkipped) {
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    end.ShowSoldiers();
    Step(0.5);
    Hand.Tap(ToWindowPixels({0, 250}));
    ASSERT_TRUE(RunsUntil([] { return !ui::IsPlayerBusy(); })) << "all is counted";
    Step(0.4);
    Hand.Tap(ToWindowPixels(glm::vec2(
        end.Soldiers->GetAllBelow<SoldierBattleResultItem>()[1]->Touch->Object().World().Position)));
    EXPECT_TRUE(Engine::Get().Find<soldier_ui::BattleEndSoldierDetails>()->IsOpen());
}

/// taps three or four times a second
TEST_F(BattleEndToEnd, FastTapsOnASoldiersCardLeaveTheEndScreenWithoutOpeningDetails) {
    for (const double pause : {0.25, 0.28, 0.33}) {
        ThePlayer().Campaign.InitiateBattle();
        FightAllWaves();
        if (HasFatalFailure()) return;
        const BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
        Tap(*end.ContinueButton);
        ASSERT_TRUE(RunsUntil([&] { return bool(end.Soldiers->GetBelow<SoldierBattleResultItem>()); }));
        const SoldierBattleResultItem& card = *end.Soldiers->GetAllBelow<SoldierBattleResultItem>().back();
        ASSERT_TRUE(RunsUntil([&] { return card.Touch->Object().IsActive(); }));
        while (Screens::IsCurrent<BattleEndScreen>()) {
            Hand.Tap(ToWindowPixels(glm::vec2(card.Touch->Object().World().Position)));
            const auto file = Engine::Get().Find<soldier_ui::BattleEndSoldierDetails>();
            ASSERT_FALSE(file && file->IsOpen()) << "every " << pause << " s";
            Step(pause - 0.06);
        }
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    }
}

TEST_F(BattleEndToEnd, DrummingWhereTheVideoButtonAppearsLeadsOnWithoutAVideo) {
    for (const double pause : {0.25, 0.33, 0.45}) {
        ThePlayer().Campaign.InitiateBattle();
        FightAllWaves();
        if (HasFatalFailure()) return;
        const BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
        const glm::vec2 place = ToWindowPixels(glm::vec2(end.VideoButton->Object().World().Position));
        while (end.RewardPart->IsActiveSelf()) {
            Hand.Tap(place);
            Step(pause - 0.06);
        }
        EXPECT_TRUE(end.VideoButton->Object().IsActiveSelf()) << "a video hides it, every " << pause << " s";
        LeaveEndScreen();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    }
}

TEST_F(BattleEndToEnd, ANewVipFightsAsFastAsTheVipCardsPromise) {
    ThePlayer().AddVipSubscription("VipSubscription1");
    ASSERT_TRUE(RunsUntil([] { return ThePlayer().VipSubscription().IsActive(); }));
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    EXPECT_EQ(Screens::GetScreen<BattleVisualizationScreen>().SpeedUpValue->Text,
              ui::Loc::GetTranslation("Battle", "SpeedName2"));
}

TEST_F(BattleEndToEnd, AVipWhoProlongsKeepsTheSpeedThatHeHasChosen) {
    for (const char* const expected : {"SpeedName2", "SpeedName0"}) {
        const TimeSpan before = ThePlayer().VipSubscription().TimeRemaining();
        ThePlayer().AddVipSubscription("VipSubscription1");
        ASSERT_TRUE(RunsUntil([&] { return ThePlayer().VipSubscription().TimeRemaining() > before; }));
        ThePlayer().Campaign.InitiateBattle();
        ASSERT_TRUE(IsPrepared());
        const auto& screen = Screens::GetScreen<BattleVisualizationScreen>();
        EXPECT_EQ(screen.SpeedUpValue->Text, ui::Loc::GetTranslation("Battle", expected));
        screen.SpeedUpButton->Click.Raise();  // leads from the fastest speed to the slowest
        FightAllWaves();
        LeaveEndScreen();
        ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    }
}

/// Everybody wins a subscription with the tenth mission.
TEST_F(BattleEndToEnd, AWonSubscriptionBeginsOnTheMapAlready) {
    const auto timer = New<QuickTimer>();
    timer->Start(TimeSpan::Days(3));
    ThePlayer().BattleVipReward.AddVipReward({.Id = "VipSubscription1", .Timer = timer});
    ui::GoToMap();
    ASSERT_TRUE(RunsUntil([] { return ui::PopupManager::IsPopupActive<shop::PopupJoinVip>(); }));
    Step(1);
    Tap(*ui::PopupManager::GetPopup<shop::PopupJoinVip>()->JoinButton);
    EXPECT_TRUE(RunsUntil([] { return ThePlayer().VipSubscription().IsActive(); }));
    for (int frame = 0; frame < 40; ++frame) Step(0.05);
    EXPECT_TRUE(Screens::IsCurrent<missions::OpponentSelectionScreen>()) << "he may fight on from there";
}

TEST_F(BattleEndToEnd, SquadsRunInAtTheBattlesSpeed) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(RunsUntil([] {
        return BattleVisualizer::Instance() &&
               BattleVisualizer::Instance()->IsSoldiersArrangementInProgress();
    }));
    EXPECT_EQ(GameClock().Scale, 1.5f);
    ASSERT_TRUE(IsPrepared());
    EXPECT_EQ(GameClock().Scale, 1) << "orders are given at normal speed";
}

struct ArmedBattleEndToEnd : BattleEndToEnd {
    ArmedBattleEndToEnd() : BattleEndToEnd(local_server::StartPreset::Late) {}
};

TEST_F(ArmedBattleEndToEnd, AfterTheLastReanimationTheHintAsksForNoOther) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    EditProfile([](networking::PlayerDTO& player) {
        auto& soldiers = player.BattlePreparingState->BattleInfo->AttackerSquad().AllSoldiers;
        for (const auto& each : soldiers | std::views::drop(1)) each->Health = 0, each->IsDead = true;
    });
    const auto soldiers = TheBattle().PlayerSquad().AllSoldiers();
    for (const auto& each : soldiers | std::views::drop(1)) each->SetHealth(0);
    PreparationModes& modes = *PreparationModes::Instance();
    modes.SwitchToMode(BattlePreparationMode::Reanimation);
    const Label& tip = *Screens::GetScreen<BattleSetupScreen>().Tip;
    EXPECT_EQ(tip.Text, ui::Loc::GetTranslation("Battle", "Ressurection_tip"));
    ASSERT_TRUE(TheBattle().Preparation()->CanReanimate());
    while (TheBattle().Preparation()->CanReanimate()) {
        Game.Find<SoldierHighlight>()->Tapped.Raise();
        Step();
    }
    ASSERT_FALSE(TheBattle().Preparation()->PlayerDeadSoldiers().empty());
    EXPECT_EQ(tip.Text, ui::Loc::GetTranslation("Hints", "Hint24"));
}

/// Touches points all over the rings of fallen soldiers, beside and behind others' rings and living soldiers.
TEST_F(ArmedBattleEndToEnd, AFingerOnAFallenSoldiersRingMeansThisSoldier) {
    constexpr float ringRadius = 0.28f;
    constexpr int pointsOnRing = 40, squads = 20;
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    PreparationModes& modes = *PreparationModes::Instance();
    BattleGrid& grid = *BattleGrid::Instance();
    Random random(1);
    int right = 0, all = 0;
    for (int squad = 0; squad < squads; ++squad) {
        for (const auto& each : TheBattle().PlayerSquad().AllSoldiers()) {
            const bool isFallen = random.CheckChance(0.5);
            each->SetHealth(isFallen ? 0 : each->MaxHealth());
            grid.GetAliveSoldier(each->Identity)->Object().SetActive(!isFallen);
        }
        modes.SwitchToMode(BattlePreparationMode::Reanimation);
        Step();
        const SceneObject* touched = nullptr;
        Connection touches;
        const auto rings = modes.Object().GetAllBelow<SoldierHighlight>();
        for (const auto& ring : rings)
            touches += ring->Touched.Connect([&touched, ring] { touched = &ring->Object(); });
        for (const auto& ring : rings)
            for (int i = 0; i < pointsOnRing; ++i) {
                const float way = ringRadius * std::sqrt(random.Range(0.f, 1.f));
                const glm::vec3 aside = FromEuler({0, random.Range(0.f, 360.f), 0}) * glm::vec3(0, 0, way);
                Pointer finger;
                finger.Position =
                    Ui::Get().ToUnits(Camera::Main()->WorldToScreen(ring->Object().World().Position + aside));
                touched = nullptr;
                const auto under = Ui::Get().Pick(finger.Position);
                const auto pressed = under ? under->Get<TouchableSoldier>() : nullptr;
                if (pressed) pressed->Pressed(finger, true);
                right += touched == &ring->Object();
                ++all;
            }
        modes.SwitchToMode(BattlePreparationMode::AttackSettings);
    }
    ASSERT_GT(all, 0);
    EXPECT_GT(double(right) / all, 0.95);
}

/// The rings of wounded soldiers behind him lie at the height of his chest.
TEST_F(ArmedBattleEndToEnd, AFingerOnAWoundedSoldiersChestMeansThisSoldier) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto soldiers = TheBattle().PlayerSquad().AllSoldiers();
    for (const auto& each : soldiers) each->SetHealth(1);
    PreparationModes::Instance()->SwitchToMode(BattlePreparationMode::Healing);
    Step();
    for (const auto& each : soldiers) {
        BattleSoldierView& man = *BattleGrid::Instance()->GetAliveSoldier(each->Identity);
        bool isTouched = false;
        const Connection touches = man.Touched.Connect([&](SoldierIdentity) { isTouched = true; });
        const glm::vec3 chest = man.Object().World().Position + glm::vec3(0, 0.6f, 0);
        Pointer finger;
        finger.Position = Ui::Get().ToUnits(Camera::Main()->WorldToScreen(chest));
        Ui::Get().Pick(finger.Position)->Get<TouchableSoldier>()->Pressed(finger, true);
        EXPECT_TRUE(isTouched) << each->Identity.Id;
    }
}

TEST_F(ArmedBattleEndToEnd, AFingerThatTremblesFromASoldierOntoHisRingTaps) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    PreparationModes::Instance()->SwitchToMode(BattlePreparationMode::AirStrike);
    Step();
    const auto under = [](glm::vec2 place) { return Ui::Get().Pick(Ui::Get().ToUnits(place)); };
    const SoldierIdentity enemy = TheBattle().OpponentSquad().AliveSoldiers().front()->Identity;
    const auto man = BattleGrid::Instance()->GetAliveSoldier(enemy);
    glm::vec2 edge(Camera::Main()->WorldToScreen(man->Chest()));
    while (under(edge) == Handle<SceneObject>(man->Object())) --edge.y;
    ASSERT_TRUE(under(edge) && under(edge)->Get<SoldierHighlight>());
    Hand.Press(edge + glm::vec2(0, 1));
    using enum InputEvent::Kind;
    for (const auto& [what, apart] : {std::pair(Down, 100.f), {Move, 200.f}, {Up, 200.f}}) {
        Input::QueueEvent({.What = what, .Finger = 1, .Position = edge + glm::vec2(apart, 0)});
        Step();
    }
    Hand.Lift(edge);
    EXPECT_NE(TheBattle().PlayerSquad().AirStrikeTarget(), enemy) << "the finger has pinched";
    Hand.Press(edge + glm::vec2(0, 1));
    Hand.Lift(edge);
    EXPECT_EQ(TheBattle().PlayerSquad().AirStrikeTarget(), enemy);
}

TEST_F(ArmedBattleEndToEnd, HealingIsOnlyOfferedForWoundedSoldiers) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    constexpr auto kits = BattleConsumableName::Healing;
    PreparationModes& modes = *PreparationModes::Instance();
    BattleSquad& squad = TheBattle().PlayerSquad();
    const auto& screen = Screens::GetScreen<BattleSetupScreen>();
    const std::string nobody = ui::Loc::GetTranslation("Hints", "NobodyWounded");
    const auto man = squad.AliveSoldiers().front();
    man->SetHealth(1);
    modes.SwitchToMode(BattlePreparationMode::Healing);
    EXPECT_EQ(screen.Tip->Text, ui::Loc::GetTranslation("Battle", "Heal_tip"));
    TheBattle().Preparation()->HealSoldier(man->Identity);
    EXPECT_EQ(screen.Tip->Text, nobody);

    while (squad.Consumable(kits).CanConsume()) squad.Consume(kits);
    const auto buttons = Game.FindAll<BattleSetupButton>();
    const auto button = std::ranges::find(buttons, BattlePreparationMode::Healing,
                                          [](const auto& each) { return each->Mode; });
    for (const int health : {man->MaxHealth(), 1}) {
        man->SetHealth(health);
        modes.SwitchToMode(BattlePreparationMode::AttackSettings);
        EXPECT_EQ((*button)->RefillPrice->Object().IsActive(), man->IsWounded());
        EXPECT_EQ((*button)->Object().Get<Sprite>()->IsGrey, !man->IsWounded());
    }
}

TEST_F(ArmedBattleEndToEnd, TheEndScreenDoesNotWriteToTheLogInEachFrame) {
    EditProfile([](networking::PlayerDTO& player) {  // without cards, the squad is badly wounded
        for (const auto& each : player.Army->Soldiers) {
            each->Attack = each->Defense = each->HealthPoints = 1;
            for (auto& slot : each->SkillSlots) slot.Entity.reset();
        }
    });
    ASSERT_TRUE(LogsInAgain());
    ThePlayer().Campaign.InitiateBattle();
    FightAllWaves();
    ASSERT_TRUE(Screens::IsCurrent<BattleEndScreen>());
    BattleEndScreen& end = Screens::GetScreen<BattleEndScreen>();
    end.ShowSoldiers();
    EXPECT_FALSE(end.ContinueButton->Object().IsActive()) << "the player should read the text first";
    ASSERT_TRUE(RunsUntil([] { return !ui::IsPlayerBusy(); })) << "all is counted";
    const auto cards = end.Soldiers->GetAllBelow<SoldierBattleResultItem>();
    ASSERT_TRUE(
        std::ranges::any_of(cards, [](const auto& each) { return each->VideoButton->Object().IsActive(); }));
    Log.clear();
    constexpr std::size_t frames = 10;
    for (std::size_t i = 0; i < frames; ++i) Step(0.02);
    EXPECT_LT(Log.size(), frames) << Log.back();
}

/// In battle, the bonuses of cards are part of a soldier's parameters. Afterwards they are shown separately, as on his
/// screen.
TEST_F(ArmedBattleEndToEnd, ParametersAfterABattleAreThoseOfTheSoldiersScreen) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    soldier_ui::SoldierStatsPresenter& page =
        *Screens::GetScreen<BattleEndScreen>().Object().GetBelow<soldier_ui::SoldierStatsPresenter>(
            Inactive::Included);
    const auto read = [&] {
        std::string texts;
        for (const auto& each :
             page.Stats->Object().GetAllBelow<ui::UISoldierParameterControl>(Inactive::Included))
            texts += each->Value->Text + ", ";
        return texts;
    };
    int armed = 0;
    for (const auto& fighter : ThePlayer().PendingBattle()->BattleInfo->AttackerSquad().GetSoldiers()) {
        const model::SoldierData& own = ThePlayer().Army.GetSoldier(fighter->Identity.Id)->Data();
        page.Stats->UpdateStats(own);
        const std::string inHisFile = read();
        armed += inHisFile.find('+') != inHisFile.npos;
        page.ShowBattleSoldier(networking::CreateSoldierBattleResultData(*fighter, nullptr));
        EXPECT_EQ(read(), inHisFile);
    }
    EXPECT_GT(armed, 0);
}

TEST_F(ArmedBattleEndToEnd, SuppliesCostWhatTheirButtonsShow) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    using enum BattleConsumableName;
    for (const BattleConsumableName each : {Healing, Resurrection, AirStrike}) {
        const Money price = TheBattle().PlayerSquad().Consumable(each).RefillPrice;
        const Money left = ThePlayer().Resources.Money() - price;
        TheBattle().Preparation()->Refill(each);
        ASSERT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
        ASSERT_TRUE(LogsInAgain());
        EXPECT_EQ(ThePlayer().Resources.Money(), left) << EnumName(each);
    }
}

TEST_F(BattleEndToEnd, AForcedVideoGivesOneOfThreeRewards) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::ForcedAdAfterBattle); }));
    const auto timesForced = [](const model::PlayerProfileData& profile, BattleResult result) {
        ThePlayer().Update(profile);
        kestrova::Random random(1);
        int times = 0;
        for (int i = 0; i < 1000; ++i) times += ui::IsAdvertisementForced(result, random);
        return times;
    };
    model::PlayerProfileData profile = ThePlayer().Profile();
    profile.Country = "US";
    EXPECT_EQ(timesForced(profile, BattleResult::Win), 0);
    profile.Country = "BR";
    EXPECT_NEAR(timesForced(profile, BattleResult::Win), 200, 40);
    EXPECT_NEAR(timesForced(profile, BattleResult::Draw), 100, 30);
    profile.IAPCount = 1;
    EXPECT_EQ(timesForced(profile, BattleResult::Win), 0) << "paying players see no forced videos";

    bool isOver = false;
    const Money owned = ThePlayer().Resources.Money();
    ui::ShowForcibleAdvertisement([&] { isOver = true; });
    ASSERT_TRUE(ReachesScreen<shop::ForcibleAdvertisementRewardScreen>());
    EXPECT_FALSE(isOver);
    const auto& cards = Screens::GetScreen<shop::ForcibleAdvertisementRewardScreen>().Cards;
    EXPECT_EQ(cards[1]->Product()->Name(), "Gold") << "not “Gold for a video”: he has watched it";
    EXPECT_EQ(cards[1]->Product()->Look().Picture, "SomeCoins") << "not a screen with a play button";
    cards[1]->Tapped.Raise(cards[1]->Product());
    EXPECT_TRUE(isOver) << "the choice of a card must end the screen before the server's answer";
    cards[0]->Tapped.Raise(cards[0]->Product());  // too late: one reward is chosen already
    ASSERT_TRUE(RunsUntil([&] { return ThePlayer().Resources.Money() != owned; }));
    Step(1);
    EXPECT_GT(ThePlayer().Resources.Money().Real, owned.Real);
    EXPECT_EQ(ThePlayer().Resources.Money().Virtual, owned.Virtual);

    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::ForcedAdAfterBattle); }));
    model::AdRewardsData usedUp = ThePlayer().Profile().AdRewards;
    usedUp.AvailableAdTickets = 0;
    ThePlayer().AdRewards.Update(usedUp);
    isOver = false;
    ui::ShowForcibleAdvertisement([&] { isOver = true; });
    EXPECT_TRUE(isOver) << "without tickets for rewards no video is shown";
}

/// A mission without a server. It can be repeated.
struct OfflineMission : model::IBattleLauncher {
    void ContinueBattle(const model::AttackerVictimPairs&) override {}
    void LeaveBattle() override {}
    bool HasFollowUp() override {
        if (Repetitions-- <= 0) return false;
        ThePlayer().Battles.Prepare(State, *this, BattleLocationName::MultiwaveJungle);
        return true;
    }
    void End(std::optional<TauntName> taunt = {}) {
        const auto log = std::make_shared<model::BattleData>();
        log->SimulationInfo = New(SimulationInfo{0, State->BattleInfo, {}});
        log->Taunt = taunt;
        BattleLogReceived.Raise({.BattleData = log, .Profile = std::make_shared<model::PlayerProfileData>()});
    }
    model::BattlePreparingState State;
    int Repetitions = 0;
};

TEST_F(BattleEndToEnd, ABattleMayFollowABattle) {
    OfflineMission mission;
    mission.Repetitions = 1;
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    mission.State = ThePlayer().PendingBattle();
    ThePlayer().Battles.Prepare(mission.State, mission, BattleLocationName::MultiwaveDesert);
    for (const SceneName place : {SceneName::MultiwaveDesert, SceneName::MultiwaveJungle}) {
        ASSERT_TRUE(Reaches(place));
        ASSERT_TRUE(IsPrepared());
        mission.End();
        ASSERT_TRUE(ReachesScreen<BattleEndScreen>());
        LeaveEndScreen();
    }
    EXPECT_TRUE(Reaches(SceneName::MilitaryBase));
}

TEST_F(BattleEndToEnd, TheTauntPlaysUntilThePlayerHoldsTheSkipButton) {
    OfflineMission mission;
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    mission.State = ThePlayer().PendingBattle();
    ThePlayer().Battles.Prepare(mission.State, mission, BattleLocationName::MultiwaveDesert);
    ASSERT_TRUE(Reaches(SceneName::MultiwaveDesert));
    ASSERT_TRUE(IsPrepared());
    const Handle<Camera> battle = Camera::Main();
    mission.End(TauntName::Compactor);
    ASSERT_TRUE(RunsUntil([this] { return bool(Game.Find<Taunt>()); }));
    EXPECT_NE(Camera::Main(), battle);
    for (const auto& each : Game.Find<Taunt>()->WinnerAvatars) EXPECT_FALSE(scene::WearsRed(*each));
    for (const auto& each : Game.Find<Taunt>()->LooserAvatars) EXPECT_TRUE(scene::WearsRed(*each));
    Input::Back.Raise();
    Step(1);
    EXPECT_TRUE(Screens::IsCurrent<TauntScreen>()) << "the back key means nothing here";
    int ends = 0;
    const Connection end = Screens::GetScreen<TauntScreen>().Finished.Connect([&] { ++ends; });
    const glm::vec2 skip =
        ToWindowPixels(Screens::GetScreen<TauntScreen>().SkipControl->Object().World().Position);
    Hand.Tap(skip);
    Step(1);
    EXPECT_TRUE(Game.Find<Taunt>()) << "a short tap must not skip the taunt";
    Hand.Hold(skip, 1);
    for (int i = 0; i < 12; ++i) Step(0.1);
    EXPECT_FALSE(Game.Find<Taunt>());
    ASSERT_TRUE(ReachesScreen<BattleEndScreen>());
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Camera::Main(), battle);
}

TEST_F(BattleEndToEnd, ThePlayerIsAskedToRateTheGameAfterATaunt) {
    ThisPlatform.Preferences->SetBool(Constants::PlayerPrefsKeys::PLAYER_PREFS_RATE_US_POPUP_SHOWN, false);
    OfflineMission mission;
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    mission.State = ThePlayer().PendingBattle();
    struct Victory {
        std::optional<TauntName> Taunt;
        std::string Store;
        bool IsAsked;
    };
    const std::string store = "https://store.example/game";
    for (const auto& [taunt, link, isAsked] :
         {Victory{{}, store, false}, Victory{TauntName::Rocket, "", false},
          Victory{TauntName::Rocket, store, true}}) {
        AppConfiguration::Get().Credentials.StoreLink = link;
        ThePlayer().Battles.Prepare(mission.State, mission, BattleLocationName::MultiwaveDesert);
        ASSERT_TRUE(Reaches(SceneName::MultiwaveDesert));
        ASSERT_TRUE(IsPrepared());
        mission.End(taunt);
        EXPECT_EQ(
            RunsUntil([] { return Popups().RateMe->IsActive() || Screens::IsCurrent<BattleEndScreen>(); }),
            true);
        EXPECT_EQ(Popups().RateMe->IsActive(), isAsked);
    }
    Popups().RateMe->Hide();
    EXPECT_TRUE(ReachesScreen<BattleEndScreen>());
}

TEST_F(BattleEndToEnd, ThePlayersSquadIsOnTheRightWhenHeDefendsHisBase) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto attack = std::make_shared<model::BattleData>();
    attack->SimulationInfo = New(SimulationInfo{0, ThePlayer().PendingBattle()->BattleInfo, {}});
    attack->SimulationInfo->BattleInfo->AttackerSquad().Name = "Raiders";
    attack->SimulationInfo->BattleInfo->DefenderSquad().Name = "Home";
    attack->PlayerCamp = Camp::Defender;
    attack->BattleLocationName = BattleLocationName::London;
    ThePlayer().Battles.Show(attack, model::BattlePlaybackType::Replay);
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    const auto& screen = Screens::GetScreen<BattleVisualizationScreen>();
    EXPECT_EQ(screen.AttackerHealthBar->ArmyName->Text, "Raiders");
    EXPECT_EQ(screen.DefenderHealthBar->ArmyName->Text, "Home");
    TheBattle().PlayerSquad().AllSoldiers().front()->SetHealth(0);
    Step(2);
    EXPECT_LT(screen.DefenderHealthBar->HealthBar->Fill, 1);
    EXPECT_EQ(screen.AttackerHealthBar->HealthBar->Fill, 1);
}

TEST_F(BattleEndToEnd, WhenThePreparationsTimeEndsTheWaveIsRequestedOnce) {
    ManualClock clock(UtcNow());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    BattleSetupScreen& preparation = Screens::GetScreen<BattleSetupScreen>();
    preparation.Back();  // opens the question whether to leave the battle
    ASSERT_TRUE(ui::PopupManager::IsActiveAtLeastOne());
    clock.Now = clock.Now + TimeSpan::Minutes(2);
    ASSERT_TRUE(RunsUntil([&] { return !preparation.Root->IsActiveSelf(); }));
    preparation.Back();
    EXPECT_FALSE(ui::PopupManager::IsActiveAtLeastOne()) << "the server would refuse a yes";
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    EXPECT_EQ(RequestCount("POST /api/battles/campaign/continue"), 1);
}

/// The back key was pressed while a finger was on the fight button.
TEST_F(BattleEndToEnd, StartingTheWaveClosesTheQuestionWhetherToLeave) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    BattleSetupScreen& preparation = Screens::GetScreen<BattleSetupScreen>();
    preparation.Back();
    ASSERT_TRUE(ui::PopupManager::IsActiveAtLeastOne());
    preparation.FightButton->Click.Raise();
    EXPECT_FALSE(ui::PopupManager::IsActiveAtLeastOne());
}

TEST_F(BattleEndToEnd, ABattleContinuesAfterALostConnectionEvenIfTheCountdownHasEnded) {
    ManualClock clock(UtcNow());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Http->IsCutOff = true;
    ThePlayer().Offers.Synchronize();
    ASSERT_TRUE(Shows(*Popups().Notification));
    clock.Now = clock.Now + TimeSpan::Minutes(2);
    const auto isSent = [] { return !Screens::GetScreen<BattleSetupScreen>().Root->IsActiveSelf(); };
    ASSERT_TRUE(RunsUntil(isSent)) << "into the fight";
    Step(1);
    Http->IsCutOff = false;
    Hand.Tap(ToWindowPixels(Popups().Notification->AcceptButton->Object().World().Position));
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(BattleEndToEnd, SuppliesForAVideoAreRequestedBeforeTheWaveStarts) {
    ManualClock clock(UtcNow());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    constexpr auto kits = BattleConsumableName::Healing;
    UseAidKits();
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::InBattleConsumable); }));
    TheBattle().PlayerSquad().AliveSoldiers().front()->SetHealth(1);
    TapAidKits();
    Step(1);
    clock.Now = clock.Now + TimeSpan::Minutes(2);
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    const auto when = [this](const std::string& request) {
        return std::ranges::find(Http->RequestLog, request);
    };
    EXPECT_LT(when(Format("POST /api/ads/reward/battleconsumable/{0}/0", int(kits))),
              when("POST /api/battles/campaign/continue"));
}

/// Afterwards the service reports that the player has watched the whole video.
TEST_F(BattleEndToEnd, AVideoForSuppliesThatIsClosedEarlyDoesNotStopTheWave) {
    using enum platform::VideoEvent;
    ThisPlatform.Adverts = platform::MakeEmulatedAdverts({{1, Closed}, {5, Watched}});
    Open();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    constexpr auto kits = BattleConsumableName::Healing;
    UseAidKits();
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::InBattleConsumable); }));
    TheBattle().PlayerSquad().AliveSoldiers().front()->SetHealth(1);
    TapAidKits();
    EXPECT_FALSE(IsInputFree());
    ASSERT_TRUE(RunsUntil(IsInputFree)) << "the video seems to be closed";
    const std::string claim = Format("POST /api/ads/reward/battleconsumable/{0}/0", int(kits));
    EXPECT_EQ(RequestCount(claim), 0);
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(claim) == 1 && IsInputFree(); }));
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(BattleEndToEnd, SuppliesAreOfferedForAVideoAsSoonAsTheNextOneHasLoaded) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    ASSERT_TRUE(RunsUntil([] { return ui::CanShowVideoAd(AdPlacement::InBattleConsumable); }));
    TheBattle().PlayerSquad().AliveSoldiers().front()->SetHealth(1);
    ThisPlatform.Adverts->Show("", "", "");  // no video is ready now
    UseAidKits();
    const auto buttons = Game.FindAll<BattleSetupButton>();
    const auto button = std::ranges::find(buttons, BattlePreparationMode::Healing,
                                          [](const auto& each) { return each->Mode; });
    const Sprite& ground = *(*button)->Object().Get<Sprite>();
    EXPECT_TRUE(ground.IsGrey);
    EXPECT_TRUE(RunsUntil([&] { return !ground.IsGrey && (*button)->Video->IsActive(); }));
}

TEST_F(BattleEndToEnd, ThePreparationsTimeStartsWhenThePlaceHasLoaded) {
    ManualClock clock(UtcNow());
    const Connection slowDevice =
        Game.SceneLoaded.Connect([&] { clock.Now = clock.Now + TimeSpan::Seconds(100); });
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    EXPECT_EQ(TheBattle().Preparation()->Timer()->TimeRemaining(), TimeSpan::Seconds(115));
}

/// The device was laid aside while the soldiers ran in.
TEST_F(BattleEndToEnd, AWaveStartsWhenAllSoldiersHaveArrived) {
    ManualClock clock(UtcNow());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(RunsUntil([] { return BattleVisualizer::Instance() && TheBattle().Preparation()->Timer(); }));
    clock.Now = clock.Now + TimeSpan::Minutes(2);
    ASSERT_TRUE(RunsUntil([] { return TheBattle().IsRunning; }));
    const std::size_t all =
        TheBattle().PlayerSquad().AliveSoldiers().size() + TheBattle().OpponentSquad().AliveSoldiers().size();
    EXPECT_EQ(BattleGrid::Instance()->AliveSoldiers().size(), all);
}

TEST_F(BattleEndToEnd, StartingAMissionLeadsToTheBattleBegunOnAnotherDevice) {
    const auto ask = [&](const char* path) {
        return Server.Handle({.Verb = "POST", .Path = path, .Token = Services->Server.AuthToken}).Status;
    };
    ASSERT_EQ(ask("/api/battles/campaign/initiate"), 200);
    missions::BattleStart::Instance()->Begin(
        {BattleType::CampaignMission, ThePlayer().Campaign.CurrentMissionId()});
    ASSERT_TRUE(IsPrepared());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

struct RaidFromElsewhere : BattleEndToEnd {
    /// Starts a raid on another device.
    void BeginRaid() {
        ThePlayer().Arena.GetBattleOpponents();
        ASSERT_TRUE(RunsUntil([] { return !ThePlayer().Arena.ActiveOpponents().empty(); }));
        const std::string& rival = ThePlayer().Arena.ActiveOpponents().front().RaidOpponentData->Id;
        const auto answer = Server.Handle({.Verb = "POST",
                                           .Path = Format("/api/battles/battle/initiate/{0}/1", rival),
                                           .Token = Services->Server.AuthToken});
        ASSERT_EQ(answer.Status, 200) << answer.Body;
    }
    static constexpr const char* RaidContinues = "POST /api/battles/battle/continue";
};

TEST_F(RaidFromElsewhere, ALostAnswerDoesNotLeaveThePlayerOnTheLoadingScreen) {
    BeginRaid();
    Server.AddFault({.Match = RaidContinues, .Kind = FaultKind::Drop});
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(Shows(*Popups().Notification));
    EXPECT_TRUE(ui::LoadingScreen::Instance()->IsVisible());
    GameContext::Get<model::IGame>().RefreshState();  // as after a long pause
    EXPECT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(Game.SceneName(), "MilitaryBase");
    EXPECT_EQ(RequestCount(RaidContinues), 1);
}

TEST_F(RaidFromElsewhere, TheLoadingScreenCoversTheBattleThatItReplaces) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Server.Handle({.Verb = "POST", .Path = "/api/battles/leave", .Token = Services->Server.AuthToken});
    BeginRaid();
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(RaidContinues) == 1; }));
    EXPECT_TRUE(ui::LoadingScreen::Instance()->IsVisible());
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    EXPECT_EQ(TheBattle().Settings().BattleType, BattleType::Simple);
}

TEST_F(BattleEndToEnd, TheCameraMovesToTheNextWaveEvenIfAllSoldiersAreRemoved) {
    BecomeInvincible();
    ASSERT_TRUE(LogsInAgain());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const Connection end = BattleVisualizer::Instance()->NextWaveBegins.Connect([] {
        BattleGrid& grid = *BattleGrid::Instance();
        for (const auto& each : grid.AliveSoldiers()) grid.RemoveSoldier(*each, BattleGrid::Body::Goes);
    });
    const auto eye = Game.Find<MultiwaveEnvironment>()->Eye;
    const float before = eye->World().Position.x;
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    ASSERT_TRUE(IsPrepared());
    EXPECT_GT(eye->World().Position.x, before + 5);
}

TEST_F(BattleEndToEnd, TheFirstSegmentsNumberChoosesTheLightOfAllWaves) {
    using enum BattleLocationName;
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const model::BattlePreparingState pending = ThePlayer().PendingBattle();
    struct Case {
        BattleLocationName Place;
        std::vector<int> Segments;
        int Wave;
        std::string Light, FirstSegment;
    };
    const std::string day = "Surroundings";
    for (const Case& each :
         {Case{MultiwaveDesert, {2, 3}, 0, day, "MultiwaveDesert02"},
          Case{MultiwaveDesert, {6, 4}, 0, "light_sandstorm", "MultiwaveDesert03"},
          Case{MultiwaveJungle, {8, 1}, 1, "light_rain", "MultiwaveJungle01"},  // after a restart
          Case{MultiwaveHelicarrier, {7}, 0, "light_night", "MultiwaveHelicarrier01"},
          Case{MultiwaveHelicarrier, {10}, 0, day, "MultiwaveHelicarrier00"}}) {  // of a newer server
        const auto state = std::make_shared<model::BattlePreparingStateData>(*pending);
        state->BattleLocationBack.Segments = each.Segments;
        state->CurrentWaveIndex = each.Wave;
        ThePlayer().Battles.Prepare(state, ThePlayer().Campaign, each.Place);
        ASSERT_TRUE(Reaches(ToScene(each.Place)));
        ASSERT_TRUE(IsPrepared());
        const MultiwaveEnvironment& scenery = *Game.Find<MultiwaveEnvironment>();
        EXPECT_EQ(Surroundings::Current().Object().Name, each.Light);
        EXPECT_EQ(scenery.Object().Child(-scenery.FirstSegment).Name, each.FirstSegment);
    }
}

TEST_F(BattleEndToEnd, TheDeckOfTheLastWaveFallsWithItsMarks) {
    BecomeInvincible();
    ASSERT_TRUE(LogsInAgain());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    ThePlayer().Battles.Prepare(ThePlayer().PendingBattle(), ThePlayer().Campaign,
                                BattleLocationName::MultiwaveHelicarrier);
    ASSERT_TRUE(Reaches(SceneName::MultiwaveHelicarrier));
    ASSERT_TRUE(IsPrepared());
    const SceneObject& carrier = Game.Find<MultiwaveEnvironment>()->Object();
    const Handle<SceneObject> first = carrier.Child(0), second = carrier.Child(1);
    BattlePools::Instance()->AddMark({"ScorchMark"}, {});
    const auto marksCount = [] {
        return std::ranges::count(Engine::Get().FindAll<MeshRenderer>(), "ScorchMark",
                                  [](const auto& each) { return each->Object().Name; });
    };
    ASSERT_EQ(marksCount(), 1);
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    ASSERT_TRUE(IsPrepared());
    EXPECT_TRUE(RunsUntil([&] { return !first; }));
    EXPECT_TRUE(second);
    EXPECT_EQ(marksCount(), 0);
}

TEST_F(BattleEndToEnd, TheBackKeyAsksBeforeItEndsAFight) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    ASSERT_TRUE(RunsUntil(IsInputFree));
    Input::Back.Raise();
    EXPECT_TRUE(Popups().ApplicationQuit->IsActive());
    Input::Back.Raise();  // cancels the question
    EXPECT_FALSE(Popups().ApplicationQuit->IsActive());
    EXPECT_TRUE(Screens::IsCurrent<BattleVisualizationScreen>());
}

TEST_F(BattleEndToEnd, ATapOnASoldierShowsHisHealthDuringTheBattleOnly) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto tapSomebody = [this] {
        const glm::vec3 chest = BattleGrid::Instance()->AliveSoldiers().front()->Chest();
        Hand.Tap(glm::vec2(Camera::Main()->WorldToScreen(chest)));
    };
    const auto barsCount = [] {
        return std::ranges::count_if(BattleMarks::Instance()->Object().GetAllBelow<HealthBar>(),
                                     [](const auto& each) { return each->Bar->IsActiveSelf(); });
    };
    tapSomebody();
    EXPECT_EQ(barsCount(), 0) << "during preparation a tap selects the soldier";
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    ASSERT_EQ(barsCount(), 0);
    tapSomebody();
    EXPECT_EQ(barsCount(), 1);
    for (const auto& each : Game.FindAll<HealthBar>())
        if (each->Bar->IsActiveSelf()) EXPECT_EQ(each->Fill->Fill, 1) << "the battle has just begun";
}

TEST_F(BattleEndToEnd, ATapOnASoldierBeforeTheBattleSelectsHim) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto squad = TheBattle().PlayerSquad().AliveSoldiers();
    ASSERT_EQ(squad.size(), 6u);
    std::optional<SoldierIdentity> tapped;
    Connection taps;
    for (const auto& each : BattleGrid::Instance()->AliveSoldiers())
        taps += each->Tapped.Connect([&](SoldierIdentity id) { tapped = id; });
    for (const auto& man : squad) {
        tapped.reset();
        const glm::vec3 chest = BattleGrid::Instance()->GetAliveSoldier(man->Identity)->Chest();
        Hand.Tap(glm::vec2(Camera::Main()->WorldToScreen(chest)));
        EXPECT_EQ(tapped, man->Identity);
    }
}

TEST_F(BattleEndToEnd, WithTwoThumbsTheTouchedSoldierGetsTheOrder) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto squad = TheBattle().PlayerSquad().AliveSoldiers();
    const auto enemies = TheBattle().OpponentSquad().AliveSoldiers();
    const auto placeOf = [](const auto& soldier) {
        const glm::vec3 chest = BattleGrid::Instance()->GetAliveSoldier(soldier->Identity)->Chest();
        return glm::vec2(Camera::Main()->WorldToScreen(chest));
    };
    Finger other{Game, 1};
    Hand.Press(placeOf(squad[3]));
    other.Tap(placeOf(enemies[0]));
    Hand.Lift(placeOf(squad[3]));
    EXPECT_EQ(squad[3]->TargetVictim, enemies[0]->Identity);

    Hand.Tap(placeOf(squad[4]));
    other.Press(placeOf(enemies[1]));
    Hand.Press(placeOf(squad[5]));
    other.Lift(placeOf(enemies[1]));
    EXPECT_EQ(squad[4]->TargetVictim, enemies[1]->Identity) << "the next soldier was touched early";
    other.Tap(placeOf(enemies[0]));
    Hand.Lift(placeOf(squad[5]));
    EXPECT_EQ(squad[5]->TargetVictim, enemies[0]->Identity);
    EXPECT_EQ(TheBattle().Preparation()->AttackerVictimPairs().size(), 3u);

    const glm::vec3 feet = BattleGrid::Instance()->GetCellPosition(enemies[0]->CurrentPosition);
    const glm::vec2 ring(Camera::Main()->WorldToScreen(feet - glm::vec3(0, 0, 0.2f)));
    ASSERT_TRUE(Ui::Get().Pick(Ui::Get().ToUnits(ring))->Get<SoldierHighlight>());
    Hand.Tap(placeOf(squad[4]));
    other.Press(ring);
    Hand.Tap(placeOf(squad[5]));
    other.Lift(ring);
    EXPECT_EQ(squad[4]->TargetVictim, enemies[0]->Identity) << "the ring under a target was touched";
}

/// The touchable boxes of the buttons that cancel orders, in units.
static std::vector<Box> FindCancelButtons() {
    std::vector<Box> boxes;
    for (const auto& each : BattleMarks::Instance()->Object().GetAllBelow<Button>())
        boxes.push_back(each->Object().Get<Hitbox>()->LocalBox() +
                        glm::vec2(each->Object().World().Position));
    return boxes;
}

static bool IsSoldierIn(const Box& box) {
    const Camera& eye = *Camera::Main();
    for (const float x : {box.Min.x, box.Center().x, box.Max.x})
        for (const float y : {box.Min.y, box.Center().y, box.Max.y}) {
            for (const RayHit& hit : Physics::CastAll(eye.RayThrough(Ui::Get().ToPixels({x, y}))))
                if (hit.Collider->Object().Get<BattleSoldierView>()) return true;
        }
    return false;
}

TEST_F(BattleEndToEnd, TheButtonsThatCancelOrdersCoverNeitherSoldiersNorEachOther) {
    using enum BattleLocationName;
    Random random(1);
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    int buttons = 0, faults = 0;
    for (const BattleLocationName place : {MultiwaveDesert, MultiwaveHelicarrier, MultiwaveJungle})
        for (const glm::vec2 pixels : ScreenShapes) {
            Screen.SetScreen(pixels);
            Input::Screen = pixels;
            ThePlayer().Battles.Prepare(ThePlayer().PendingBattle(), ThePlayer().Campaign, place);
            ASSERT_TRUE(RunsUntil([] { return !Screens::IsCurrent<BattleSetupScreen>(); }));
            ASSERT_TRUE(IsPrepared());
            const auto enemies = TheBattle().OpponentSquad().AliveSoldiers();
            for (int orders = 0; orders < 20; ++orders) {
                for (const auto& each : TheBattle().PlayerSquad().AliveSoldiers())
                    each->TargetVictim = (*SelectRandom(enemies, random))->Identity;
                PreparationModes::Instance()->SwitchToMode(BattlePreparationMode::AttackSettings);
                Step();
                const std::vector<Box> boxes = FindCancelButtons();
                for (const Box& each : boxes) {
                    ++buttons;
                    faults += IsSoldierIn(each) || std::ranges::any_of(boxes, [&](const Box& other) {
                                  const glm::vec2 apart = glm::abs(other.Center() - each.Center());
                                  return &other != &each && std::max(apart.x, apart.y) < each.Size().x - 0.1f;
                              });
                }
            }
        }
    EXPECT_GT(buttons, 500);
    EXPECT_LE(faults * 100, buttons) << faults << " of " << buttons;
}

TEST_F(BattleEndToEnd, ADraggedCameraTurnsBackAfterAWhile) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto& camera = *BattleCameraManager::Instance();
    const auto yaw = [&] { return std::remainder(ToEuler(camera.Object().World().Rotation).y, 360.f); };
    Hand.Drag({900, 400}, {600, 400}, 0.3);
    EXPECT_EQ(yaw(), 0) << "the board of the preparation stands still";
    Fight();
    ASSERT_TRUE(
        RunsUntil([&] { return camera.State() == CameraControllingState::AutoFocusPlusManualControlling; }));
    Hand.Drag({900, 400}, {500, 400}, 0.3);
    EXPECT_NEAR(yaw(), camera.MaxYaw, 0.1f);
    Step(1);
    EXPECT_NEAR(yaw(), camera.MaxYaw, 0.1f) << "the camera must not turn back at once";
    EXPECT_TRUE(RunsUntil([&] { return yaw() < camera.MaxYaw / 2; })) << "the fight goes on elsewhere";
}

struct VipBattleEndToEnd : BattleEndToEnd {
    VipBattleEndToEnd() : BattleEndToEnd(local_server::StartPreset::Late) { BecomeInvincible(); }
};

TEST_F(VipBattleEndToEnd, AnAutomaticBattleIsNotPrepared) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    ASSERT_GT(TheBattle().WavesCount(), 1);
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    Tap(*Screens::GetScreen<BattleVisualizationScreen>().AutoBattleButton);
    EXPECT_TRUE(RunsUntil([&] {
        return std::ranges::any_of(Game.FindAll<ui::UIHint>(), [](const auto& each) {
            return each->Words().Text == ui::Loc::GetTranslation("Difficulty", "PVEAuto");
        });
    })) << "the player must know what an automatic battle does not use";
    int prepared = 0;
    const Connection link = Screens::Instance()->ScreenShown.Connect(
        [&] { prepared += Screens::IsCurrent<BattleSetupScreen>(); });
    EXPECT_TRUE(ReachesScreen<BattleEndScreen>() || ReachesScreen<BattleEndScreen>());
    EXPECT_EQ(prepared, 0);
}

TEST_F(VipBattleEndToEnd, WithoutASubscriptionTheNextWaveIsPreparedByThePlayer) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    Tap(*Screens::GetScreen<BattleVisualizationScreen>().AutoBattleButton);
    ASSERT_TRUE(TheBattle().IsAutoBattle);
    ASSERT_FALSE(TheBattle().IsLastOrSingleBattle());
    ThePlayer().UpdateVipSubscription({});
    EXPECT_TRUE(IsPrepared()) << "without VIP time the next wave must wait for the player";
}

TEST_F(VipBattleEndToEnd, AnAutomaticBattleThatIsRefusedWaitsForThePlayer) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Fight();
    ASSERT_TRUE(ReachesScreen<BattleVisualizationScreen>());
    Tap(*Screens::GetScreen<BattleVisualizationScreen>().AutoBattleButton);
    const char* const request = "POST /api/battles/campaign/continue";
    Server.AddFault({.Match = request, .Kind = FaultKind::Code, .Value = 151, .Times = 2});
    Http->RequestLog.clear();
    ASSERT_TRUE(IsPrepared());
    const auto& field = *BattleVisualizer::Instance();
    // One more soldier runs in.
    field.Arrangement->StartArrangement({BattleGrid::Instance()->AliveSoldiers().front()});
    ASSERT_TRUE(RunsUntil([&] { return !field.IsSoldiersArrangementInProgress(); }));
    Step(0.1);
    EXPECT_EQ(RequestCount(request), 1);
    Fight();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(request) == 2; }));
    ASSERT_TRUE(IsPrepared());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(BattleEndToEnd, ALoginDuringTheLastWaveEndsItsReplay) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    ASSERT_TRUE(RunsUntil([] {
        if (Screens::IsCurrent<BattleSetupScreen>() && IsInputFree()) Fight();
        return TheBattle().IsRunning && TheBattle().IsLastOrSingleBattle();
    }));
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(ReachesScreen<BattleEndScreen>());
    EXPECT_FALSE(TheBattle().IsRunning);
    EXPECT_TRUE(BattleVisualizer::Instance()->ActionsFlow->IsFlowInterrupted());
}

struct ExpiredSessionInBattle : BattleEndToEnd {
    bool IsToldOfRefusal() {
        return RunsUntil([this] {
            return std::ranges::any_of(Game.FindAll<Label>(), [](const Handle<Label>& each) {
                return each->Text == "That did not work. Please try again.";
            });
        });
    }
};

TEST_F(ExpiredSessionInBattle, ARefusedStartOfABattleOrWaveShowsAHintAndCanBeRepeated) {
    const model::MissionKey mission{BattleType::CampaignMission, ThePlayer().Campaign.CurrentMissionId()};
    Server.AddFault({.Match = "PUT /api/shop/offers", .Kind = FaultKind::Status, .Value = 401});
    ThePlayer().Offers.Synchronize();
    missions::BattleStart::Instance()->Begin(mission);
    EXPECT_TRUE(IsToldOfRefusal());
    EXPECT_TRUE(RunsUntil([] { return !ui::LoadingScreen::Instance()->IsVisible(); }));
    missions::BattleStart::Instance()->Begin(mission);
    ASSERT_TRUE(IsPrepared());

    Server.AddFault(
        {.Match = "POST /api/battles/campaign/continue", .Kind = FaultKind::Status, .Value = 401});
    Fight();
    EXPECT_TRUE(IsToldOfRefusal());
    ASSERT_TRUE(IsPrepared());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

/// The preparation's time ends before all soldiers have run in, and the session expires.
TEST_F(ExpiredSessionInBattle, ThePlayerCanFightAfterTheDeviceWasLaidAsideWhileTheSoldiersRanIn) {
    ManualClock clock(UtcNow());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(RunsUntil([] { return BattleVisualizer::Instance() && TheBattle().Preparation()->Timer(); }));
    Server.AddFault(
        {.Match = "POST /api/battles/campaign/continue", .Kind = FaultKind::Status, .Value = 401});
    clock.Now = clock.Now + TimeSpan::Minutes(10);
    ASSERT_TRUE(IsToldOfRefusal());
    ASSERT_TRUE(IsPrepared());
    EXPECT_TRUE(Screens::GetScreen<BattleSetupScreen>().Root->IsActiveSelf());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(ExpiredSessionInBattle, AnOrderDroppedBehindAnotherFailedRequestShowsAHint) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Server.AddFault({.Match = "PUT /api/shop/offers", .Kind = FaultKind::Status, .Value = 401});
    ThePlayer().Offers.Synchronize();
    TheBattle().Preparation()->Refill(BattleConsumableName::Healing);
    EXPECT_TRUE(IsToldOfRefusal());
}

/// The second message replaces the first, whose login the battle was waiting for.
TEST_F(BattleEndToEnd, ARefusedWaveCanBeFoughtAgainEvenIfTheConnectionIsLostMeanwhile) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Server.AddFault(
        {.Match = "POST /api/battles/campaign/continue", .Kind = FaultKind::Status, .Value = 500});
    Fight();
    ASSERT_TRUE(Shows(*Popups().Notification));
    Http->IsCutOff = true;
    ThePlayer().Offers.Synchronize();  // as the game does by itself
    ASSERT_TRUE(RunsUntil([] { return Popups().Notification->Caption->Text == "No connection"; }));
    Http->IsCutOff = false;
    ASSERT_TRUE(ConfirmsMessagesUntil());
    ASSERT_TRUE(IsPrepared());
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(BattleEndToEnd, AfterLeavingABattleAnExpiredSessionDoesNotLeadBack) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Server.AddFault({.Match = "POST /api/battles/leave", .Kind = FaultKind::Status, .Value = 401});
    Http->Delay = 3;  // the player is in the base already
    GameContext::Get<BattleLocation>().LeaveBattle();
    ASSERT_TRUE(RunsUntil([&] { return RequestCount("POST /api/battles/leave") == 2 && !Http->IsLate(); }));
    ASSERT_TRUE(ConfirmsMessagesUntil());
    EXPECT_EQ(Game.SceneName(), "MilitaryBase");
}

TEST_F(BattleEndToEnd, AfterAnExpiredSessionGoldAndSuppliesMatchTheServer) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    const auto owned = [] {
        const BattlePreparationConsumableAction& kits =
            TheBattle().PlayerSquad().Consumable(BattleConsumableName::Healing);
        return std::pair(ThePlayer().Resources.Money(), kits.Stock.CurrentRefillsCount);
    };
    ASSERT_TRUE(TheBattle().PlayerSquad().Consumable(BattleConsumableName::Healing).CanRefill());
    Server.AddFault({.Match = "PUT /api/battles/healings/refill", .Kind = FaultKind::Status, .Value = 401});
    Http->RequestLog.clear();
    TheBattle().Preparation()->Refill(BattleConsumableName::Healing);
    ASSERT_TRUE(RunsUntil([&] { return RequestCount(Login) == 1; }));
    ASSERT_TRUE(ConfirmsMessagesUntil());
    const auto shown = owned();
    ASSERT_TRUE(LogsInAgain());
    EXPECT_EQ(owned(), shown);
}

TEST_F(BattleEndToEnd, ADoubleTapThatLeavesAModeBuysNoSupplies) {
    EditProfile([](networking::PlayerDTO& player) { player.Money = New(Money{1000, 0}); });
    ASSERT_TRUE(LogsInAgain());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    constexpr auto strikes = BattleConsumableName::AirStrike;
    BattleSquad& squad = TheBattle().PlayerSquad();
    PreparationModes::Instance()->SwitchToMode(BattlePreparationMode::AirStrike);
    while (squad.Consumable(strikes).CanConsume()) squad.Consume(strikes);
    Step(1);
    Finger hand{Game};
    const auto tap = [&] {
        for (const auto& each : Game.FindAll<BattleSetupButton>())
            if (each->Mode == BattlePreparationMode::AirStrike)
                hand.Tap(Ui::Get().ToPixels(glm::vec2(each->Object().World().Position)));
        Step(0.1);
        return squad.Consumable(strikes).CanConsume() || ui::PopupManager::IsPopupActive<ui::PopupConfirm>();
    };
    EXPECT_FALSE(tap());
    EXPECT_EQ(PreparationModes::Instance()->CurrentMode(), BattlePreparationMode::AttackSettings);
    Step(0.4);
    EXPECT_FALSE(tap()) << "the price has just appeared";
    Step(1);
    EXPECT_TRUE(tap());
}

TEST_F(BattleEndToEnd, TheButtonHidesItsCountWhenTheLastAirStrikeHasATarget) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    constexpr auto strikes = BattleConsumableName::AirStrike;
    BattleSquad& squad = TheBattle().PlayerSquad();
    while (squad.Consumable(strikes).Stock.CurrentCount > 1) squad.Consume(strikes);
    const auto buttons = Game.FindAll<BattleSetupButton>();
    const auto button = std::ranges::find(buttons, BattlePreparationMode::AirStrike,
                                          [](const auto& each) { return each->Mode; });
    EXPECT_TRUE((*button)->Count->IsActive());
    EXPECT_EQ((*button)->Value->Text, "1");
    TheBattle().Preparation()->SetAirStrike(TheBattle().OpponentSquad().AliveSoldiers().front()->Identity);
    Step();
    EXPECT_FALSE((*button)->Count->IsActive());
    EXPECT_FALSE((*button)->RefillPrice->Object().IsActive());
    EXPECT_FALSE((*button)->Object().Get<Sprite>()->IsGrey);
}

TEST_F(BattleEndToEnd, AnOlderAnswerGivesNoGoldBackThatWasPaidForSupplies) {
    EditProfile([](networking::PlayerDTO& player) { player.Money = New(Money{1000, 0}); });
    ASSERT_TRUE(LogsInAgain());
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    constexpr auto kits = BattleConsumableName::Healing;
    BattleSquad& squad = TheBattle().PlayerSquad();
    while (squad.Consumable(kits).CanConsume()) squad.Consume(kits);
    model::PlayerResources& resources = ThePlayer().Resources;
    const Money before = resources.Money();
    TapAidKits();
    EXPECT_EQ(resources.Money(), before) << "no soldier is wounded, so no aid kit is bought";
    squad.AliveSoldiers().front()->SetHealth(1);
    std::string price;
    const auto buy = [&] {
        for (const auto& each : Game.FindAll<BattleSetupButton>())
            if (each->Mode == BattlePreparationMode::Healing) price = each->RefillPrice->Amount->Text;
        TapAidKits();
        if (const auto question = ui::PopupManager::GetPopup<ui::PopupConfirm>(); question->IsActive())
            Tap(*question->YesButton);
    };
    while (!Services->RestClient.IsFull()) ThePlayer().Army.Synchronize();
    buy();
    EXPECT_EQ(resources.Money(), before) << "too much waits already";
    EXPECT_FALSE(squad.Consumable(kits).CanConsume());
    ASSERT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
    buy();
    const Money left = resources.Money();
    EXPECT_EQ(std::to_string(before.Real - left.Real), price);
    resources.SetMoney(before);
    EXPECT_EQ(resources.Money(), left);
    ASSERT_TRUE(RunsUntil([&] { return !Services->RestClient.IsWaiting(); }));
    resources.SetMoney(left);
    EXPECT_EQ(resources.Money(), left) << "the server has heard of it";
}

TEST_F(BattleEndToEnd, AfterALongPauseThePlayerMayPrepareAgain) {
    ManualClock clock(UtcNow());
    ThePlayer().Campaign.InitiateBattle();
    constexpr int longest = 2400;  // longer than the game remembers a social network's answers
    const auto pause = [&](bool isAsleep, int seconds = longest) {
        ASSERT_TRUE(IsPrepared());
        Http->RequestLog.clear();
        Http->Delay = 2;  // the countdown ends before the login is answered
        if (!isAsleep) Game.FocusChanged.Raise(false);
        clock.Now = clock.Now + TimeSpan::Seconds(seconds);
        if (isAsleep) Step(seconds);
        else Game.FocusChanged.Raise(true);
        Step(8);
        ASSERT_TRUE(IsPrepared());
        EXPECT_GT(TheBattle().Preparation()->Timer()->TimeRemaining(), TimeSpan::Seconds(100)) << seconds;
        EXPECT_EQ(RequestCount("POST /api/battles/campaign/continue"), 0)
            << "the server would refuse the fight";
        Http->Delay = 0;
    };
    for (const int seconds : {400, 130, longest}) {
        pause(true, seconds);
        EXPECT_EQ(RequestCount(Login), 1) << seconds;
    }
    pause(false);
    EXPECT_EQ(RequestCount(Login), 1);
    auto& facebook = GameContext::Get<AuthorizationController>().Social(SocialNetworkName::Facebook);
    facebook.Connect();
    ASSERT_TRUE(RunsUntil([&] { return !facebook.IsAuthorizationInProgress(); }));
    pause(false);  // the login first asks the social network
    EXPECT_EQ(RequestCount("POST /api/account/facebook/login"), 1);
    Fight();
    EXPECT_TRUE(ReachesScreen<BattleVisualizationScreen>());
}

TEST_F(BattleEndToEnd, AMessageExplainsThatTheBattleIsOver) {
    ThePlayer().Campaign.InitiateBattle();
    ASSERT_TRUE(IsPrepared());
    Server.Handle({.Verb = "POST", .Path = "/api/battles/leave", .Token = Services->Server.AuthToken});
    GameContext::Get<model::IGame>().RefreshState();
    ASSERT_TRUE(Reaches(SceneName::MilitaryBase));
    ASSERT_TRUE(Popups().Notification->IsActive());
    EXPECT_EQ(Popups().Notification->Caption->Text, "The battle is over");
}

}  // namespace
}  // namespace kestrova::startup
