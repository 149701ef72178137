#include "battle/camera/battle_camera_manager.h"
#include "battle/field/battle_visualizer.h"
#include "battle/loot/loot_view.h"
#include "battle/playback/action_logs_set.h"
#include "battle/playback/time_scale_controller.h"
#include "battle/screens/battle_end_screen.h"
#include "battle/screens/battle_visualization_screen.h"
#include "battle/shots/battle_pools.h"
#include "battle/shots/bullet.h"
#include "battle/shots/hook.h"
#include "battle/shots/quadrocopter.h"
#include "battle/shots/shots.h"
#include "battle/soldiers/keen_eye_laser.h"
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "engine/animation/animation.h"
#include "engine/audio/audio.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/render/lines.h"
#include "engine/render/particles.h"
#include "engine/render/rendering.h"
#include "engine/tween/tween.h"
#include "engine/ui/ui.h"
#include "foundation/game/weapon_names.h"
#include "foundation/json/json.h"
#include "foundation/logger.h"
#include "local_server/battle/simulation.h"
#include "model/game_context.h"
#include "platform/platform.h"
#include "scene/cameras/per_position_shaker.h"
#include "scene/layers.h"
#include "tests/battle/random_battle.h"
#include "tests/engine/core_fixture.h"
#include "tests/engine/screen_shapes.h"
#include "tests/temp_folder.h"
#include "ui/hints/hint.h"
#include "ui/screens/menu_screens_controller.h"

#include <gmock/gmock.h>

namespace kestrova::battle {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Plays battle logs in the scene of a battle.
class PlaybackTest : public CoreTest {
protected:
    PlaybackTest() {
        EngineLog::SetCapture([](std::string_view message, std::string_view trace, LogKind kind) {
            if (kind != LogKind::Log) Log.push_back(std::string(message) + " | " + std::string(trace));
        });
    }

    /// Plays the log and returns the health of all soldiers who are alive at the end.
    std::map<SoldierIdentity, int> Show(const BattleInfo& before, std::vector<ActionLog> log) {
        const auto data = std::make_shared<model::BattleData>();
        data->SimulationInfo = New(SimulationInfo{0, New(before), std::move(log)});
        auto battle = std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
        const GameContext::Entry<std::shared_ptr<Battle>> entry(battle);
        Game.LoadScene(Place);
        Step(0);
        const Handle<BattleVisualizer> visualizer = BattleVisualizer::Instance();
        bool isOver = false;
        const Connection link = visualizer->BattleFinished.Connect([&] { isOver = true; });
        for (int frame = 0; frame < 20'000 && !isOver; ++frame) {
            Step(1 / 30.0);
            if (EachFrame) EachFrame();
        }
        EXPECT_TRUE(isOver) << "the battle got stuck";
        Step(5);  // the last victims need time to fall
        for (int frame = 0; frame < 150; ++frame) Step(1 / 30.0);
        EXPECT_THAT(Game.FindAll<Bullet>(), IsEmpty()) << "all bullets have come back";
        for (const Handle<BattleSoldierView>& each : Game.FindAll<BattleSoldierView>())
            EXPECT_FALSE(each->Object().Name.ends_with("_Dead_Dead")) << "a soldier died twice";
        Crowded += CountCrowded();
        std::map<SoldierIdentity, int> standing;
        for (const Handle<BattleSoldierView>& each : BattleGrid::Instance()->AliveSoldiers()) {
            const int own = before.GetSoldier(each->Identity())->MaxHealth;
            const int bonus = each->MaxHealth() - own;  // bonus health ends with the wave
            standing[each->Identity()] = std::clamp(each->Health() - bonus, 1, own);
        }
        Game.LoadScene("Empty");
        Step(0);
        return standing;
    }

    /// A crate, car or house.
    static bool IsObstacleAt(glm::vec3 place) {
        constexpr float height = 5;
        return Physics::Cast({place + glm::vec3(0, height, 0), {0, -1, 0}}, height - 0.05f,
                             LayerMask::FromNames("BulletCollision"))
            .has_value();
    }

    /// Number of dead soldiers who overlap an obstacle, another body or a living soldier.
    static int CountCrowded() {
        constexpr float least = 0.17f;
        std::vector<glm::vec3> taken;
        for (const Handle<BattleSoldierView>& each : BattleGrid::Instance()->AliveSoldiers())
            taken.push_back(each->Object().World().Position);
        int crowded = 0;
        for (const Handle<BattleSoldierView>& each : BattleGrid::Instance()->DeadSoldiers()) {
            const Transform lies = each->RestingPlace();
            const std::vector body{lies.Position, lies.TransformPoint({0, 0, -0.3f}),
                                   lies.TransformPoint({0, 0, -0.58f})};
            crowded += std::ranges::any_of(body, [&](glm::vec3 part) {
                return IsObstacleAt(part) || std::ranges::any_of(taken, [&](glm::vec3 other) {
                           return glm::distance(part, other) < least;
                       });
            });
            taken.insert(taken.end(), body.begin(), body.end());
        }
        return crowded;
    }

    std::string Place = "MultiwaveDesert";
    int Crowded = 0;                  // overlapping bodies after all battles that were shown
    std::function<void()> EachFrame;  // called in each frame while a battle is shown

    TempFolder Folder;
    Platform ThisPlatform{Folder.Path};
    Templates All;
    Input Keys;
    Ui Widgets;
    TweenStep Tweens;
    Animation Figures;
    Physics World;
    Rendering Picture;
};

TEST_F(PlaybackTest, APlayedBattleEndsWithTheSurvivorsAndHealthOfTheServersBattle) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(11);
    const std::array places{"MultiwaveDesert", "Mexico", "MultiwaveJungle", "Tokyo", "NewYork"};
    for (int number = 0; number < 60; ++number) {
        Place = places[std::size_t(number) % places.size()];
        BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 3 + number / 2);
        if (number % 6 == 0)  // without weapons all soldiers crowd together
            for (const Ref<SquadInfo>& squad : info.Squads)
                for (const Ref<SoldierInfo>& each : squad->AllSoldiers) {
                    each->Skills.clear();
                    each->StartWeapon = noWeapon;
                }
        const auto before = FromJson<BattleInfo>(ToJson(info));
        const auto wave = local_server::FightWave(info, GameConfigProvider(), std::uint32_t(number));
        std::map<SoldierIdentity, int> fought;
        for (const Ref<SquadInfo>& squad : info.Squads)
            for (const Ref<SoldierInfo>& each : squad->GetAliveSoldiers())
                fought[each->Identity] = each->Health;
        Log.clear();
        EXPECT_EQ(Show(before, wave.Log), fought) << "battle " << number;
        EXPECT_THAT(Log, IsEmpty()) << "battle " << number;
    }
    EXPECT_LT(Crowded, 3) << "few of hundreds of bodies may overlap, where no room is left";
}

TEST_F(PlaybackTest, NoCellOfABattlefieldTouchesAnObstacle) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const auto expectRoom = [](const std::string& place) {
        constexpr float elbowRoom = 0.2f;
        const BattleGrid& grid = *BattleGrid::Instance();
        for (int x = 0; x < grid.ColumnsCount; ++x)
            for (int y = 0; y < grid.RowsCount; ++y)
                for (int angle = 0; angle < 360; angle += 45)
                    EXPECT_FALSE(IsObstacleAt(grid.GetCellPosition({x, y}) +
                                              FromEuler({0, float(angle), 0}) * glm::vec3(0, 0, elbowRoom)))
                        << place << ToText(Position{x, y});
    };
    for (const char* const city : {"NewYork", "Paris", "London", "Mexico", "Tokyo"}) {
        Game.LoadScene(city);
        Step(0);
        expectRoom(city);
    }
    for (const auto& file : Assets::FilesBelow("objects/places", ".json")) {
        const std::string segment = file.stem();
        if (!segment.starts_with("Multiwave")) continue;
        const Handle<SceneObject> shown = Template{segment}.CreateAt({});
        expectRoom(segment);
        shown->Destroy();
        Step(0);
    }
}

/// No soldier may stand behind his neighbour, the buttons of the preparation or the texts of a lesson.
TEST_F(PlaybackTest, EverySoldierIsVisibleBeforeABattleOnEveryScreenSize) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const glm::vec2 before = Input::Screen;
    for (const std::size_t count : {6, 3, 1}) {
        Random random(3);
        const BattleInfo drawn = MakeRandomBattle(random, GameConfigProvider(), 5);
        BattleInfo info;
        for (const Ref<SquadInfo>& squad : drawn.Squads) {
            SquadInfo::Soldiers soldiers = squad->GetSoldiers();
            soldiers.resize(count);
            for (const Ref<SoldierInfo>& each : soldiers) each->StartPosition.reset();
            info.PlaceSquad(SquadInfo::Make("", squad->Camp, 0, 0), soldiers, DefaultDispositionManager());
        }
        const auto data = std::make_shared<model::BattleData>();
        data->SimulationInfo = New(SimulationInfo{0, New(info), {}});
        auto battle = std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
        const GameContext::Entry<std::shared_ptr<Battle>> entry(battle);
        Game.LoadScene("MultiwaveDesert");
        Step(0);
        const BattleGrid& grid = *BattleGrid::Instance();
        EXPECT_THROW(grid.GetCellPosition({10, 0}), ArgumentOutOfRangeError);
        for (const glm::vec2 shape : ScreenShapes) {
            Widgets.SetScreen(shape);
            BattleCameraManager::Instance()->TweenCameraToPreparationPhase(0);
            Step();
            Step();
            std::vector<glm::vec3> places;
            for (const Ref<SquadInfo>& squad : info.Squads)
                for (const Ref<SoldierInfo>& each : squad->AllSoldiers) {
                    const std::string who =
                        Format("{0} of {1}, {2}", ToText(*each->StartPosition), int(count), shape.x);
                    const glm::vec3 feet = grid.GetCellPosition(*each->StartPosition);
                    for (const glm::vec3& other : places) EXPECT_GT(glm::distance(feet, other), 0.39f);
                    places.push_back(feet);
                    const glm::vec3 outward(squad->Camp == Camp::Attacker ? -0.4f : 0.4f, 0, 0);
                    const glm::vec3 foot = Camera::Main()->WorldToViewport(feet + outward);
                    const glm::vec3 head =
                        Camera::Main()->WorldToViewport(feet + outward + glm::vec3(0, 1.1f, 0));
                    EXPECT_GT(std::min(foot.x, head.x), 0.025f) << who;
                    EXPECT_LT(std::max(foot.x, head.x), 0.975f) << who;
                    // Heights of the buttons and texts, in units of the UI.
                    constexpr float buttons = 120, words = 190;
                    const float height = Ui::Get().Screen().Size().y;
                    EXPECT_GT(foot.y * height, buttons) << who;
                    EXPECT_LT(head.y * height, height - words) << who;
                }
        }
    }
    Widgets.SetScreen(before);
}

TEST_F(PlaybackTest, AnEntryForAMissingSoldierIsLoggedAndSkipped) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 3);
    ActionLog stranger;
    stranger.ActionName = ActionName::WeaponReload;
    stranger.SoldierId = SoldierIdentity{99, Camp::Attacker};
    Log.clear();
    EXPECT_EQ(Show(info, {stranger}).size(), 12u);
    EXPECT_EQ(Log.size(), 1u);
}

DamageLog OneHit(SoldierIdentity hurt, int amount) {
    DamageLog damage;
    damage.ShotsCount = 1;
    DamageLogItem& item = damage.Items.emplace_back();
    item.SoldierId = item.TargetSoldierId = hurt;
    item.Amount = amount;
    return damage;
}

static ActionLog Shooting(SoldierIdentity target, const DamageLog& damage) {
    ActionLog entry;
    entry.ActionName = ActionName::WeaponAttack;
    entry.SoldierId = SoldierIdentity{1, Camp::Attacker};
    entry.Parameters.SetParameter(LogKey::Target, New(target));
    entry.Parameters.SetParameter(LogKey::Weapon, WeaponName::AssaultRifle1);
    entry.Parameters.SetParameter(LogKey::Damage, New(damage));
    return entry;
}

TEST_F(PlaybackTest, AHitSoldierLosesHealthEvenIfTheNamedTargetIsMissing) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity hurt{2, Camp::Defender};
    std::vector<ActionLog> log;
    for (const ActionName name : {ActionName::AirStrike, ActionName::UnderBarrelHookAttack}) {
        ActionLog& entry = log.emplace_back();
        entry.ActionName = name;
        entry.SoldierId = SoldierIdentity{1, Camp::Attacker};
        entry.Parameters.SetParameter(LogKey::Target, New(SoldierIdentity{99, Camp::Defender}));
        entry.Parameters.SetParameter(LogKey::Damage, New(OneHit(hurt, 3)));
    }
    EXPECT_EQ(Show(before, log).at(hurt), before.GetSoldier(hurt)->Health - 6);
}

/// The shots of a burst don't always land in their order.
TEST_F(PlaybackTest, ReflectedDamageHurtsTheShooterEvenIfAnEarlierShotKilledTheTarget) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity marksman{1, Camp::Attacker}, victim{2, Camp::Defender};
    DamageLog burst = OneHit(victim, before.GetSoldier(victim)->Health);
    burst.Items[0].IsMortal = true;
    burst.ShotsCount = 2;
    DamageLogItem& late = burst.Items.emplace_back(OneHit(victim, 3).Items[0]);
    late.ShotIndex = 1;
    late.DamageEffects.push_back({DamageEffectName::ReflectDamage, {}});
    const auto costs = [&](int health) {
        const Ref<DamageLogItem> paidBack = New(OneHit(marksman, health).Items[0]);
        paidBack->IsMortal = health == before.GetSoldier(marksman)->Health;
        late.DamageEffects[0].Parameters.SetParameter(LogKey::AttackerDamageItem, paidBack);
        return Show(before, {Shooting(victim, burst)});
    };
    const int health = before.GetSoldier(marksman)->Health;
    EXPECT_EQ(costs(7).at(marksman), health - 7);
    EXPECT_FALSE(costs(health).contains(marksman)) << "the shooter dies";
}

TEST_F(PlaybackTest, AnAttackWithAnUnknownWeaponIsShownAsShots) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity hurt{2, Camp::Defender};
    ActionLog attack = Shooting(hurt, OneHit(hurt, 3));
    attack.Parameters.SetParameter(LogKey::Weapon, noWeapon);
    Log.clear();
    EXPECT_EQ(Show(before, {attack}).at(hurt), before.GetSoldier(hurt)->Health - 3);
    EXPECT_THAT(Log, ElementsAre(HasSubstr("Can't create weapon action with this type 'None'")));
}

TEST_F(PlaybackTest, TheLogNamesEachBlowWhenItLandsAndTheTargetOfEachRun) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    const LoggerConfiguration before = Logger::Configuration();
    LoggerConfiguration telling = before;
    telling.MinDebugLevel = LogLevel::Info;
    telling.UpdateLogGroups({DebugGroup::ACTIONS_EXECUTION});
    Logger::Configure(telling);
    std::vector<std::string> lines;
    EngineLog::SetCapture([&](std::string_view message, std::string_view, LogKind) {
        if (const auto start = message.find("Execute "); start != message.npos)
            lines.emplace_back(message.substr(start, message.find("; Actor") - start));
    });
    Random random(5);
    const BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity victim{2, Camp::Defender};
    const auto blow = [&](WeaponName weapon, bool isFatal) {
        ActionLog attack = Shooting(victim, OneHit(victim, 1));
        DamageLog damage = OneHit(victim, isFatal ? info.GetSoldier(victim)->MaxHealth : 1);
        damage.Items.front().IsFatal = damage.Items.front().IsMortal = isFatal;
        attack.Parameters.SetParameter(LogKey::Damage, New(damage));
        attack.Parameters.SetParameter(LogKey::Weapon, weapon);
        attack.Parameters.SetParameter(LogKey::Position, New(Position{1, 1}));
        attack.Parameters.SetParameter(LogKey::TargetPosition, New(Position{8, 2}));
        return attack;
    };
    const auto run = [](Position to) {
        ActionLog step;
        step.ActionName = ActionName::Move;
        step.SoldierId = SoldierIdentity{1, Camp::Attacker};
        step.Parameters.SetParameter(LogKey::Position, New(to));
        return step;
    };
    const char *const there = "Execute MOVE ACTION, target position - (8, 2)",
                      *const back = "Execute MOVE ACTION, target position - (1, 1)",
                      *const ordinary = "Execute INFIGHTING ATTACK ACTION",
                      *const end = "Execute BATTLE FINISHED ACTION.";
    using enum WeaponName;
    const std::vector<std::pair<std::vector<ActionLog>, std::vector<std::string>>> cases{
        {{run({2, 1}), run({3, 2})}, {"Execute MOVE ACTION, target position - (3, 2)", end}},
        {{blow(Katana, false), blow(Katana, false), blow(Katana, true)},
         {there, ordinary, ordinary, ordinary, back, end}},
        {{blow(Shocker, true)}, {there, "Execute FATAL ATTACK ACTION, parameter - Shocker", back, end}},
        {{blow(Knife, false), blow(Knife, true)},
         {there, ordinary, "Execute KNIFE TELEPORT ACTION. From - (8, 2), to - (8, 2)",
          "Execute FATAL ATTACK ACTION, parameter - Knife",
          "Execute TELEPORT ACTION. From - (8, 2), to - (1, 1)", end}},
        {{blow(AssaultRifle1, true)}, {end}},
        {{blow(Stone, true)}, {"Execute DISTANT FATAl ATTACK ACTION, weapon - Stone", end}}};
    for (const auto& [log, expected] : cases) {
        lines.clear();
        Show(info, log);
        EXPECT_EQ(lines, expected);
    }
    Logger::Configure(before);
}

/// The first shot throws the victim, the second one kills him in the air.
TEST_F(PlaybackTest, ASoldierKilledWhileHeIsThrownFallsOnlyOnce) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity hurt{2, Camp::Defender};
    DamageLog burst = OneHit(hurt, 1);
    burst.Items.push_back(burst.Items.front());
    burst.ShotsCount = burst.HitsCount = 2;
    burst.Items.front().ThrowToPosition = before.GetSoldier(hurt)->StartPosition;
    burst.Items.back().ShotIndex = 1;
    burst.Items.back().Amount = before.GetSoldier(hurt)->MaxHealth;
    burst.Items.back().IsMortal = true;
    EXPECT_FALSE(Show(before, {Shooting(hurt, burst)}).contains(hurt));
}

TEST_F(PlaybackTest, AThrownSoldierStandsUpBeforeHeShoots) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity shooter{1, Camp::Attacker}, thrown{2, Camp::Defender};
    DamageLog blast = OneHit(thrown, 1);
    blast.Items.front().ThrowToPosition = before.GetSoldier(thrown)->StartPosition;
    ActionLog answer = Shooting(shooter, OneHit(shooter, 1));
    answer.SoldierId = thrown;
    bool wasThrown = false, hasFired = false;
    EachFrame = [&] {
        const Handle<BattleSoldierView> man = BattleGrid::Instance()->GetAliveSoldier(thrown);
        const bool lies = man && man->IsLying();
        wasThrown |= lies;
        if (!wasThrown || Game.FindAll<Bullet>().empty()) return;
        hasFired = true;
        EXPECT_FALSE(lies);
    };
    Show(before, {Shooting(thrown, blast), answer});
    EXPECT_TRUE(hasFired);
}

TEST_F(PlaybackTest, ASoldierFacesHisTargetWhenHeShoots) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity shooter{1, Camp::Attacker}, victim{2, Camp::Defender};
    Connection turns;
    int shots = 0;
    EachFrame = [&] {
        const Handle<BattleSoldierView> man = BattleGrid::Instance()->GetAliveSoldier(shooter);
        if (!man) return;
        const Transform& eye = man->Object().World();
        turns = BattleVisualizer::Instance()->ActionsFlow->SetStarted.Connect(
            [man, &eye](const ActionsSet&) { man->Face(eye.Position - glm::vec3(1, 0, 0)); });
        for (const Handle<Bullet>& each : Game.FindAll<Bullet>()) {
            ++shots;
            EXPECT_GT(glm::dot(each->Object().World().Forward(), eye.Forward()), 0.9f);
        }
    };
    Show(before, std::vector(6, Shooting(victim, OneHit(victim, 1))));
    EXPECT_GE(shots, 6);
}

TEST_F(PlaybackTest, TheCameraShakesWhenTheSquadRunsButNotWhenOneSoldierJoins) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const auto data = std::make_shared<model::BattleData>();
    data->SimulationInfo = New(SimulationInfo{0, New(MakeRandomBattle(random, GameConfigProvider(), 3)), {}});
    auto battle = std::make_shared<Battle>(data, model::BattlePlaybackType::Replay);
    const GameContext::Entry<std::shared_ptr<Battle>> entry(battle);
    Game.LoadScene(Place);
    Step(0);
    const auto& eye = *BattleCameraManager::Instance()->Eye->Object().Get<scene::PerPositionShaker>();
    const auto shakes = [&] {
        bool hasShaken = false;
        for (int frame = 0; frame < 150; ++frame) {
            Step(1 / 30.0);
            hasShaken |= eye.IsShaking();
        }
        return hasShaken;
    };
    EXPECT_FALSE(shakes()) << "they come to it";
    SoldiersArrangement& arrangement = *BattleVisualizer::Instance()->Arrangement;
    BattleGrid& grid = *BattleGrid::Instance();
    const auto revived = battle->PlayerSquad().AllSoldiers().front();
    grid.RemoveSoldier(*grid.GetAliveSoldier(revived->Identity), BattleGrid::Body::Goes);
    arrangement.StartArrangement({arrangement.CreateSoldier(revived)});
    EXPECT_FALSE(shakes());
    BattleVisualizer::Instance()->NextWaveBegins.Raise();
    arrangement.StartArrangement(grid.AliveSoldiers());
    EXPECT_TRUE(shakes());
}

TEST_F(PlaybackTest, HealingByEachBulletOfABurstPlaysItsSoundOnce) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Audio sounds{LoadAudio()};
    Random random(5);
    std::vector<bool> isHeard;
    int frame = 0;
    EachFrame = [&] {
        constexpr int betweenBullets = 5;
        const BattleGrid::Soldiers soldiers = BattleGrid::Instance()->AliveSoldiers();
        if (soldiers.empty() || isHeard.size() == 2 || ++frame % betweenBullets > 0) return;
        soldiers.front()->Effects.Apply(EffectType::Regeneration);
        isHeard.push_back(sounds.IsPlaying("Regeneration"));
        sounds.Stop("Regeneration");
    };
    Show(MakeRandomBattle(random, GameConfigProvider(), 3), {});
    EXPECT_THAT(isHeard, ElementsAre(true, false));
}

TEST_F(PlaybackTest, ASoldierStruckFromBehindDoesNotLetHisAttackerOverlapAComrade) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity butcher{1, Camp::Attacker}, victim{1, Camp::Defender}, comrade{2, Camp::Defender};
    const Position cell{7, 3};
    before.GetSoldier(victim)->StartPosition = cell;
    before.GetSoldier(comrade)->StartPosition = Position{8, 3};  // right behind the victim
    DamageLog last = OneHit(victim, before.GetSoldier(victim)->MaxHealth);
    last.Items.front().IsFatal = last.Items.front().IsMortal = true;
    ActionLog blow = Shooting(victim, last);
    blow.Parameters.SetParameter(LogKey::Weapon, WeaponName::Knife);
    blow.Parameters.SetParameter(LogKey::Position, New(*before.GetSoldier(butcher)->StartPosition));
    blow.Parameters.SetParameter(LogKey::TargetPosition, New(cell));
    float nearest = 100;
    EachFrame = [&] {
        const BattleGrid& grid = *BattleGrid::Instance();
        const auto man = grid.GetAliveSoldier(butcher), other = grid.GetAliveSoldier(comrade);
        if (man && other)
            nearest = std::min(
                nearest, glm::distance(man->Object().World().Position, other->Object().World().Position));
    };
    Show(before, {blow});
    EXPECT_GT(nearest, 0.4f);
}

ActionLog Moving(SoldierIdentity mover, Position to, ActionName way) {
    ActionLog move;
    move.ActionName = way;
    move.SoldierId = mover;
    move.Parameters.SetParameter(LogKey::Position, New(to));
    move.Parameters.SetParameter(LogKey::TargetPosition, New(Position{to.X + 1, to.Y}));
    return move;
}

TEST_F(PlaybackTest, JumpsAreHeard) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Audio sounds{LoadAudio()};
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    for (const ActionName way : {ActionName::Move, ActionName::Teleportation, ActionName::MoleHoles}) {
        bool isHeard = false;
        EachFrame = [&] { isHeard |= sounds.IsPlaying("Teleport"); };
        Show(before, {Moving({2, Camp::Attacker}, {5, 3}, way)});
        EXPECT_EQ(isHeard, way != ActionName::Move) << EnumName(way);
    }
}

TEST_F(PlaybackTest, EachDyingSoldierCriesOnceBeforeHisBodyHitsTheGround) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Audio sounds{LoadAudio()};
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity victim{2, Camp::Defender}, killer{1, Camp::Attacker};
    int cries = 0;
    bool hasFallenFirst = false;
    EachFrame = [&] {
        for (const char* const cry : {"DeathEnemy", "DeathTrooper"}) {
            if (!sounds.IsPlaying(cry)) continue;
            ++cries;
            sounds.Stop(cry);  // a second cry during the first is counted, too
        }
        hasFallenFirst |= cries == 0 && sounds.IsPlaying("BodyFall");
    };
    const auto show = [&](const ActionLog& attack, const std::string& way) {
        SCOPED_TRACE(way);
        cries = 0, hasFallenFirst = false;
        // Three moves always last longer than the agony of an electric shock.
        Show(before, {attack, Moving({2, Camp::Attacker}, {5, 3}, ActionName::Move),
                      Moving({2, Camp::Attacker}, {1, 3}, ActionName::Move),
                      Moving({2, Camp::Attacker}, {5, 3}, ActionName::Move)});
        EXPECT_EQ(cries, 1);
        EXPECT_FALSE(hasFallenFirst);
    };
    using enum WeaponName;
    for (const WeaponName weapon :
         {AssaultRifle1, RocketLauncher1, MolotovCocktail, ShockingLauncher, Knife, Shocker}) {
        DamageLog last = OneHit(victim, before.GetSoldier(victim)->MaxHealth);
        last.Items.front().IsMortal = last.Items.front().IsCritical = true;
        last.Items.front().IsFatal = weapon == Knife || weapon == Shocker;
        ActionLog attack = Shooting(victim, last);
        attack.Parameters.SetParameter(LogKey::Weapon, weapon);
        attack.Parameters.SetParameter(LogKey::Position, New(Position{1, 1}));
        attack.Parameters.SetParameter(LogKey::TargetPosition, New(Position{8, 2}));
        show(attack, EnumName(weapon));
    }
    DamageLog karma = OneHit(victim, 1);
    const Ref<DamageLogItem> paidBack = New(OneHit(killer, before.GetSoldier(killer)->MaxHealth).Items[0]);
    paidBack->IsMortal = true;
    karma.Items[0].DamageEffects.push_back({DamageEffectName::InstantKarma, {}});
    karma.Items[0].DamageEffects[0].Parameters.SetParameter(LogKey::AttackerDamageItem, paidBack);
    show(Shooting(victim, karma), "InstantKarma");
}

TEST_F(PlaybackTest, AMovingSoldierTakesHisNewCellWhenHeArrives) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity mover{2, Camp::Attacker};
    const Position from = before.GetSoldier(mover)->StartPosition.value(), to{5, 3};
    for (const ActionName way : {ActionName::Move, ActionName::Teleportation, ActionName::Motorcycle}) {
        bool isThere = false;
        EachFrame = [&] {
            constexpr float near = 0.3f;
            const BattleGrid& grid = *BattleGrid::Instance();
            const Handle<BattleSoldierView> man = grid.GetAliveSoldier(mover);
            if (!man) return;
            isThere = man->PositionOnGrid() == to;
            if (isThere) {
                EXPECT_LT(glm::distance(man->Object().World().Position, grid.GetCellPosition(to)), near);
            } else {
                EXPECT_EQ(man->PositionOnGrid(), from);
            }
        };
        Show(before, {Moving(mover, to, way)});
        EXPECT_TRUE(isThere) << EnumName(way);
    }
}

TEST_F(PlaybackTest, AMotorbikeDoesNotStopInAnEnemyOnItsWay) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity rider{2, Camp::Attacker}, enemy{1, Camp::Defender};
    before.GetSoldier(rider)->StartPosition = Position{1, 3};
    before.GetSoldier(enemy)->StartPosition = Position{7, 3};
    float nearest = 100;
    glm::vec3 last(0);
    EachFrame = [&] {
        const auto bike = BattlePools::Instance()->Object().FindChild("motorbike");
        const auto other = BattleGrid::Instance()->GetAliveSoldier(enemy);
        if (!bike || !other) return;
        const glm::vec3 place = bike->World().Position;
        if (std::exchange(last, place) == place)
            nearest = std::min(nearest, glm::distance(place, other->Object().World().Position));
    };
    Show(before, {Moving(rider, {8, 3}, ActionName::Motorcycle)});
    EXPECT_GT(nearest, 0.3f);
    EXPECT_LT(nearest, 1) << "it drove to the enemy";
}

TEST_F(PlaybackTest, TheLaserOfKeenEyePointsAtTheEnemyEvenAfterReloading) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity shooter{1, Camp::Attacker}, victim{1, Camp::Defender};
    for (const WeaponName weapon : {WeaponName::AssaultRifle1, WeaponName::Quadrocopter}) {
        before.GetSoldier(shooter)->StartWeapon = weapon;
        ActionLog keenEye, reload, attack = Shooting(victim, OneHit(victim, 1));
        keenEye.SoldierId = reload.SoldierId = shooter;
        keenEye.ActionName = ActionName::ParameterBonus;
        keenEye.Parameters.SetParameter(LogKey::Parameter, BaseParameter::Accuracy);
        keenEye.Parameters.SetParameter(LogKey::Amount, 0);
        reload.ActionName = ActionName::WeaponReload;
        attack.Parameters.SetParameter(LogKey::Weapon, weapon);
        int shown = 0, level = 0;  // frames
        EachFrame = [&] {
            for (const Handle<KeenEyeLaser>& each : Game.FindAll<KeenEyeLaser>()) {
                if (!each->Beam->IsActive()) continue;
                const std::vector<glm::vec3>& beam = each->Beam->Get<LineRenderer>()->Points;
                const glm::vec3 way = beam.back() - beam.front();
                ++shown;
                level += std::abs(way.y) < 0.1f * glm::length(way);
            }
        };
        Show(before, {keenEye, reload, attack});
        EXPECT_GT(shown, 10) << EnumName(weapon);
        EXPECT_GT(level, shown * 0.6) << EnumName(weapon);
    }
}

/// Two soldiers exactly behind each other look like one with two heads.
TEST_F(PlaybackTest, ASoldierDoesNotStopExactlyInFrontOfAComrade) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity mover{3, Camp::Attacker}, comrade{4, Camp::Attacker};
    const Position to{2, 2};  // in line with the comrade, whose row is shifted
    float aside = 0;          // share of the screen's width
    EachFrame = [&] {
        const auto man = BattleGrid::Instance()->GetAliveSoldier(mover);
        const auto other = BattleGrid::Instance()->GetAliveSoldier(comrade);
        if (!man || !other || man->PositionOnGrid() != to) return;
        const Camera& camera = *Camera::Main();
        aside = std::abs(camera.WorldToViewport(man->Chest()).x - camera.WorldToViewport(other->Chest()).x);
    };
    Show(before, {Moving(mover, to, ActionName::Move)});
    EXPECT_GT(aside, 0.025f);
}

/// The camera moves during the fight, and soldiers who stood side by side may come in line.
TEST_F(PlaybackTest, ASoldierExactlyBehindAComradeStepsAside) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity hidden{3, Camp::Attacker}, comrade{4, Camp::Attacker}, victim{1, Camp::Defender};
    bool wasHidden = false;
    float aside = 0;  // share of the screen's width
    EachFrame = [&] {
        const auto man = BattleGrid::Instance()->GetAliveSoldier(hidden);
        const auto other = BattleGrid::Instance()->GetAliveSoldier(comrade);
        if (!man || !other || !BattleVisualizer::Instance()->CurrentBattle()->IsRunning) return;
        const Camera& camera = *Camera::Main();
        if (!std::exchange(wasHidden, true)) {
            const glm::vec3 front = other->Object().World().Position;
            const glm::vec3 way = front - camera.Object().World().Position;
            man->Object().SetPosition(front + glm::normalize(glm::vec3(way.x, 0, way.z)) * 0.6f);
        }
        aside = std::abs(camera.WorldToViewport(man->Chest()).x - camera.WorldToViewport(other->Chest()).x);
    };
    Show(before, std::vector(4, Shooting(victim, OneHit(victim, 1))));
    EXPECT_GT(aside, 0.025f);
}

/// After each action soldiers step aside, and the next one may be poison or a shot.
TEST_F(PlaybackTest, ASoldierWhoDiesWhileHeStepsAsideStaysDown) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity victim{1, Camp::Defender};
    float height = 0;  // of his head, two seconds later
    EachFrame = [&] {
        if (height != 0 || !BattleVisualizer::Instance()->CurrentBattle()->IsRunning) return;
        BattleSoldierView& man = *BattleGrid::Instance()->GetAliveSoldier({3, Camp::Attacker});
        const glm::vec3 from = man.Object().World().Position;
        man.Run({from, from + glm::vec3(0.3f, 0, 0)}, BattleSoldierView::Way::Backward);
        man.ApplyDamage(man.Health());
        man.Die();
        BattleGrid::Instance()->RemoveSoldier(man, BattleGrid::Body::Stays);
        for (int frame = 0; frame < 60; ++frame) Step(1 / 30.0);
        height = man.HeadBone()->World().Position.y;
    };
    Show(before, std::vector(4, Shooting(victim, OneHit(victim, 1))));
    EXPECT_NE(height, 0);
    EXPECT_LT(height, 0.4f);
}

/// When a replay is skipped, soldiers are still shooting, falling, flying and driving.
TEST_F(PlaybackTest, SkippingAReplayRemovesBulletsLootAndHintsBeforeTheEndScreen) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(7);
    for (int number = 0; number < 12; ++number) {
        SCOPED_TRACE(number);
        BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 20);
        const auto before = FromJson<BattleInfo>(ToJson(info));
        const auto wave = local_server::FightWave(info, GameConfigProvider(), std::uint32_t(number));
        const auto data = std::make_shared<model::BattleData>();
        data->SimulationInfo = New(SimulationInfo{0, New(before), wave.Log});
        data->Reward.Money.Virtual = 500;
        auto battle = std::make_shared<Battle>(data, model::BattlePlaybackType::ReplayFromBattle);
        const GameContext::Entry<std::shared_ptr<Battle>> entry(battle);
        Game.LoadScene(Place);
        Step(0);
        for (int frame = 0; frame < 300 || Game.FindAll<Bullet>().empty(); ++frame) {
            ASSERT_LT(frame, 3000);
            Step(1 / 30.0);
        }
        using Screens = ui::MenuScreensController;
        Screens::GetScreen<BattleVisualizationScreen>().Skipped.Raise();
        for (int frame = 0; frame < 240; ++frame) {
            Step(1 / 30.0);
            if (!Screens::IsCurrent<BattleEndScreen>()) continue;
            EXPECT_THAT(Game.FindAll<Bullet>(), IsEmpty());
            EXPECT_THAT(Game.FindAll<Rope>(), IsEmpty());
            EXPECT_THAT(Game.FindAll<Quadrocopter>(), IsEmpty());
            EXPECT_THAT(Game.FindAll<LootView>(), IsEmpty());
            EXPECT_THAT(Game.FindAll<ui::Hint>(), IsEmpty()) << "numbers and words";
            EXPECT_TRUE(std::ranges::none_of(Game.FindAll<HealthBar>(),
                                             [](const auto& bar) { return bar->Bar->IsActive(); }));
            EXPECT_FALSE(TimeScaleController::Instance()->IsInSlowMotion());
            if (HasFailure()) return;
        }
        EXPECT_TRUE(Screens::IsCurrent<BattleEndScreen>());
    }
}

TEST_F(PlaybackTest, ASoldierWhoRanPastTheEnemiesTurnsBackToThem) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity runner{2, Camp::Attacker};
    ActionLog run;
    run.ActionName = ActionName::Move;
    run.SoldierId = runner;
    run.Parameters.SetParameter(LogKey::Position, New(Position{9, 3}));
    bool seesFoe = false;
    EachFrame = [&] {
        const Handle<BattleSoldierView> man = BattleGrid::Instance()->GetAliveSoldier(runner);
        if (!man) return;
        const Transform& eye = man->Object().World();
        seesFoe = std::ranges::any_of(BattleGrid::Instance()->AliveSoldiers(), [&](const auto& each) {
            const glm::vec3 way = each->Object().World().Position - eye.Position;
            return each->Identity().Camp != runner.Camp &&
                   glm::dot(way, eye.Forward()) > 0.7f * glm::length(way);
        });
    };
    Show(before, {run, Shooting({2, Camp::Defender}, OneHit({2, Camp::Defender}, 1))});
    EXPECT_TRUE(seesFoe);
}

TEST_F(PlaybackTest, AHitWithIncompleteEffectsIsLoggedAndSkipped) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const SoldierIdentity hurt{2, Camp::Defender};
    DamageLog damage = OneHit(hurt, 3);
    // The effects lack their values, for example how much the attacker is healed.
    for (const DamageEffectName effect : {DamageEffectName::Ricochet, DamageEffectName::AttackerIsSadist})
        damage.Items.front().DamageEffects.emplace_back().Name = effect;
    Log.clear();
    EXPECT_EQ(Show(before, {Shooting(hurt, damage)}).size(), 12u);
    EXPECT_EQ(Log.size(), 1u);
}

TEST_F(PlaybackTest, ASoldierMayFaceACellOutsideTheFieldButNotJumpThere) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Random random(5);
    const BattleInfo before = MakeRandomBattle(random, GameConfigProvider(), 20);
    const auto jump = [](int soldier, Position to, Position lookAt) {
        ActionLog entry;
        entry.ActionName = ActionName::Teleportation;
        entry.SoldierId = SoldierIdentity{soldier, Camp::Attacker};
        entry.Parameters.SetParameter(LogKey::Position, New(to));
        entry.Parameters.SetParameter(LogKey::TargetPosition, New(lookAt));
        return entry;
    };
    Log.clear();
    EXPECT_EQ(Show(before, {jump(1, {9, 5}, {10, 5}), jump(2, {12, 3}, {11, 3})}).size(), 12u);
    EXPECT_THAT(Log, ElementsAre(HasSubstr("no cell (12, 3)")));
}

class BulletTest : public PlaybackTest {
protected:
    /// Where a bullet that misses a target 4 units away comes to rest.
    glm::vec3 Miss(FlightKind flight) {
        Bullet& bullet = CreateObject("Bullet")->Add<Bullet>([&](Bullet& made) { made.Flight = flight; });
        bullet.Object().SetPosition({0, 0.5f, 0});
        bullet.EnableSceneryCollision();
        bullet.StartRoutine([&]() -> Routine {
            co_await bullet.FlyTo({0, 0, 4}, 30);
            if (!bullet.Struck()) co_await bullet.FlyOn(1);
        });
        for (int frame = 0; frame < 120; ++frame) Step(1 / 30.0);
        return bullet.Object().World().Position;
    }
};

TEST_F(BulletTest, AThrownWeaponStopsAtItsTargetAndAWallStopsABullet) {
    EXPECT_FLOAT_EQ(Miss(FlightKind::Thrown).z, 4);
    const Handle<SceneObject> wall = CreateObject("Wall");
    wall->Layer = int(Layer::BulletCollision);
    wall->SetPosition({0, 0, 2});
    wall->Add<BoxCollider>([](BoxCollider& box) { box.Size = {2, 2, 0.2f}; });
    EXPECT_NEAR(Miss(FlightKind::Straight).z, 1.9f, 0.01f);
}

TEST_F(BulletTest, TheSmokeOfARocketOutlivesIt) {
    const Handle<Bullet> rocket = Template{"Rocket"}.Create<Bullet>();
    for (int frame = 0; frame < 6; ++frame) Step(1 / 30.0);
    const float seconds = rocket->Vanish();
    EXPECT_GT(seconds, 0.3f);
    const auto smokes = [&] {
        return std::ranges::any_of(rocket->Object().GetAllBelow<ParticleSystem>(),
                                   [](const auto& each) { return each->IsPlaying(); });
    };
    Step(seconds / 2);
    EXPECT_TRUE(rocket->Object().GetAllBelow<MeshRenderer>().empty()) << "the rocket itself is gone";
    EXPECT_TRUE(smokes());
    Step(seconds);
    EXPECT_FALSE(smokes());
}

TEST_F(PlaybackTest, EveryCardCanBeDroppedAsLootAndCollected) {
    configuration::ClientConfig::SetCurrent(configuration::ReadAuthoredDocument());
    Audio sounds{LoadAudio()};
    Random random(6);
    const BattleInfo info = MakeRandomBattle(random, GameConfigProvider(), 3);
    const auto data = std::make_shared<model::BattleData>();
    data->SimulationInfo = New(SimulationInfo{0, New(info), {}});
    data->Reward = {.Money = {0, 10}, .SkillPoints = 1, .Skills = {{}}};
    for (const SkillName each : GetWeaponsAndAbilities()) data->Reward.Skills[0].push_back({.Name = each});
    auto battle = std::make_shared<Battle>(data, model::BattlePlaybackType::FirstTime);
    const GameContext::Entry<std::shared_ptr<Battle>> entry(battle);
    Game.LoadScene("MultiwaveDesert");
    Step(0);
    Step();
    Log.clear();
    for (const auto& each : battle->OpponentSquad().AllSoldiers()) each->SetHealth(0);
    EXPECT_EQ(Game.FindAll<LootView>().size(), data->Reward.Skills[0].size() + 2);
    std::set<std::string> unheard{"CollectCash", "CollectSkillPoints", "CollectSkill"};
    for (int frame = 0; frame < 90; ++frame) {
        Step(1 / 30.0);
        std::erase_if(unheard, [&](const std::string& each) { return sounds.IsPlaying(each); });
    }
    EXPECT_THAT(unheard, IsEmpty());
    EXPECT_TRUE(Game.FindAll<LootView>().empty()) << "all has been collected";
    EXPECT_THAT(Log, IsEmpty());
}

ActionLog Entry(ActionName name, int soldier, Position to = {}) {
    ActionLog log;
    log.ActionName = name;
    log.SoldierId = SoldierIdentity{soldier, Camp::Attacker};
    if (name == ActionName::Move) log.Parameters.SetParameter(LogKey::Position, New(to));
    return log;
}

TEST(ActionLogsSet, EntriesAreGroupedUnlessTheyDependOnEachOther) {
    using enum ActionName;
    const std::vector<ActionLog> logs{
        Entry(Move, 1, {1, 1}), Entry(Move, 2, {2, 1}),  // both move at the same time
        Entry(Move, 1, {2, 2}),                          // after his first step
        Entry(Move, 3, {2, 1}),                          // soldier 2 moves to this cell in the first group
        Entry(WeaponReload, 4),                          // joins the first group: nothing delays it
        Entry(WeaponAttack, 5),                          // an attack is shown alone
        Entry(WeaponReload, 6),                          // not before the attack
    };
    std::vector<std::vector<int>> sets;
    for (const ActionLogsSet& set : GroupLogs(logs)) {
        sets.emplace_back();
        for (const ActionLog& log : set.Logs()) sets.back().push_back(log.SoldierId->Id);
    }
    EXPECT_THAT(sets, ElementsAre(ElementsAre(1, 2, 4), ElementsAre(1, 3), ElementsAre(5), ElementsAre(6)));
}

TEST(Shots, MissesComeAfterTheHitsOfAShotgunAndAmongThoseOfOtherWeapons) {
    const SoldierIdentity victim{1, Camp::Defender}, neighbour{2, Camp::Defender};
    DamageLog damage;
    damage.ShotsCount = 5;
    for (const auto& [soldier, shot] :
         {std::pair{victim, 1}, std::pair{neighbour, 1}, std::pair{victim, 0}}) {
        DamageLogItem& item = damage.Items.emplace_back();
        item.SoldierId = soldier;
        item.TargetSoldierId = victim;
        item.ShotIndex = shot;
    }
    Random random(3);
    std::vector<std::size_t> hurt;
    for (const Shot& shot : ArrangeShots(damage, victim, SuccessfulShotsOrder::First, random))
        hurt.push_back(shot.Damages.size());
    EXPECT_THAT(hurt, ElementsAre(1, 2, 0, 0, 0));
    EXPECT_EQ(ArrangeShots(damage, victim, SuccessfulShotsOrder::Distributed, random).size(), 5u);
    damage.ShotsCount = std::numeric_limits<int>::max();
    EXPECT_LT(ArrangeShots(damage, victim, SuccessfulShotsOrder::First, random).size(), 10'000u) << "damaged";
}

}  // namespace
}  // namespace kestrova::battle
