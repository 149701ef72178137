#include "battle/field/multiwave_environment.h"

#include "battle/camera/battle_camera_manager.h"
#include "battle/field/battle_visualizer.h"
#include "battle/shots/battle_pools.h"
#include "engine/animation/clip_player.h"
#include "engine/templates/register_component.h"
#include "engine/tween/tween.h"
#include "foundation/format.h"
#include "foundation/game/landscapes.h"
#include "foundation/logger.h"
#include "ui/sounds/audio_controller.h"

namespace kestrova::battle {

REGISTER_COMPONENT(MultiwaveEnvironment)

/// Which of the Lights belongs to a segment's number; 0: daylight.
static std::size_t LightOf(int number) { return std::size_t(std::max(number - 1, 0) / LandscapesCount); }

void MultiwaveEnvironment::Created() {
    eye_ = Eye->World().Position;
    shadow_ = Light->ShadowCentre;
}

void MultiwaveEnvironment::FirstFrame() {
    BattleVisualizer& visualizer = *BattleVisualizer::Instance();
    const Battle& battle = *visualizer.CurrentBattle();
    numbers_ = battle.Settings().BackgroundSegments;
    ChooseLight();
    // Skips the waves that were fought before the game was restarted.
    const int fought = std::min(battle.CurrentWave() - 1, int(numbers_.size()));
    numbers_.erase(numbers_.begin(), numbers_.begin() + fought);
    for (next_ = FirstSegment; next_ <= 1;) CreateSegment();
    Listen(visualizer.NextWaveBegins, &MultiwaveEnvironment::AddNextWave);
    Listen(visualizer.Arrangement->PlayerArmyStartedMovement, &MultiwaveEnvironment::MoveCameraToNextWave);
}

void MultiwaveEnvironment::ChooseLight() {
    const std::size_t light = numbers_.empty() ? 0 : LightOf(numbers_.front());
    if (light == 0 || light > Lights.size()) return;
    Light->Object().Destroy();
    Light = Lights[light - 1].Create<Surroundings>(Eye);
    Light->ShadowCentre = shadow_;
}

Template MultiwaveEnvironment::NextSegment() const {
    if (next_ > int(numbers_.size()))
        Logger::LogError("There is no enough segments in configured location. Creating empty segment stub",
                         DebugGroup::BATTLE);
    const std::string family = Segment.Name.substr(0, Segment.Name.size() - 2);
    if (next_ >= 0 && next_ < int(numbers_.size())) {
        const int number = numbers_[std::size_t(next_)];
        // Game servers newer than this client may name other segments.
        if (number > 0 && LightOf(number) <= Lights.size())
            return {Format("{0}{1:00}", family, 1 + (number - 1) % LandscapesCount)};
    }
    return {family + "00"};
}

static Handle<SceneObject> FindBelow(const SceneObject& object, std::string_view name) {
    for (SceneObject* const child : object.Children()) {
        if (child->Name == name) return child;
        if (const Handle<SceneObject> found = FindBelow(*child, name)) return found;
    }
    return {};
}

/// Shows the objects that a segment has only in this light, such as lamps. They have the name of the light's template.
static void ShowObjectsOf(const std::string& light, SceneObject& object) {
    if (object.Name == light) object.SetActive(true);
    for (SceneObject* const child : object.Children()) ShowObjectsOf(light, *child);
}

void MultiwaveEnvironment::CreateSegment() {
    // Height between neighbours, against flicker (z-fighting) where they overlap.
    constexpr float layer = 0.0015f;
    const Template next = NextSegment();
    Logger::Log(Format("Load segment {0} for multi-wave battle in {1}.",
                       next.Name.substr(next.Name.size() - 2), next.Name.substr(0, next.Name.size() - 2)),
                DebugGroup::BATTLE);
    SceneObject& segment = *segments_.emplace_back(
        next.CreateAt({{SegmentWidth * float(next_), layer * float(next_), 0}}, Object()));
    if (const auto deck = segment.Get<ClipPlayer>(); deck && next_ != 1) {
        deck->Play(next_ < 1 ? "InverseAppear" : "Appear");
        ui::AudioController::PlayEnvironmentSfx(ui::AudioKeys::EnvironmentSfx::LadderPlatformStart, segment);
    }
    ShowObjectsOf(Light->Object().Name, segment);
    const Handle<SceneObject> specials = FindBelow(segment, "ByChance");
    if (specials && !hasShownSpecial_ && Random.CheckChance(InteractiveEnvironmentAppearanceChance)) {
        specials->Child(Random.Range(0, specials->ChildCount())).SetActive(true);
        hasShownSpecial_ = true;
    }
    ++next_;
}

Handle<SceneObject> MultiwaveEnvironment::TakeOldest() {
    const Handle<SceneObject> oldest = segments_.front();
    segments_.erase(segments_.begin());
    Logger::Log("Delete segment " + oldest->Name, DebugGroup::BATTLE);
    return oldest;
}

/// Destroys the segment behind the running soldiers: explosions first, then it falls down.
Routine MultiwaveEnvironment::Collapse(Handle<ClipPlayer> deck, float runSeconds) {
    constexpr float leadOfSoldiers = 0.7f, fade = 0.1f;
    constexpr double fallSeconds = 2.5;
    SceneObject& segment = deck->Object();
    Listen(segment.Called("Burst"), [&segment, place = glm::vec3(-3, 0, 0.8f)]() mutable {
        constexpr float step = 2.8f, shakeSeconds = 0.4f;
        SceneObject& burst =
            BattlePools::Instance()->ShowEffect("RocketHit1", {segment.World().TransformPoint(place)});
        ui::AudioController::PlayEnvironmentSfx(ui::AudioKeys::EnvironmentSfx::RocketLauncherHit, burst);
        BattleCameraManager::Instance()->ShakeCamera(shakeSeconds);
        place.x += step;
    });
    deck->Play("Explode");
    BattleGrid::Instance()->ClearDead();
    co_await Seconds(leadOfSoldiers * runSeconds);
    BattlePools::Instance()->ClearMarks();
    deck->CrossFade("Destroy", fade);
    ui::AudioController::PlayEnvironmentSfx(ui::AudioKeys::EnvironmentSfx::LadderPlatformStop, segment);
    segment.DestroyAfter(fallSeconds);
}

void MultiwaveEnvironment::AddNextWave() {
    constexpr std::size_t visibleSegments = 4;
    CreateSegment();
    way_ += SegmentWidth;
    SceneObject& field = BattleGrid::Instance()->Object();
    field.SetPosition(field.World().Position + glm::vec3(SegmentWidth, 0, 0));
    if (segments_.size() > visibleSegments) TakeOldest()->Destroy();
}

void MultiwaveEnvironment::MoveCameraToNextWave(float runSeconds) {
    const float from = Eye->World().Position.x - eye_.x;
    if (from == way_) return;  // the squad stays here: only a new soldier has run to his cell
    constexpr float steps = 0.2f;
    // The camera shakes as if a running man carried it.
    BattleCameraManager::Instance()->ShakeCamera(runSeconds, steps);
    Tweens::Vary(Object(), from, way_,
                 [this](float way) {
                     Eye->SetPosition(eye_ + glm::vec3(way, 0, 0));
                     Light->ShadowCentre = shadow_ + glm::vec3(way, 0, 0);
                 },
                 {.Name = "Travel", .Time = runSeconds * MoveCameraTimeFactor});
    constexpr std::size_t neededDecks = 2;
    if (segments_.size() > neededDecks && segments_.front()->Get<ClipPlayer>())
        StartRoutine(Collapse(TakeOldest()->Get<ClipPlayer>(), runSeconds));
}

}  // namespace kestrova::battle
